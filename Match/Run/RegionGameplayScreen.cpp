#include "Core/GameplayScopeEntry.h"
#include "Core/RunData/GameplayOptions.h"
#include "RecordHelpers/LoadingHint.h"
#include "Records/GameConfig.h"
#include "Run/IRegionGameplayScreen.h"
#include "Shell/Blockers/LoadingWithProgressBar.h"
#include "Shell/Common/RootCameras.h"
#include "SoundManager/ISoundManager.h"

namespace Gameplay {
namespace {

class RegionGameplayScreen final : public IRegionGameplayScreen, public IDisposable {
public:
    explicit RegionGameplayScreen(Jub::DI::IScope& scope)
        : _config(*scope.Resolve<Ref<GameConfigRef>>()), _options(scope.Resolve<GameplayOptions>()),
          _sounds(scope.TryResolve<Kvd::SoundManager::ISoundManager>()),
          _cameras(scope.TryResolve<Kvd::Ibo::UI::Root::RootCamerasViewModel>()),
          _loading(scope.TryResolve<LoadingWithProgressBarProvider>()) {
        // A run without the meta game has no provider above it.
        const auto root = scope.TryResolve<Kvd::Ibo::UI::Root::IRootViewModel>();
        if (!_loading && root) _loading = _ownLoading = std::make_shared<LoadingWithProgressBarProvider>(root);
    }
    void Dispose() override {
        EndPlay();
        if (_ownLoading) _ownLoading->Dispose();
    }

    void BeginPlay() override {
        if (_cameras) _cameras->SetGameplayMode();
        if (!_sounds || _config->gameplayMusic.IsEmpty()) return;
        if (!_sounds->IsPrefetched(_config->gameplayMusic.id)) _sounds->Prefetch(_config->gameplayMusic.id);
        _music = _sounds->GetEffectInstance(_config->gameplayMusic.id);
        if (!_music) return;
        _music->AddTag("runMusic");        // by which a boss silences it
        _sounds->SetVolume(1, "runMusic"); // the run before may have ended at a boss
        _music->Play();
    }
    void EndPlay() override {
        if (_cameras && _cameras->isGameplayMode()) _cameras->ResetGameplayMode();
        if (const auto music = std::exchange(_music, nullptr)) music->Stop();
    }

    Async<> ShowLoading(CancellationToken token) override {
        // Nothing saves a run without the meta game.
        const LocalizedStringId hint = _ownLoading ? "" : GetLoadingHint(*_config, _options->gameplayType);
        if (_loading) co_await _loading->ShowLoading(hint)->introDone();
        token.ThrowIfCancellationRequested();
    }
    void CloseLoading() override {
        if (const auto loading = _loading ? _loading->TryGetExistingLoading() : nullptr) loading->Close();
    }

private:
    const Ref<GameConfigRef> _config;
    const std::shared_ptr<GameplayOptions> _options;
    const std::shared_ptr<Kvd::SoundManager::ISoundManager> _sounds;
    const std::shared_ptr<Kvd::Ibo::UI::Root::RootCamerasViewModel> _cameras;
    std::shared_ptr<LoadingWithProgressBarProvider> _loading, _ownLoading;
    std::shared_ptr<Kvd::SoundManager::ISoundEffectInstance> _music;
};

const GameplayScopeEntry regionGameplayScreenRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Share<IRegionGameplayScreen>(
        [](Jub::DI::IScope& services) { return std::make_shared<RegionGameplayScreen>(services); });
});

} // namespace
} // namespace Gameplay
