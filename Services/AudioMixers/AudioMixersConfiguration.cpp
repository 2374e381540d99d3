#include "AudioMixers/AudioMixersConfiguration.h"

#include "Scene/AssetReader.h"
#include "Scene/Assets.h"
#include "Types/Describe.h"

namespace Kvd::Ibo::Game::Audio {

DESCRIBE(MixerParamNamePair, FIELDS(mixer, paramName))
DESCRIBE(AudioMixersConfiguration,
    FIELDS(SoundVolumeMixerParams, MusicVolumeMixerParams, VoiceoverVolumeMixerParams, _dependenceVolumeOfSettings))
static const AssetKind audioMixersConfigurationKind{Tag<AudioMixersConfiguration>()};

AudioMixersConfiguration::AudioMixersConfiguration(const String& path) {
    const AuthoredFile file = ReadContent(path);
    AssetReader(file).ReadInto(file.Root(), TypeOf<AudioMixersConfiguration>(), this);
}

} // namespace Kvd::Ibo::Game::Audio
