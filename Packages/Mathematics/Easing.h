#pragma once

// Paths from 0 to 1 for times from 0 to 1. How linear one is goes from 0, all curve, to 1, a straight line.
namespace Utils::MathUtil {

enum class EInterpType : int32_t {
    INTERP_TYPE_LINEAR,
    INTERP_TYPE_EASE_TO,
    INTERP_TYPE_EASE_FROM,
    INTERP_TYPE_EASE_BETWEEN,
};

// Slow at both ends.
float EaseBetween(float t, float howLinear = 0);
// Slow at the start.
float EaseFrom(float t, float howLinear = 0);
// Slow at the end.
float EaseTo(float t, float howLinear = 0);
float EaseAsType(EInterpType type, float t);

// A number on its way to another. The caller moves it on by the time that has passed. Not used by the game.
class InterpFloat {
public:
    InterpFloat() = default;
    explicit InterpFloat(float value, EInterpType type = EInterpType::INTERP_TYPE_LINEAR)
        : _current(value), _type(type) {}

    // Starts to move from the current value to the end, in this time (seconds); a time of 0 sets it at once.
    void InterpTo(float end, float time);
    void InterpTo(float end, float time, EInterpType type);
    void Set(float value);
    void Update(float dt);

    float Get() const { return _current; }
    float GetStart() const { return _start; }
    float GetEnd() const { return _end; }
    bool IsDone() const { return _current == _end; }
    // How much of the time has gone by, from 0 to 1; 1 when there is none.
    float GetRawTime01() const { return _time > 0 ? _timer / _time : 1; }
    float GetSmoothedTime01() const { return EaseAsType(_type, GetRawTime01()); }

private:
    float _start = 0, _end = 0, _current = 0, _time = 0, _timer = 0;
    EInterpType _type = EInterpType::INTERP_TYPE_LINEAR;
};

} // namespace Utils::MathUtil

namespace MathUtil = Utils::MathUtil;
