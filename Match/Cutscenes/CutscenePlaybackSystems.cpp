#include "Core/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Player.h"
#include "Core/Components/Room.h"
#include "Core/GameplayScopeEntry.h"
#include "Core/MatchState.h"
#include "Core/MatchSystem.h"
#include "Core/RunData/GameplayOptions.h"
#include "Core/Views/CutsceneBindingTargets.h"
#include "Cutscenes/Cutscene.h"
#include "Cutscenes/CutscenePrefs.h"
#include "Cutscenes/CutsceneProps.h"
#include "Graphics/WeaponRenderFeatureCameraData.h"
#include "Models/Figure.h"
#include "Records/Heroes.h"
#include "Render/Camera.h"
#include "Scene/Application.h"
#include "Scene/Instantiate.h"
#include "SpringBone/SpringBone.h"

// Starts cutscenes, and applies what their tracks ask of the time and of the hands.
namespace Kvd::Features::Gameplay::Cutscenes::Systems {

namespace {

const ::Gameplay::GameplayScopeEntry cutscenePrefsRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Bind<Presentation::ICutscenePrefs, Presentation::CutscenePrefs>();
});

struct CutsceneInitializationSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Initialize() override {
        if (!Application::IsThere()) return;
        for (auto* director : Application::Get().FindComponents<Engine::Director>()) {
            CreateCutsceneEntity(_contexts, *director);
            _directors.emplace_back(director);
        }
        if (!_directors.empty()) DressDoll();
        for (auto* sound : Application::Get().FindComponents<CutsceneSound>(true)) sound->sfx = &_contexts.sfx;
    }

    // Otherwise a director would still read the pause of the match, which is gone.
    void TearDown() override {
        for (const Handle<Engine::Director>& director : _directors)
            if (director) director->isHeld = [] { return true; };
    }

private:
    // Gives the doll the model of the hero who is playing, and the springs in his hair and clothes.
    void DressDoll() const {
        const GameEntity player = ::Gameplay::GetActiveCharacter(_contexts.game);
        SceneObject* doll = player ? player.Get<TransformComponent>().transform->FindChild(PlayerDollTrack) : nullptr;
        auto* figure = doll ? doll->GetComponent<Figure>() : nullptr;
        if (!figure) return;
        const String& path = _contexts.singleton.options().heroInfo.heroRef->visualRef->gameplayCharacterAsset;
        const SceneObject& hero = Application::Get().GetTemplates().Get(path);
        figure->model = hero.RequireComponent<Figure>().model;
        figure->BuildChildren();
        using Kvd::SpringBone::SpringBone;
        for (const SpringBone* original : hero.GetComponentsInChildren<SpringBone>(true)) {
            auto& spring = doll->AddComponent<SpringBone>();
            CopyValue(TypeOf<SpringBone>(), original, &spring);
            for (Handle<SceneObject>& root : spring.roots) root = figure->Find(root->name);
            spring.colliders = {};
        }
    }

    std::vector<Handle<Engine::Director>> _directors;
};
const MatchSystem<CutsceneInitializationSystem> cutsceneInitializationSystem;

// Plays the cutscenes that are triggered, and releases the events that stopped ones have held back.
struct CutsceneTriggerSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity cutscene : _cutscenes) {
            if (cutscene.Has<CutsceneTriggeredComponent>() && GetDirector(cutscene)) GetDirector(cutscene)->Play();
            cutscene.Set<CutsceneTriggeredComponent>(false);
            if (!IsCutscenePlaying(cutscene)) ResumeDelayedCutsceneEvents(_contexts.events, cutscene);
        }
    }

private:
    const GameGroup _cutscenes = _contexts.game.GetGroup<AllOf<CutsceneComponent>>();
};
const MatchSystem<CutsceneTriggerSystem> cutsceneTriggerSystem;

struct CutsceneTimeDilationSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity cutscene : _cutscenes) {
            if (const auto scale = cutscene.Get<CutsceneTimeDilationComponent>().timeDilationBindingTarget->timeScale)
                cutscene.Replace<TimeScalingComponent>(*scale);
            else if (cutscene.Has<TimeScalingComponent>())
                cutscene.Remove<TimeScalingComponent>();
        }
    }

private:
    const GameGroup _cutscenes = _contexts.game.GetGroup<AllOf<CutsceneTimeDilationComponent>>();
};
const MatchSystem<CutsceneTimeDilationSystem> cutsceneTimeDilationSystem;

struct CutsceneHideFpvSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity cutscene : _cutscenes)
            cutscene.Set<HideFpvRequestedComponent>(
                cutscene.Get<CutsceneHideFpvComponent>().hideFpvBindingTarget->requestFpvInvisibility);
    }

private:
    const GameGroup _cutscenes = _contexts.game.GetGroup<AllOf<CutsceneHideFpvComponent>>();
};
const MatchSystem<CutsceneHideFpvSystem> cutsceneHideFpvSystem;

// The hands and the weapon are drawn while no entity asks to hide them.
class FpvVisibilitySystem final : public ReactiveSystem<GameContext> {
public:
    explicit FpvVisibilitySystem(Contexts& contexts)
        : ReactiveSystem({contexts.game.GetGroup<AllOf<HideFpvRequestedComponent>>().AddedOrRemoved()}),
          _game(contexts.game) {}

private:
    bool Filter(GameEntity) override { return true; }

    void React(const std::vector<GameEntity>&) override {
        const GameEntity player = ::Gameplay::GetActiveCharacter(_game);
        if (!player || !player.Has<CameraComponent>()) return;
        const SceneObject& camera = player.Get<CameraComponent>().camera->Object();
        if (auto* weaponPass = camera.GetComponent<Qel::Graphics::WeaponRenderFeatureCameraData>())
            weaponPass->enabled(!::Gameplay::AreHandsHidden(_game));
    }

    GameContext& _game;
};
const MatchSystem<FpvVisibilitySystem> fpvVisibilitySystem;

} // namespace

} // namespace Kvd::Features::Gameplay::Cutscenes::Systems
