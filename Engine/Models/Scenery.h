#pragma once
#include "Models/Model.h"
#include "Scene/IBuildsChildren.h"
#include "Scene/SceneObject.h"

namespace Engine {

// A model that never moves: a floor, a wall, a prop. Its marks and colliders are children of its object. It is drawn by
// the RoomLight above it, once that has baked.
//
//     { "@type": "Scenery", "model": "WallDoors", "solidLayer": 14 }
class Scenery final : public Component, public IBuildsChildren {
public:
    Handle<Model> model;
    int32_t solidLayer = -1; // of the colliders whose lines name none; -1 is the layer of its object

    // While this object is inactive, pipelines that draw light in the air leave out the windows of this model.
    Handle<SceneObject> windowLight;

    // Created from the model: its marks, then its colliders.
    List<Handle<SceneObject>> objects;

    // Adds scenery of the named model to an object.
    static Scenery& AddTo(SceneObject& object, const String& modelName, int32_t solidLayer = -1);
    // Call it after changing the model.
    void BuildChildren() override;
};
DESCRIBED(Scenery)

} // namespace Engine
