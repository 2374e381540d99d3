#include "Screens/Lobby/LandingScreenView.h"

#include "Records/GameConfig.h"
#include "Scene/Application.h"
#include "Scene/Instantiate.h"
#include "Types/Random.h"

namespace Kvd::LandingScreen {

DESCRIBE(LandingScreenView, BASE(Component) FIELDS(_sceneAnimator, _heroes))
DESCRIBE(LandingScreenSfx, BASE(Component) FIELDS(_soundId, _delay, _intervalMin, _intervalMax, _playChance))

Async<> LandingScreenView::SetupAsync(Ref<LandingScreenVariantRef> settings,
    std::shared_ptr<Mvvm::IAsyncAssetProvider> assetLoader, std::shared_ptr<ISoundManager> soundManager,
    CancellationToken token) {
    token.ThrowIfCancellationRequested();
    if (_sceneAnimator) _sceneAnimator->Set(AnimatorName(settings->sceneAnimatorTrigger), true);
    if (!settings->prefabAddon.IsNullOrEmpty()) {
        const Handle<SceneObject> prefab = co_await assetLoader->LoadAsync<SceneObject>(settings->prefabAddon, token);
        if (!prefab) throw KeyNotFoundException("There is no template " + settings->prefabAddon);
        if (auto* sound = Instantiate(*prefab, &Object()).GetComponent<LandingScreenSfx>()) sound->Inject(soundManager);
    }
    _heroes->SetupAnimations(*settings);
}

void LandingScreenSfx::Inject(std::shared_ptr<ISoundManager> soundManager) {
    _soundManager = std::move(soundManager);
    if (IsActive()) StartPlaying();
}

void LandingScreenSfx::OnDisable() {
    if (const auto sound = std::exchange(_soundEffectInstance, nullptr)) sound->Stop();
}

void LandingScreenSfx::StartPlaying() {
    _soundEffectInstance = _soundManager ? _soundManager->GetEffectInstance(_soundId) : nullptr;
    if (!_soundEffectInstance) return;
    if (_delay > 0)
        Wait(_delay);
    else
        Play();
}

void LandingScreenSfx::Play() {
    if (Random::Value() >= _playChance) return Wait(Random::Range(_intervalMin, _intervalMax));
    _soundEffectInstance->Play();
    _state = _soundEffectInstance->IsPlaying() ? SoundEffectState::Playing : SoundEffectState::Scheduled;
}

void LandingScreenSfx::Wait(float seconds) {
    _state = SoundEffectState::Wait;
    _nextPlayTime = Application::Get().GetTime().unscaled + seconds;
}

void LandingScreenSfx::Update() {
    if (!_soundEffectInstance) return;
    if (_state == SoundEffectState::Scheduled && _soundEffectInstance->IsPlaying()) _state = SoundEffectState::Playing;
    if (_state == SoundEffectState::Playing && !_soundEffectInstance->IsPlaying())
        Wait(Random::Range(_intervalMin, _intervalMax));
    if (_state == SoundEffectState::Wait && Application::Get().GetTime().unscaled >= _nextPlayTime) Play();
}

} // namespace Kvd::LandingScreen
