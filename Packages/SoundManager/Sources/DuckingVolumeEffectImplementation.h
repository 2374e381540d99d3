#pragma once
#include "SoundManager/Configuration/ISoundManagerConfiguration.h"
#include "SoundManager/Sources/AudioSourceWrapper.h"
#include "SoundManager/Timing/FadeValue.h"
#include "Streams/Subject.h"

namespace Kvd::SoundManager::Internals {

// Fades one ratio down while any sender is in use, and back to 1 a delay after the last one has ended.
class DuckingVolumeEffectImplementation {
public:
    explicit DuckingVolumeEffectImplementation(const ISoundManagerDuckingSettings& config) : _config(config) {}

    float volumeEffectRatio() const { return _fadeValue.value(); }
    const Subject<> OnVolumeEffectRatioChanged;

    // Does nothing unless ducking is enabled in the settings.
    void AddSender(AudioSourceWrapper& source);

private:
    void DuckingUpdate();
    // The time is that of the whole way between 1 and the configured ratio.
    void FadeTo(float target, float fullTime);

    const ISoundManagerDuckingSettings& _config;
    std::vector<Handle<AudioSourceWrapper>> _senders;
    FadeValue _fadeValue{1};
    float _fadeOutDelay = 0; // seconds left
    double _lastUpdateTime = 0;
    FrameCallback _duckingUpdate{[this] { DuckingUpdate(); }};
};

} // namespace Kvd::SoundManager::Internals
