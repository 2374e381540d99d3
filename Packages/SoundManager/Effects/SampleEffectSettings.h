#pragma once
#include "SoundManager/Filters/SoundFilterConfigurations.h"
#include "SoundManager/Sources/AudioSourceWrapper.h"
#include "Types/Random.h"

namespace Kvd::SoundManager {

// The larger bound, or when it is random anything between the two.
struct RandomFloatValue {
    bool isRandom = false;
    float minValue = 1, maxValue = 1;

    float GetValue() const { return isRandom ? Random::Range(minValue, maxValue) : maxValue; }
};
DESCRIBED(RandomFloatValue)

// Distances are in metres; AudioSource explains the members.
struct Sound3DSettings {
    float dopplerLevel = 1;
    Rolloff volumeRolloff = Rolloff::Linear;
    float minDistance = 1, spatialBlend = 1, spread = 0, maxDistance = 500, reverbZoneMix = 1;
    Curve customRolloffCurve, spatialBlendCurve, reverbZoneMixCurve, spreadCurve;
    bool useCurves = false;

    void ApplyTo(AudioSource& source) const;
};
DESCRIBED(Sound3DSettings)

// When a sound starts, fades and repeats, in seconds.
struct TimingSettings {
    float delayBeforePlay = 0, minInterval = 0, fadeInTime = 0, fadeOutTime = 0;
};
DESCRIBED(TimingSettings)

struct DuckingSettings {
    DuckingType duckingEffect = DuckingType::Enabled;
    float DuckingDelay = 0; // in seconds
};
DESCRIBED(DuckingSettings)

// Where a sound gets its sources.
struct PoolTypePicker {
    bool useUniquePool = true;
    String sharedPoolID = "Default";
    int32_t uniquePoolSize = 1;
    bool isInterruptable = true; // with all its sources busy, the oldest one plays the new sound
};
DESCRIBED(PoolTypePicker)

// How one sound is played.
struct SampleEffectSettings {
    virtual ~SampleEffectSettings() = default;

    AudioClipProvider clip;
    Handle<AudioMixerGroup> output;
    List<String> tags;
    PoolTypePicker concurrencySettings;
    RandomFloatValue volume, pitch;
    float stereoPan = 0;
    Sound3DSettings sound3DSettings;
    bool ignoreFilters = false, bypassListenerEffects = false, bypassReverbZones = false;
    bool loop = false;
    LoopType loopType = LoopType::OnlyFirstClip;
    float playProbability = 1;
    TimingSettings timingSettings;
    List<std::unique_ptr<ISoundFilterConfiguration>> filters;
    DuckingSettings duckingSettings;

    // Takes the settings from the heading and the "play" line of a recipe; docs/sounds.md describes them. Throws a
    // FormatException with file and line.
    void ReadRecipe(const String& id);
};
DESCRIBED(SampleEffectSettings)

} // namespace Kvd::SoundManager
