#include "Core/Animators/AnimationControllerConsts.h"
#include "Types/Describe.h"
#include "Types/Random.h"

namespace Gameplay {

// Starts the idle state at a random phase, so that characters side by side don't move in step.
struct IdleStateRandomizer final : Component {
    Handle<Animator> _animator;

    void Start() override { _animator->Play(AnimationControllerConsts::IdleName, 0, Random::Value()); }
};
DESCRIBE(IdleStateRandomizer, BASE(Component) FIELDS(_animator))

} // namespace Gameplay
