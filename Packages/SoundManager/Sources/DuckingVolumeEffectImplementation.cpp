#include "SoundManager/Sources/DuckingVolumeEffectImplementation.h"

namespace Kvd::SoundManager::Internals {

void DuckingVolumeEffectImplementation::AddSender(AudioSourceWrapper& source) {
    const GlobalDuckingSettings& settings = _config.GetGlobalDuckingSettings();
    if (!settings.enabled) return;
    _senders.push_back(&source);
    _fadeOutDelay = settings.fadeOutDelay;
    if (_duckingUpdate.IsRunning()) return;
    _lastUpdateTime = RealGameTime();
    FadeTo(settings.volumeRatio, settings.fadeInTime);
    _duckingUpdate.Start();
}

void DuckingVolumeEffectImplementation::DuckingUpdate() {
    const double now = RealGameTime();
    const float elapsed = now - std::exchange(_lastUpdateTime, now);
    std::erase_if(_senders, [](const Handle<AudioSourceWrapper>& sender) { return !sender || !sender->isUsed(); });
    if (!_senders.empty() || (_fadeOutDelay -= elapsed) >= 0) return;
    FadeTo(1, _config.GetGlobalDuckingSettings().fadeOutTime);
    _duckingUpdate.Stop();
}

void DuckingVolumeEffectImplementation::FadeTo(float target, float fullTime) {
    const float depth = 1 - _config.GetGlobalDuckingSettings().volumeRatio;
    const float seconds = depth > 0 ? fullTime * std::abs(target - volumeEffectRatio()) / depth : 0;
    _fadeValue.Fade(target, seconds, [this](float) { OnVolumeEffectRatioChanged.OnNext(); });
}

} // namespace Kvd::SoundManager::Internals
