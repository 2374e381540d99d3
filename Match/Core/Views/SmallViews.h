#pragma once
#include "Core/Sfx/PlaySfx.h"
#include "Core/Views/LinkedView.h"

namespace Engine {
class ParticleSystem;
}

// Parts that the templates of many kinds of entities share.
namespace Kvd::Gameplay::View {

// Stops its particles when the entity goes, and keeps the object until the last one has died.
class StopParticleEffectOnDeactivateView final : public Game::View::View, public Game::View::IDeactivateAsyncView {
public:
    Handle<ParticleSystem> fxParticleSystem;
    bool clearsOnStop = false;

    bool isPlaying() const { return _isPlaying; }

private:
    void Activate() override { _isPlaying = true; }
    Async<> DeactivateAsync() override;

    bool _isPlaying = false;
};
DESCRIBED(StopParticleEffectOnDeactivateView)

// A sound that another view of the object starts and stops. Not used by the game.
class SfxControl final : public Game::View::View {
public:
    String sound;

    void Play() { _sfxId = CreatePlaySfx(contexts().sfx, sound); }
    void Stop() { Features::Gameplay::SFX::Context::Stop(contexts().sfx, _sfxId); }
    bool IsPlaying() const { return Features::Gameplay::SFX::Context::IsPlaying(contexts().sfx, _sfxId); }

private:
    Features::Gameplay::SFX::Context::SfxEntityId _sfxId;
};
DESCRIBED(SfxControl)

// Notified by a VisibilityView when the object gets in front of the hero's camera, and when it leaves. Not used by the
// game.
struct VisibilityListenerView : LinkedView<GameEntity> {
    virtual void OnBecameVisible() {}
    virtual void OnBecameInvisible() {}
};
DESCRIBED(VisibilityListenerView)

} // namespace Kvd::Gameplay::View
