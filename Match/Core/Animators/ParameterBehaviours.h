#pragma once
#include "Animation/Animator.h"

// State behaviours that write the parameters and layer weights of their animator.
namespace Gameplay {

// Sets "Speed" so that the state's root motion moves the character at `desiredSpeed`.
class SMBMoveSpeed final : public StateBehaviour {
public:
    String _moveClipName = "move"; // only a clip whose name contains this, in any case, is measured
    float desiredSpeed = 0;        // metres per second

    void StateEntered(Animator& animator, const AnimatorStateInfo& state, int32_t layer) override;
    void StateUpdated(Animator& animator, const AnimatorStateInfo& state, int32_t layer) override;

private:
    void WriteSpeed(Animator& animator);

    float _animationAverageMoveVelocity = -1; // at scale 1; negative until it is measured
    float _writtenSpeed = 0;                  // the desiredSpeed that "Speed" was last computed from
};
DESCRIBED(SMBMoveSpeed)

// The weight of its layer follows a parameter. Not used by the game.
struct LayerWeightBehaviour final : StateBehaviour {
    int32_t layer = 0;
    String controlParameterName;
    Curve weightCurve;

    void StateUpdated(Animator& animator, const AnimatorStateInfo& state, int32_t updatedLayer) override;
};
DESCRIBED(LayerWeightBehaviour)

// Draws a new value for a parameter at random intervals. Times are in seconds. Not used by the game.
class RandomValueBehaviour final : public StateBehaviour {
public:
    enum class ParameterType : int32_t { Int, Float };

    ParameterType RandomType = ParameterType::Float, SetType = ParameterType::Float;
    float MinValue = 0, MaxValue = 0;
    float MinTimeRandomizer = 0, MaxTimeRandomizer = 0;
    String ParameterName;
    float LerpTime = 0; // a float parameter takes this long to reach the new value

    void StateEntered(Animator& animator, const AnimatorStateInfo& state, int32_t layer) override;
    void StateUpdated(Animator& animator, const AnimatorStateInfo& state, int32_t layer) override;

private:
    void Randomize(const Animator& animator);
    void Apply(Animator& animator) const;

    float _timer = 0, _value = 0, _lastValue = 0;
    double _startLerp = 0;
};
DESCRIBED(RandomValueBehaviour::ParameterType)
DESCRIBED(RandomValueBehaviour)

// Sets "Random" to a number from 0 to 100. Not used by the game.
struct SMBRandomizer final : StateBehaviour {
    void StateEntered(Animator& animator, const AnimatorStateInfo& state, int32_t layer) override;
};
DESCRIBED(SMBRandomizer)

// Sets a parameter when its state is entered.
class SetValueBehaviour final : public StateBehaviour {
public:
    String _parameterName;
    AnimatorParameterType _parameterType = AnimatorParameterType::Trigger;
    bool _boolValue = false;
    int32_t _intValue = 0;
    float _floatValue = 0;
    bool _restoreOnExit = false;

    void StateEntered(Animator& animator, const AnimatorStateInfo& state, int32_t layer) override;
    void StateLeft(Animator& animator, const AnimatorStateInfo& state, int32_t layer) override;

private:
    double _oldValue = 0;
};
DESCRIBED(SetValueBehaviour)

// Starts its state at a random time; a looping state only the first time.
class SmbStartTimeRandomizer final : public StateBehaviour {
public:
    float _startTimeNormalizedRange = 0;

    // The next time counts as the first.
    void Restart() { _isFirstLoopPlayed = false; }
    void StateEntered(Animator& animator, const AnimatorStateInfo& state, int32_t layer) override;

private:
    bool _isFirstLoopPlayed = false;
};
DESCRIBED(SmbStartTimeRandomizer)

// Writes a curve over the state's normalized time, scaled to an average of 1 and multiplied by other parameters. Not
// used by the game.
class ValueSplineBehaviour final : public StateBehaviour {
public:
    float precision = 0.1f; // the step at which the curve's average is sampled
    List<String> multParameters;
    String parameterName;
    Curve animationCurve;

    void StateUpdated(Animator& animator, const AnimatorStateInfo& state, int32_t layer) override;

private:
    float ComputeMultiplier() const;

    float _multiplier = -1;
};
DESCRIBED(ValueSplineBehaviour)

} // namespace Gameplay
