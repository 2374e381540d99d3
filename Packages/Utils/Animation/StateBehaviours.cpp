#include "Utils/Animation/StateBehaviours.h"

#include "Types/Describe.h"
#include "Types/Random.h"

namespace Common {

DESCRIBE(SmbRandomizer, BASE(StateBehaviour))
DESCRIBE(WhenToApplyEnum, VALUES(onStateEnter, onStateExit))
DESCRIBE(SmbValueSetterRandomizer, BASE(StateBehaviour) FIELDS(valueId, value, whenToApply))
DESCRIBE(SetIntParameterBehaviour,
    BASE(StateBehaviour) FIELDS(parameterName, overrideValue, overrideOnStateEnter, overrideOnStateExit))
DESCRIBE(OverrideFloatParameter, BASE(StateBehaviour) FIELDS(parameterName, overrideValue))
DESCRIBE(SpeedMultipierAdjuster, BASE(StateBehaviour) FIELDS(offset, weight))

void SmbRandomizer::StateEntered(Animator& animator, const AnimatorStateInfo&, int32_t) {
    animator.Set("Random", Random::Range(0.0f, 100.0f));
}

void SmbValueSetterRandomizer::StateEntered(Animator& animator, const AnimatorStateInfo&, int32_t) {
    if (whenToApply == WhenToApplyEnum::onStateEnter) animator.Set(valueId, value);
}
void SmbValueSetterRandomizer::StateLeft(Animator& animator, const AnimatorStateInfo&, int32_t) {
    if (whenToApply == WhenToApplyEnum::onStateExit) animator.Set(valueId, value);
}

void SetIntParameterBehaviour::StateEntered(Animator& animator, const AnimatorStateInfo&, int32_t) {
    if (overrideOnStateEnter) animator.Set(parameterName, overrideValue);
}
void SetIntParameterBehaviour::StateLeft(Animator& animator, const AnimatorStateInfo&, int32_t) {
    if (overrideOnStateExit) animator.Set(parameterName, overrideValue);
}

void OverrideFloatParameter::StateEntered(Animator& animator, const AnimatorStateInfo&, int32_t) {
    _prevValue = animator.Get(parameterName);
    animator.Set(parameterName, overrideValue);
}
void OverrideFloatParameter::StateLeft(Animator& animator, const AnimatorStateInfo&, int32_t) {
    animator.Set(parameterName, _prevValue);
}

void SpeedMultipierAdjuster::StateEntered(Animator& animator, const AnimatorStateInfo& state, int32_t) {
    // For no time at all it is over at once.
    animator.Set("SpeedMultiplier", state.length / ((animator.Get("PlaybackDuration") + offset) * weight));
}

} // namespace Common
