#pragma once
#include "SoundManager/Timing/UpdatePump.h"

namespace Kvd::SoundManager::Internals {

// A number that moves to its target over real game time.
class FadeValue {
public:
    explicit FadeValue(float value = 0) : _value(value) {}

    float value() const { return _value; }
    // A running fade is retargeted. One without a positive time ends in the next frame.
    void Fade(float target, float seconds, std::function<void(float)> onChangedValue = nullptr);

private:
    void OnFadeUpdate();

    float _value, _targetValue = 0, _remainingTime = 0;
    double _lastFadeTime = 0;
    std::function<void(float)> _onChangedValue;
    FrameCallback _onFadeUpdate{[this] { OnFadeUpdate(); }};
};

} // namespace Kvd::SoundManager::Internals
