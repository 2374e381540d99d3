// The test scenes that play an effect at each key press.
#include "Bots/Views/BotCharacterFX.h"
#include "Graphics/WeaponRenderFeatureCameraData.h"
#include "Input/Input.h"
#include "Particles/ParticleSystem.h"
#include "Presentation/Deaths/FigureEffects.h"
#include "Presentation/Elements/ILightningHandlerView.h"
#include "Scene/Application.h"
#include "Scene/Instantiate.h"
#include "TestScenes/TestScene.h"
#include "Types/Describe.h"

namespace Roomfall {

// Dissolves the children of `_mobs`, and restores them at the next key.
struct DeathDissolveTest final : TestScene {
    Handle<SceneObject> _mobs;
    float _dissolveDelay = 1, _dissolveDuration = 2; // seconds

private:
    using Effect = ::Gameplay::VFXs::DeathDissolveEffect;

    void Begin() override {
        for (Component* sounds : _mobs->GetComponentsInChildren<BotCharacterFX>()) sounds->enabled(false);
        for (const auto& mob : _mobs->Children()) {
            Effect* effect = mob->GetComponent<Effect>();
            _effects.emplace_back(effect ? effect : &mob->AddComponent<Effect>())
                ->Init(_dissolveDelay, _dissolveDuration);
        }
    }
    void OnAnyKey() override {
        for (const Handle<Effect>& effect : _effects)
            _dissolved ? effect->Init(_dissolveDelay, _dissolveDuration) : effect->Play();
        _dissolved = !_dissolved;
    }

    std::vector<Handle<Effect>> _effects;
    bool _dissolved = false;
};
DESCRIBE(DeathDissolveTest, BASE(TestScene) FIELDS(_mobs, _dissolveDelay, _dissolveDuration))

// Shows chain lightning between two objects.
struct LightningTest final : TestScene {
    Handle<SceneObject> source, target;

private:
    void Begin() override { Play(); }
    void OnAnyKey() override { Play(); }
    void Play() {
        if (!_lightning) _lightning = &Instantiate(Application::Get().GetTemplates().Get("Effects/Lightning"));
        _lightning->GetComponent<::Gameplay::VFXs::Lightning::ILightningHandlerView>()->Show(
            source->transform.position(), target->transform.position());
    }

    Handle<SceneObject> _lightning;
};
DESCRIBE(LightningTest, BASE(TestScene) FIELDS(source, target))

// Plays a particle system, or lets each TestEmitFx from here down emit its own count.
struct TestEmitFx final : TestScene {
    Handle<ParticleSystem> ps;
    bool emit = false;
    int32_t emitCount = 0;

private:
    void OnAnyKey() override {
        if (!emit) return ps->Play();
        for (const TestEmitFx* each : Object().GetComponentsInChildren<TestEmitFx>()) each->ps->Emit(each->emitCount);
    }
};
DESCRIBED(TestEmitFx)
DESCRIBE(TestEmitFx, BASE(TestScene) FIELDS(ps, emit, emitCount))

// Plays a particle system and puts it away as a pool does, to show whether particles are cut off.
struct TestStopFx final : TestScene {
    void Play() {
        ps->Object().activeSelf(true);
        ps->Play();
    }
    void Stop() { Deactivate().Detach(); }
    void PlayAndStop() {
        Play();
        Stop();
    }
    bool HaveParticles() const {
        return std::ranges::any_of(ps->Object().GetComponentsInChildren<ParticleSystem>(),
            [](const ParticleSystem* system) { return !system->Particles().empty(); });
    }

    Handle<ParticleSystem> ps; // on another object than this component
    bool autoStop = true;
    float deactivatingDuration = 1; // seconds

private:
    void OnAnyKey() override {
        if (!HaveParticles()) PlayAndStop();
    }
    Async<> Deactivate() {
        co_await Application::Get().EndOfFrame();
        if (autoStop) ps->Stop();
        co_await Application::Get().Delay(deactivatingDuration);
        ps->Object().activeSelf(false);
    }
};
DESCRIBE(TestStopFx, BASE(TestScene) FIELDS(ps, autoStop, deactivatingDuration))

// Draws the first-person weapon with one effect material after the other. Space takes the next.
struct PlayerVFXTest final : TestScene {
    Handle<Kvd::Qel::Graphics::WeaponRenderFeatureCameraData> environmentCamera;
    List<Handle<Material>> materials;

private:
    void Begin() override { environmentCamera->effectMaterial(materials[_materialId]); }
    void OnAnyKey() override {
        if (Input::Get().WentDown(Key::Space)) _materialId = (_materialId + 1) % materials.Count();
        Begin();
    }

    int32_t _materialId = 0;
};
DESCRIBE(PlayerVFXTest, BASE(TestScene) FIELDS(environmentCamera, materials))

} // namespace Roomfall
