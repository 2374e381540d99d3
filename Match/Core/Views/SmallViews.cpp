#include "Core/Views/SmallViews.h"

#include "Core/Characters.h"
#include "Core/Components/Player.h"
#include "Particles/ParticleSystem.h"
#include "Render/Camera.h"
#include "Scene/Application.h"
#include "Scene/RotateLocally.h"
#include "Types/Describe.h"

namespace Kvd::Gameplay::View {

DESCRIBE(StopParticleEffectOnDeactivateView, BASE(Component) FIELDS(fxParticleSystem, clearsOnStop))
DESCRIBE(SfxControl, BASE(Component) FIELDS(sound))
DESCRIBE(VisibilityListenerView, BASE(Component))

Async<> StopParticleEffectOnDeactivateView::DeactivateAsync() {
    if (fxParticleSystem) fxParticleSystem->Stop();
    if (fxParticleSystem && clearsOnStop) fxParticleSystem->Clear();
    while (fxParticleSystem && fxParticleSystem->IsAlive()) {
        co_await Application::Get().NextFrame();
        if (!hasContexts()) break;
    }
    _isPlaying = false;
}

// Not used by the game.
struct PlayParticleEffectOnActivateView final : Game::View::View {
    Handle<ParticleSystem> fxParticleSystem;

    void Activate() override { fxParticleSystem->Play(); }
};
DESCRIBED(PlayParticleEffectOnActivateView)
DESCRIBE(PlayParticleEffectOnActivateView, BASE(Component) FIELDS(fxParticleSystem))

// Keeps its object for a while after the entity has gone. Not used by the game.
struct DeactivateAsyncView final : Game::View::View, Game::View::IDeactivateAsyncView {
    float delayTime = 0; // seconds

    Async<> DeactivateAsync() override { return Application::Get().Delay(delayTime); }
};
DESCRIBED(DeactivateAsyncView)
DESCRIBE(DeactivateAsyncView, BASE(Component) FIELDS(delayTime))

// Not used by the game.
class VisibilityView final : public Game::View::View {
public:
    List<Handle<VisibilityListenerView>> listeners;
    float safeRadius = 0; // metres beyond the camera's near plane

private:
    void Activate() override { _isVisible = false; }
    void Draw() override {
        const GameEntity hero = ::Gameplay::GetActiveCharacter(contexts().game);
        if (!hero.Has<CameraComponent>()) return;
        const Camera& camera = *hero.Get<CameraComponent>().camera;
        const float depth = camera.Object().transform.WorldToLocal().TransformPoint(Object().transform.position()).z;
        const bool isVisible = depth > camera.nearClipPlane + safeRadius;
        if (std::exchange(_isVisible, isVisible) == isVisible) return;
        for (const auto& listener : listeners)
            if (listener) isVisible ? listener->OnBecameVisible() : listener->OnBecameInvisible();
    }

    bool _isVisible = false;
};
DESCRIBED(VisibilityView)
DESCRIBE(VisibilityView, BASE(Component) FIELDS(listeners, safeRadius))

// Spins its object about an axis of its own. Not used by the game.
struct AxisRotation final : Component, IUpdate {
    Vector3 axis = {0, 1, 0};
    float rotationSpeedDegrees = 180; // per second

    void Update() override {
        const float angle = rotationSpeedDegrees * Application::Get().GetTime().delta;
        RotateLocally(Object().transform, Quaternion::AngleAxis(angle, axis));
    }
};
DESCRIBED(AxisRotation)
DESCRIBE(AxisRotation, BASE(Component) FIELDS(axis, rotationSpeedDegrees))

} // namespace Kvd::Gameplay::View
