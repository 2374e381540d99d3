#pragma once
#include "Animation/Animator.h"

// What controllers put on states to set parameters.
namespace Common {

// Sets "Random" to a number from 0 to 100. Not used by the game.
struct SmbRandomizer : StateBehaviour {
    void StateEntered(Animator& animator, const AnimatorStateInfo&, int32_t) override;
};
DESCRIBED(SmbRandomizer)

enum class WhenToApplyEnum : int32_t { onStateEnter, onStateExit };
DESCRIBED(WhenToApplyEnum)

// Not used by the game.
struct SmbValueSetterRandomizer : StateBehaviour {
    String valueId; // a parameter
    int32_t value = 0;
    WhenToApplyEnum whenToApply{};

    void StateEntered(Animator& animator, const AnimatorStateInfo&, int32_t) override;
    void StateLeft(Animator& animator, const AnimatorStateInfo&, int32_t) override;
};
DESCRIBED(SmbValueSetterRandomizer)

// Not used by the game.
struct SetIntParameterBehaviour : StateBehaviour {
    String parameterName;
    int32_t overrideValue = 0;
    bool overrideOnStateEnter = false, overrideOnStateExit = false;

    void StateEntered(Animator& animator, const AnimatorStateInfo&, int32_t) override;
    void StateLeft(Animator& animator, const AnimatorStateInfo&, int32_t) override;
};
DESCRIBED(SetIntParameterBehaviour)

// Overrides a float parameter of the animator while its state is active. Not used by the game.
struct OverrideFloatParameter : StateBehaviour {
    String parameterName;
    float overrideValue = 0;

    void StateEntered(Animator& animator, const AnimatorStateInfo&, int32_t) override;
    void StateLeft(Animator& animator, const AnimatorStateInfo&, int32_t) override;

private:
    double _prevValue = 0;
};
DESCRIBED(OverrideFloatParameter)

// Sets "SpeedMultiplier" so that the state lasts for (PlaybackDuration + offset) * weight seconds. Not used by the
// game.
struct SpeedMultipierAdjuster : StateBehaviour {
    float offset = 0, weight = 1;

    void StateEntered(Animator& animator, const AnimatorStateInfo& state, int32_t) override;
};
DESCRIBED(SpeedMultipierAdjuster)

} // namespace Common
