#include "AudioMixers/AudioMixersController.h"

#include "Tasks/MainThread.h"

namespace Kvd::Ibo::Game::Audio {

namespace {

AudioMixersConfiguration* Load(Features::DLC::Providers::IAssetProvider& provider, const char* path) {
    if (auto* configuration = provider.LoadAsset<AudioMixersConfiguration>(path)) return configuration;
    throw IOException("There is no audio mixers' configuration " + String(path) + ".");
}

} // namespace

AudioMixersController::AudioMixersController(std::shared_ptr<Features::DLC::Providers::IAssetProvider> assetProvider,
    std::shared_ptr<Features::DLC::Providers::IResourceAssetProvider> resourceProvider,
    std::shared_ptr<UI::Root::ICorePersistentSettings> persistentSettings)
    : _configurations{Load(*assetProvider, AudioMixersConfiguration::FULL_PATH),
          Load(*resourceProvider, AudioMixersConfiguration::FULL_PATH_BUILT_IN)} {
    const auto follow = [&](const ReactiveProperty<float>& setting, Params params) {
        setting.Subscribe([this, params](float volume) { SetVolume(params, volume); }).AddTo(_disposables);
    };
    follow(persistentSettings->sound(), &AudioMixersConfiguration::SoundVolumeMixerParams);
    follow(persistentSettings->music(), &AudioMixersConfiguration::MusicVolumeMixerParams);
    follow(persistentSettings->voiceover(), &AudioMixersConfiguration::VoiceoverVolumeMixerParams);
}

void AudioMixersController::SetVolume(Params params, float volume) const {
    for (const auto& configuration : _configurations)
        for (const auto& [mixer, name] : (*configuration).*params)
            // A name that is wrong must not keep the others silent or loud.
            Guard([&] { mixer->Set(name, configuration->GetVolume(std::clamp(volume, 0.0f, 1.0f))); });
}

} // namespace Kvd::Ibo::Game::Audio
