#include "Models/Scenery.h"

#include "Models/ModelObjects.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(Scenery, BASE(Component) FIELDS(model, solidLayer, objects))

Scenery& Scenery::AddTo(SceneObject& object, const String& modelName, int32_t solidLayer) {
    Scenery& scenery = object.AddComponent<Scenery>();
    scenery.model = &Application::Get().GetAssets().Get<Model>(modelName);
    scenery.solidLayer = solidLayer;
    scenery.BuildChildren();
    return scenery;
}

void Scenery::BuildChildren() {
    if (model) Modelling::BuildModelObjects(Object(), model->data, false, solidLayer, objects);
}

} // namespace Engine
