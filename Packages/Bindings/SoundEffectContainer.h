#pragma once
#include "Audio/AudioSource.h"

namespace Kvd::UiExt {

struct RandomizedFloat {
    bool _isRandom = false;
    float _minValue = 1, _maxValue = 1;

    // Returns the maximum unless it is random.
    float GetValue() const;
};
DESCRIBED(RandomizedFloat)

// Clips of which one is played at random, past the sound manager.
class SoundEffectContainer final : public EngineObject {
public:
    SoundEffectContainer() = default;
    // Loads the container from a JSON file of these members; the path starts at the content folder.
    explicit SoundEffectContainer(const String& path);

    Handle<AudioMixerGroup> _output;
    List<Handle<AudioClip>> _elements;
    RandomizedFloat _volume;
};
DESCRIBED(SoundEffectContainer)

// Plays containers on one audio source, which is made for the first sound and outlives this until the last has ended.
class SoundEffectPlayer final {
public:
    SoundEffectPlayer() = default;
    SoundEffectPlayer(const SoundEffectPlayer&) = delete;

    void Play(const SoundEffectContainer& container);
    void Release();

private:
    Handle<AudioSource> _audioSource;
    double _playEndTime = 0; // in unscaled seconds
};

} // namespace Kvd::UiExt
