#pragma once
#include "Assets/IAssetProvider.h"
#include "AudioMixers/AudioMixersConfiguration.h"
#include "Settings/ICorePersistentSettings.h"
#include "Streams/CompositeDisposable.h"

namespace Kvd::Ibo::Game::Audio {

// Keeps the mixers as loud as the player has set it.
class IAudioMixersController : public IDisposable {};

class AudioMixersController final : public IAudioMixersController {
public:
    AudioMixersController(std::shared_ptr<Features::DLC::Providers::IAssetProvider> assetProvider,
        std::shared_ptr<Features::DLC::Providers::IResourceAssetProvider> resourceProvider,
        std::shared_ptr<UI::Root::ICorePersistentSettings> persistentSettings);

    void Dispose() override { _disposables.Dispose(); }

private:
    using Params = List<MixerParamNamePair> AudioMixersConfiguration::*;

    void SetVolume(Params params, float volume) const;

    // The program's own comes last: where both set a parameter, its value holds.
    std::array<Handle<AudioMixersConfiguration>, 2> _configurations;
    CompositeDisposable _disposables;
};

} // namespace Kvd::Ibo::Game::Audio
