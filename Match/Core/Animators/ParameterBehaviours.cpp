#include "Core/Animators/ParameterBehaviours.h"

#include "Core/Animators/AnimationControllerConsts.h"
#include "Scene/Application.h"
#include "Types/Describe.h"
#include "Types/Numbers.h"
#include "Types/Random.h"

namespace Gameplay {

DESCRIBE(SMBMoveSpeed, BASE(StateBehaviour) FIELDS(_moveClipName, desiredSpeed))
DESCRIBE(LayerWeightBehaviour, BASE(StateBehaviour) FIELDS(layer, controlParameterName, weightCurve))
DESCRIBE(RandomValueBehaviour::ParameterType, VALUES(Int, Float))
DESCRIBE(RandomValueBehaviour, BASE(StateBehaviour) FIELDS(RandomType, SetType, MinValue, MaxValue, MinTimeRandomizer,
                                   MaxTimeRandomizer, ParameterName, LerpTime))
DESCRIBE(SMBRandomizer, BASE(StateBehaviour))
DESCRIBE(SetValueBehaviour,
    BASE(StateBehaviour) FIELDS(_parameterName, _parameterType, _boolValue, _intValue, _floatValue, _restoreOnExit))
DESCRIBE(SmbStartTimeRandomizer, BASE(StateBehaviour) FIELDS(_startTimeNormalizedRange))
DESCRIBE(ValueSplineBehaviour, BASE(StateBehaviour) FIELDS(precision, multParameters, parameterName, animationCurve))

static bool ContainsIgnoringCase(std::string_view text, std::string_view part) {
    const auto lower = [](unsigned char letter) { return std::tolower(letter); };
    return part.empty() || !std::ranges::search(text, part, {}, lower, lower).empty();
}

void SMBMoveSpeed::StateEntered(Animator& animator, const AnimatorStateInfo& state, int32_t) {
    if (_animationAverageMoveVelocity < 0 && state.clip &&
        ContainsIgnoringCase(state.clip->name.View(), _moveClipName.View()))
        _animationAverageMoveVelocity = Length(state.clip->AverageVelocity());
    WriteSpeed(animator);
}

// Bots move only by root motion, so a speed that changes during a walk must not wait for the next one.
void SMBMoveSpeed::StateUpdated(Animator& animator, const AnimatorStateInfo&, int32_t) {
    if (desiredSpeed != _writtenSpeed) WriteSpeed(animator);
}

void SMBMoveSpeed::WriteSpeed(Animator& animator) {
    _writtenSpeed = desiredSpeed;
    const float velocity = _animationAverageMoveVelocity * Length(animator.Object().transform.LocalToWorld().Column(2));
    if (velocity > 0) animator.Set(AnimationControllerConsts::SpeedName, desiredSpeed / velocity);
}

void LayerWeightBehaviour::StateUpdated(Animator& animator, const AnimatorStateInfo&, int32_t updatedLayer) {
    if (updatedLayer == layer) animator.LayerWeight(layer, weightCurve.Evaluate(animator.Get(controlParameterName)));
}

void RandomValueBehaviour::StateEntered(Animator& animator, const AnimatorStateInfo&, int32_t) {
    Randomize(animator);
    Apply(animator);
}

void RandomValueBehaviour::StateUpdated(Animator& animator, const AnimatorStateInfo&, int32_t) {
    _timer -= Application::Get().GetTime().delta;
    if (_timer <= 0) Randomize(animator);
    Apply(animator);
}

void RandomValueBehaviour::Randomize(const Animator& animator) {
    _timer = Random::Range(MinTimeRandomizer, MaxTimeRandomizer);
    if (RandomType == ParameterType::Float)
        _value = Random::Range(MinValue, MaxValue);
    else
        _value = Random::Range(CastToInteger<int32_t>(MinValue), CastToInteger<int32_t>(MaxValue + 1));
    _lastValue = animator.Get(ParameterName);
    _startLerp = Application::Get().GetTime().scaled;
}

void RandomValueBehaviour::Apply(Animator& animator) const {
    if (SetType == ParameterType::Int) return animator.Set(ParameterName, std::trunc(_value));
    const float elapsed = Application::Get().GetTime().scaled - _startLerp;
    animator.Set(ParameterName, elapsed >= LerpTime ? _value : std::lerp(_lastValue, _value, elapsed / LerpTime));
}

void SMBRandomizer::StateEntered(Animator& animator, const AnimatorStateInfo&, int32_t) {
    animator.Set("Random", Random::Range(0.0f, 100.0f));
}

void SetValueBehaviour::StateEntered(Animator& animator, const AnimatorStateInfo&, int32_t) {
    _oldValue = animator.Get(_parameterName);
    switch (_parameterType) {
    case AnimatorParameterType::Trigger: return animator.Set(_parameterName, true);
    case AnimatorParameterType::Bool: return animator.Set(_parameterName, _boolValue);
    case AnimatorParameterType::Int: return animator.Set(_parameterName, _intValue);
    case AnimatorParameterType::Float: return animator.Set(_parameterName, _floatValue);
    }
}

void SetValueBehaviour::StateLeft(Animator& animator, const AnimatorStateInfo&, int32_t) {
    if (_restoreOnExit && _parameterType != AnimatorParameterType::Trigger) animator.Set(_parameterName, _oldValue);
}

void SmbStartTimeRandomizer::StateEntered(Animator& animator, const AnimatorStateInfo& state, int32_t layer) {
    if (state.loops && _isFirstLoopPlayed) return;
    _isFirstLoopPlayed = state.loops;
    animator.Play(state.name, layer, Random::Range(0.0f, _startTimeNormalizedRange));
}

// Returns 1 for a curve without a positive area, which no factor could bring to an average of 1.
float ValueSplineBehaviour::ComputeMultiplier() const {
    const float step = std::max(precision, 0.001f);
    float area = 0, span = 0;
    for (; span + step <= 1; span += step)
        area += step * (animationCurve.Evaluate(span) + animationCurve.Evaluate(span + step)) / 2;
    return area > 0 ? span / area : 1;
}

void ValueSplineBehaviour::StateUpdated(Animator& animator, const AnimatorStateInfo& state, int32_t) {
    if (_multiplier <= 0) _multiplier = ComputeMultiplier();
    double value = animationCurve.Evaluate(state.time) * _multiplier;
    for (const String& factor : multParameters) value *= animator.Get(factor);
    animator.Set(parameterName, value);
}

} // namespace Gameplay
