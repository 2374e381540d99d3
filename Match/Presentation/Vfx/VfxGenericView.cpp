#include "Presentation/Vfx/VfxGenericView.h"

#include "Core/Components/Entities.h"
#include "Core/Components/Vfx.h"
#include "Particles/ParticleSystem.h"
#include "Scene/Application.h"
#include "Types/Describe.h"
#include "Utils/Scene/LayerConsts.h"

namespace Kvd::Features::Gameplay::Vfx::Presentation {

DESCRIBE(VfxGenericView, BASE(Component) FIELDS(duration))

void VfxGenericView::Awake() {
    _rotation = Object().transform.localRotation();
    for (const auto& component : Object().Components())
        if (auto* condition = component->As<IVfxPlayCondition>()) _conditions.push_back(condition);
}

void VfxGenericView::Activate() {
    const VfxEntity effect = entity();
    Transform& transform = Object().transform;
    _countdown = duration;
    if (effect.Has<Components::AutoDeleteComponent>()) effect.Set<ToDeleteComponent>(true);

    SceneObject* parent = effect.Get<Components::ParentComponent>().parent.Get();
    Object().SetParent(parent, false);
    transform.localPosition(effect.Get<Components::PositionComponent>().position);
    transform.localScale({1, 1, 1});
    if (effect.Has<Components::DirectionComponent>())
        transform.rotation(Quaternion::LookRotation(effect.Get<Components::DirectionComponent>().direction));
    else
        transform.localRotation(_rotation);

    // An effect on the hands is drawn by the weapon pass, with their field of view.
    using Common::LayerConsts;
    const int32_t layer = parent && parent->layer() == LayerConsts::PlayerLayer ? parent->layer() : 0;
    if (Object().layer() != layer) Object().ForEach([&](SceneObject& part) { part.layer(layer); });
}

void VfxGenericView::PostActivate() {
    if (std::ranges::all_of(_conditions, &IVfxPlayCondition::CanPlay))
        Play();
    else
        StopImmediate();
}

Async<> VfxGenericView::DeactivateAsync() {
    while (_countdown > 0) {
        _countdown -= Application::Get().GetTime().delta;
        co_await Application::Get().NextFrame();
        if (!hasContexts()) co_return; // the room was unloaded, and the pool has the object
    }
    if (Object().IsActive()) Object().SetParent(nullptr); // or it lies in the pool, as its parent was given back
}

// Plays a particle system with those below it.
struct VfxPlayingParticleView final : VfxGenericView {
    bool isNeedToStopWhenDeactivated = false;
    Handle<ParticleSystem> particle; // without one, that of its object

    void Awake() override {
        VfxGenericView::Awake();
        if (!particle) particle = Object().GetComponent<ParticleSystem>();
    }
    void Play() override { particle->Play(); }
    void Stop() override { particle->Stop(); }
    void StopImmediate() override {
        particle->Stop();
        particle->Clear();
    }
    Async<> DeactivateAsync() override {
        if (isNeedToStopWhenDeactivated) Stop();
        return VfxGenericView::DeactivateAsync();
    }
};
DESCRIBED(VfxPlayingParticleView)
DESCRIBE(VfxPlayingParticleView, BASE(VfxGenericView) FIELDS(isNeedToStopWhenDeactivated, particle))

struct EmittedParticleData {
    Handle<ParticleSystem> particle;
    int32_t emitCount = 1;
};
DESCRIBED(EmittedParticleData)
DESCRIBE(EmittedParticleData, FIELDS(particle, emitCount))

// Emits a fixed number of particles from each of its systems.
struct VfxEmittingParticleView final : VfxGenericView {
    List<EmittedParticleData> emittedParticles;

    void Play() override {
        for (const auto& [particle, emitCount] : emittedParticles) particle->Emit(emitCount);
    }
    void Stop() override {
        for (const EmittedParticleData& data : emittedParticles) data.particle->Stop();
    }
    void StopImmediate() override { Stop(); }
};
DESCRIBED(VfxEmittingParticleView)
DESCRIBE(VfxEmittingParticleView, BASE(VfxGenericView) FIELDS(emittedParticles))

} // namespace Kvd::Features::Gameplay::Vfx::Presentation
