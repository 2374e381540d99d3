#include "SoundManager/Timing/FadeValue.h"

namespace Kvd::SoundManager::Internals {

void FadeValue::Fade(float target, float seconds, std::function<void(float)> onChangedValue) {
    _lastFadeTime = RealGameTime();
    _remainingTime = seconds;
    _targetValue = target;
    _onChangedValue = std::move(onChangedValue);
    _onFadeUpdate.Start();
}

void FadeValue::OnFadeUpdate() {
    const double now = RealGameTime();
    const float elapsed = now - std::exchange(_lastFadeTime, now);
    _remainingTime -= elapsed;
    const bool isOver = !(_remainingTime > 0);
    if (isOver) _onFadeUpdate.Stop();
    // A slow frame near the end must not carry the value past its target.
    const float next =
        isOver ? _targetValue : std::lerp(_value, _targetValue, std::min(elapsed / _remainingTime, 1.0f));
    if (std::exchange(_value, next) != next && _onChangedValue) _onChangedValue(next);
}

} // namespace Kvd::SoundManager::Internals
