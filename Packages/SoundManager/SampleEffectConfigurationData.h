#pragma once
#include "Audio/AudioSource.h"
#include "Types/Random.h"

namespace Kvd::SoundManager {

// Which of a sound's recordings comes next; the first one is drawn by all but None.
enum class RandomType : int32_t { None, Regular, Sequentially, TryNotPlaySameInRow };
DESCRIBED(RandomType)

// The larger one, or when it is random anything between the two.
struct RandomFloatValue {
    bool isRandom = false;
    float minValue = 1, maxValue = 1;

    float GetValue() const { return isRandom ? Random::Range(minValue, maxValue) : maxValue; }
};
DESCRIBED(RandomFloatValue)

// How one sound of the game is played. From the content folder:
//
//     { "clips": ["Sounds/Shot1", "Sounds/Shot2"], "random": "Regular", "output": "Sounds/Game/World", "voices": 4 }
class SampleEffectConfigurationData final : public EngineObject {
public:
    explicit SampleEffectConfigurationData(const String& path);
    // What stands in for one that can't be read: it is silent.
    SampleEffectConfigurationData() = default;

    List<Handle<AudioClip>> clips;
    RandomType random{};
    bool hasMultipleClips = false; // who plays it chooses the clip
    Handle<AudioMixerGroup> output;
    RandomFloatValue volume, pitch;
    float stereoPan = 0;
    bool ignoreFilters = false, loop = false;

    float spatialBlend = 1;
    Rolloff volumeRolloff = Rolloff::Linear;
    float minDistance = 1, maxDistance = 500;

    int32_t voices = 1; // that sound at the same time
    // With all voices busy the one that began first plays the new one.
    bool isInterruptable = true;
};
DESCRIBED(SampleEffectConfigurationData)

} // namespace Kvd::SoundManager
