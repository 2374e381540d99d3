#pragma once
#include "Scene/Component.h"
#include "Streams/CompositeDisposable.h"
#include "Types/Quaternion.h"

namespace Engine {

// Turns a chain of bones, such as a spine with its head, so that the last one looks at a target.
struct LookAtChain {
    List<Handle<SceneObject>> bones; // from the body outward; each turns by an equal part
    Handle<SceneObject> target;
    Vector3 axis = {0, 0, 1}; // of the last bone: where it looks
};
DESCRIBED(LookAtChain)

struct RigLayer {
    float weight = 1; // from 0, as the animators pose the bones, to 1, straight at the targets
    List<LookAtChain> chains;
};
DESCRIBED(RigLayer)

// Corrects what animators have posed, before the late updates. Not used by the game.
class RigBuilder final : public Component {
public:
    List<RigLayer> layers;

private:
    // The pose of a bone before and after the rig turned it.
    struct Bone {
        Handle<SceneObject> object;
        Quaternion posed, turned;
    };

    void OnEnable() override;
    void OnDisable() override;
    void Turn();
    void TurnBack();

    std::vector<Bone> _bones;
    Disposable _frames;
};
DESCRIBED(RigBuilder)

} // namespace Engine
