#pragma once
#include "Animation/Animator.h"
#include "Screens/Lobby/LandingHeroesView.h"
#include "SoundManager/ISoundManager.h"

namespace Kvd::LandingScreen {

using SoundManager::ISoundManager;

// Applies a variant to the lobby's scene, such as the one after a victory.
class LandingScreenView final : public Component {
public:
    Handle<Animator> _sceneAnimator; // may be missing
    Handle<LandingHeroesView> _heroes;

    Async<> SetupAsync(Ref<LandingScreenVariantRef> settings, std::shared_ptr<Mvvm::IAsyncAssetProvider> assetLoader,
        std::shared_ptr<ISoundManager> soundManager, CancellationToken token);
};
DESCRIBED(LandingScreenView)

// Plays a sound now and then. All times are seconds of real time.
class LandingScreenSfx final : public Component, public IUpdate {
public:
    String _soundId;
    float _delay = 0;                         // before the first attempt
    float _intervalMin = 1, _intervalMax = 1; // between attempts
    float _playChance = 0.7f;                 // of each attempt

    void Inject(std::shared_ptr<ISoundManager> soundManager);

private:
    enum class SoundEffectState { None, Scheduled, Playing, Wait };

    void OnEnable() override { StartPlaying(); }
    void OnDisable() override;
    void Update() override;
    void StartPlaying();
    void Play();
    void Wait(float seconds);

    std::shared_ptr<ISoundManager> _soundManager;
    std::shared_ptr<SoundManager::ISoundEffectInstance> _soundEffectInstance;
    SoundEffectState _state = SoundEffectState::None;
    double _nextPlayTime = 0;
};
DESCRIBED(LandingScreenSfx)

} // namespace Kvd::LandingScreen
