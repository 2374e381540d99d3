#pragma once
#include "Core/Animators/StateRelays.h"

namespace Gameplay {

struct IAnimationStatesManager {
    virtual ~IAnimationStatesManager() = default;

    // Returns whether a state or machine whose StateHelper has the tag is playing.
    virtual bool CheckIfActive(AnimState state) = 0;
};

struct AnimationStatesManager final : Component, IAnimationStatesManager {
    Handle<Animator> _animator;

    bool CheckIfActive(AnimState state) override;

private:
    void OnEnable() override { _indexedController = nullptr; }

    std::vector<const StateHelper*> _helpers;
    Handle<AnimatorController> _indexedController; // the helpers live as long as the animator keeps it
};
DESCRIBED(AnimationStatesManager)

} // namespace Gameplay
