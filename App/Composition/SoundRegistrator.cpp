#include "Composition/SoundRegistrator.h"

#include "AudioMixers/AudioMixersController.h"
#include "Bindings/ViewSounds.h"
#include "Rules/MetaScopeEntry.h"
#include "Scene/Application.h"
#include "SoundManager/Configuration/SoundManagerConfiguration.h"
#include "SoundManager/ContentSoundLoader.h"
#include "SoundManager/PrefetchRecipes.h"
#include "SoundManager/SoundManagerImplementation.h"

namespace Kvd::Ibo {

namespace {

using Game::Audio::IAudioMixersController;
using SoundManager::ISoundManager;
using SoundManager::ISoundManagerConfiguration;
using SoundManager::Internals::ISoundManagerLoader;

// The mixers' configurations come from where the sounds come from.
struct MixerAssetProvider final : Features::DLC::Providers::IResourceAssetProvider {
    explicit MixerAssetProvider(std::shared_ptr<ISoundManagerLoader> loader) : loader(std::move(loader)) {}
    void* LoadAsset(const Type& type, const String& path) override { return loader->Load(type, path); }

    const std::shared_ptr<ISoundManagerLoader> loader;
};

std::shared_ptr<IAudioMixersController> MakeMixersController(Jub::DI::IScope& scope) {
    AudioSource::defaultOutput = &Application::Get().GetAssets().Get<AudioMixerGroup>("Sounds/Game/World");
    const auto assets = std::make_shared<MixerAssetProvider>(scope.Resolve<ISoundManagerLoader>());
    return std::make_shared<Game::Audio::AudioMixersController>(
        assets, assets, scope.Resolve<UI::Root::ICorePersistentSettings>());
}

// Downloaded content may have mixers of its own.
const MetaScopeEntry contentMixersRegistration(
    [](Jub::DI::IScopeConfiguration& scope) { scope.Share<IAudioMixersController>(MakeMixersController); });

std::shared_ptr<ISoundManagerConfiguration> MakeSoundConfiguration(Jub::DI::IScope& scope) {
    constexpr const char* assetList = "Assets/Resources/Conf/SoundManager/ResourcesAssetsData.asset";
    return SoundManager::SoundManagerConfigurationFactory(scope.Resolve<ISoundManagerLoader>(), assetList).Create();
}

std::shared_ptr<ISoundManager> MakeSoundManager(Jub::DI::IScope& scope) {
    scope.Resolve<IAudioMixersController>(); // nothing may sound before the volumes are applied
    const auto sounds = std::make_shared<SoundManager::Internals::SoundManagerImplementation>(
        scope.Resolve<ISoundManagerConfiguration>(), scope.Resolve<ISoundManagerLoader>());
    SoundManager::PrefetchRecipes(*sounds, {SoundKind::Interface});
    return sounds;
}

} // namespace

void SoundRegistrator::Register(Jub::DI::IScopeConfiguration& scope) {
    scope.Bind<ISoundManagerLoader, SoundManager::Internals::ContentSoundLoader>();
    scope.Share<IAudioMixersController>(MakeMixersController);
    scope.Share<ISoundManagerConfiguration>(MakeSoundConfiguration);
    scope.Share<ISoundManager>(MakeSoundManager);
    scope.Bind<Mvvm::IUISoundProvider, Mvvm::UISoundProvider>();
}

void SoundRegistrator::AddToViews(Jub::DI::IScope& scope, Mvvm::BindingContext& context) {
    context.Register(scope.Resolve<ISoundManager>());
    context.Register(scope.Resolve<Mvvm::IUISoundProvider>());
}

} // namespace Kvd::Ibo
