#include "Mathematics/Easing.h"

namespace Utils::MathUtil {

float EaseBetween(float t, float howLinear) {
    if (t <= 0 || t >= 1) return t <= 0 ? 0 : 1;
    if (howLinear >= 0.9999f) return t;
    // Two parabolas, and between them the line that goes on from one to the other.
    const float curve = howLinear <= 0.0001f ? 0.5f : (1 - howLinear) / 2;
    const float steepness = 0.5f / (curve - curve * curve);
    if (t <= curve) return steepness * t * t;
    if (t >= 1 - curve) return 1 - steepness * (1 - t) * (1 - t);
    return 0.5f + 2 * curve * steepness * (t - 0.5f);
}

float EaseFrom(float t, float howLinear) { return 2 * EaseBetween(t / 2, howLinear); }

float EaseTo(float t, float howLinear) { return 1 - EaseFrom(1 - t, howLinear); }

float EaseAsType(EInterpType type, float t) {
    switch (type) {
    case EInterpType::INTERP_TYPE_LINEAR: return std::clamp(t, 0.0f, 1.0f);
    case EInterpType::INTERP_TYPE_EASE_TO: return EaseTo(t);
    case EInterpType::INTERP_TYPE_EASE_FROM: return EaseFrom(t);
    default: return EaseBetween(t);
    }
}

void InterpFloat::InterpTo(float end, float time) {
    _start = _current;
    _end = end;
    _time = time;
    _timer = 0;
    if (time <= 0) _current = end;
}

void InterpFloat::InterpTo(float end, float time, EInterpType type) {
    _type = type;
    InterpTo(end, time);
}

void InterpFloat::Set(float value) { InterpTo(value, 0); }

void InterpFloat::Update(float dt) {
    if (_time <= _timer) return;
    _timer = std::min(_time, _timer + dt);
    _current = _start + GetSmoothedTime01() * (_end - _start);
}

} // namespace Utils::MathUtil
