#include "Presentation/Vfx/VFXHandlers.h"

#include "Particles/ParticleSystem.h"
#include "Particles/RibbonRenderer.h"
#include "Render/PostProcessVolume.h"
#include "Scene/Application.h"
#include "Types/Describe.h"
#include "Ui/CanvasGroup.h"

namespace Kvd::Gameplay::VFXs {

DESCRIBE(BaseVFXHandler, BASE(Component) FIELDS(minRequiredEffectsQuality, maxRequiredEffectsQuality))
DESCRIBE(FadingVFXHandler,
    BASE(BaseVFXHandler) FIELDS(activationAnimation, deactivationAnimation, activationDuration, deactivationDuration))

bool BaseVFXHandler::IsAvailable() const {
    const EffectsQualityType quality = Qel::Graphics::currentEffectsQuality;
    return minRequiredEffectsQuality <= quality && quality <= maxRequiredEffectsQuality;
}

void BaseVFXHandler::SetActive(bool value) { Object().activeSelf(value); }

void BaseVFXHandler::Awake() {
    if (!IsAvailable()) Object().Destroy();
}

void FadingVFXHandler::Play() {
    _state = State::Activating;
    _time = 0;
    SetActive(true);
}

void FadingVFXHandler::Stop() {
    _state = State::Deactivating;
    _time = 0;
}

void FadingVFXHandler::Update() {
    if (_state == State::None) return;
    const bool isActivating = _state == State::Activating;
    const float duration = isActivating ? activationDuration : deactivationDuration;
    const Curve& curve = isActivating ? activationAnimation : deactivationAnimation;
    _time += Application::Get().GetTime().delta;
    const bool isOver = _time > duration || !(duration > 0);
    const float t = isOver ? 1 : _time / duration;
    Evaluate(!curve.keys.IsEmpty() ? curve.Evaluate(t) : isActivating ? t : 1 - t);
    if (!isOver) return;
    _state = State::None;
    if (!isActivating) SetActive(false);
}

struct CanvasGroupVFXHandler final : FadingVFXHandler {
    Handle<CanvasGroup> canvasGroup;

    void Evaluate(float time) override { canvasGroup->alpha(time); }
};
DESCRIBED(CanvasGroupVFXHandler)
DESCRIBE(CanvasGroupVFXHandler, BASE(FadingVFXHandler) FIELDS(canvasGroup))

struct PostVFXHandler final : FadingVFXHandler {
    Handle<PostProcessVolume> volume;

    void Evaluate(float time) override { volume->weight = time; }
};
DESCRIBED(PostVFXHandler)
DESCRIBE(PostVFXHandler, BASE(FadingVFXHandler) FIELDS(volume))

// Not used by the game.
struct SimpleVFXHandler final : BaseVFXHandler {
    void Play() override { SetActive(true); }
    void Stop() override { SetActive(false); }
    void Evaluate(float time) override { SetActive(time > 0); }
};
DESCRIBED(SimpleVFXHandler)
DESCRIBE(SimpleVFXHandler, BASE(BaseVFXHandler))

class ParticleVFXHandler final : public BaseVFXHandler, public IUpdate {
public:
    List<Handle<ParticleSystem>> particles;
    float deactivationDuration = 0; // seconds from Stop until its object is deactivated

    void Play() override {
        _stoppedFor.reset();
        SetActive(true);
        for (const auto& system : particles) system->Play();
    }
    void Stop() override {
        _stoppedFor = 0;
        for (const auto& system : particles) system->Stop();
    }
    void Evaluate(float time) override {
        for (const auto& system : particles) system->Simulate(time);
    }

private:
    void Awake() override {
        BaseVFXHandler::Awake();
        for (const auto& listed : particles) {
            for (auto* system : listed->Object().GetComponentsInChildren<ParticleSystem>(true))
                system->playOnAwake = false;
            listed->Stop();
        }
    }
    void Update() override {
        if (!_stoppedFor || (*_stoppedFor += Application::Get().GetTime().delta) <= deactivationDuration) return;
        _stoppedFor.reset();
        SetActive(false);
    }

    std::optional<float> _stoppedFor; // seconds, while it is deactivating
};
DESCRIBED(ParticleVFXHandler)
DESCRIBE(ParticleVFXHandler, BASE(BaseVFXHandler) FIELDS(particles, deactivationDuration))

} // namespace Kvd::Gameplay::VFXs

namespace Kvd::Gameplay::GameplayScripts {

// Restarts the trail and the particles of a pooled projectile, so that it shows nothing of its last flight. Not used by
// the game.
struct ProjectileFXView final : Component {
    Handle<TrailRenderer> trailRenderer;
    List<Handle<ParticleSystem>> particleSystems;

    void OnEnable() override {
        if (trailRenderer) trailRenderer->Clear();
        for (const auto& system : particleSystems) {
            system->Simulate(0);
            system->Play();
        }
    }
};
DESCRIBED(ProjectileFXView)
DESCRIBE(ProjectileFXView, BASE(Component) FIELDS(trailRenderer, particleSystems))

} // namespace Kvd::Gameplay::GameplayScripts
