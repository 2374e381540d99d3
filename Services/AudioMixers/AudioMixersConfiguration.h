#pragma once
#include "Audio/AudioMixer.h"
#include "Types/Curve.h"

namespace Kvd::Ibo::Game::Audio {

// A parameter of a mixer.
struct MixerParamNamePair {
    Handle<AudioMixer> mixer;
    String paramName;
};
DESCRIBED(MixerParamNamePair)

// What the player's volume settings do to the mixers.
class AudioMixersConfiguration final : public EngineObject {
public:
    // The paths of the one that comes with downloaded content, and of the one that the program is built with.
    static constexpr const char* FULL_PATH =
        "Assets/Content/BuildAssets/AudioMixer/AudioMixersConfigurationBundles.asset";
    static constexpr const char* FULL_PATH_BUILT_IN = "AudioMixersConfigurationBuiltIn";

    AudioMixersConfiguration() = default;
    // Loads the configuration from a JSON file of these members; the path starts at the content folder.
    explicit AudioMixersConfiguration(const String& path);

    List<MixerParamNamePair> SoundVolumeMixerParams, MusicVolumeMixerParams, VoiceoverVolumeMixerParams;
    // Maps a volume setting to the value of the mixer's parameter.
    Curve _dependenceVolumeOfSettings;

    float GetVolume(float t) const { return _dependenceVolumeOfSettings.Evaluate(t); }
};
DESCRIBED(AudioMixersConfiguration)

} // namespace Kvd::Ibo::Game::Audio
