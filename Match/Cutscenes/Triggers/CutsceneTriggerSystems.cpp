#include "Animation/Animator.h"
#include "Combat/Characters/CharacterBody.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/Bots.h"
#include "Core/Components/CharacterViews.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Room.h"
#include "Core/Components/RoomEvents.h"
#include "Core/Components/Singleton.h"
#include "Core/Configurations/PveBotConfiguration.h"
#include "Core/Events/ActionEvents.h"
#include "Core/MatchSystem.h"
#include "Core/PlayTime.h"
#include "Core/RunData/GameplayOptions.h"
#include "Core/RunData/RunDataManager.h"
#include "Core/Views/IThirdPersonView.h"
#include "Cutscenes/Triggers/CutsceneTriggers.h"
#include "Physics/Casts.h"
#include "Physics/Collider.h"
#include "Records/Bots.h"
#include "Records/Campaign.h"
#include "Utils/Scene/LayerConsts.h"

namespace Kvd::Features::Gameplay::Cutscenes::Systems {

namespace {

struct CutscenePhysicalTriggerSystem final
    : CutsceneTriggerSystemBase<CutscenePhysicalTrigger, CutscenePhysicalTriggerComponent> {
    using CutsceneTriggerSystemBase::CutsceneTriggerSystemBase;

    void Execute() override {
        for (const GameEntity cutscene : _cutscenes)
            if (cutscene.Get<CutscenePhysicalTriggerComponent>().cutscenePhysicalTrigger->triggered) Fire(cutscene);
    }
};
const MatchSystem<CutscenePhysicalTriggerSystem> cutscenePhysicalTriggerSystem;

struct CutsceneRegionTriggerSystem final
    : CutsceneTriggerSystemBase<CutsceneRegionTrigger, CutsceneRegionTriggerComponent> {
    using CutsceneTriggerSystemBase::CutsceneTriggerSystemBase;

    void Execute() override {
        if (_cutscenes.IsEmpty() || !_contexts.singleton.uniqueEntity().Has<ScenarioCompletedComponent>()) return;
        for (const GameEntity cutscene : _cutscenes) {
            TriggerOnce(cutscene, *cutscene.Get<CutsceneRegionTriggerComponent>().cutsceneRegionTrigger);
            cutscene.Remove<CutsceneRegionTriggerComponent>();
        }
    }

private:
    void Attach(GameEntity cutscene, CutsceneRegionTrigger& trigger) override {
        const GameplayOptions& options = _contexts.singleton.options();
        if (trigger.gameplayType != options.gameplayType || trigger.regionRefOrderN != options.regionRef->orderN)
            return;
        const int32_t roomIndex = _contexts.singleton.runData().roomIndex;
        if (trigger.triggerWhen == CutsceneRegionTrigger::TriggerWhen::RegionStart) {
            if (roomIndex == 0) TriggerOnce(cutscene, trigger);
        } else if (roomIndex == options.regionRef->rooms.Count() - 1) {
            cutscene.Replace<CutsceneRegionTriggerComponent>(&trigger);
        }
    }

    void TriggerOnce(GameEntity cutscene, const CutsceneRegionTrigger& trigger) const {
        if (CheckAndMarkCutscene(_contexts.singleton, trigger.triggerKey()))
            cutscene.Set<CutsceneTriggeredComponent>(true);
    }
};
const MatchSystem<CutsceneRegionTriggerSystem> cutsceneRegionTriggerSystem;

struct CutsceneBotSpawnTriggerSystem final
    : CutsceneTriggerSystemBase<CutsceneBotSpawnTrigger, CutsceneBotSpawnTriggerComponent> {
    using CutsceneTriggerSystemBase::CutsceneTriggerSystemBase;

    void Execute() override {
        if (IsHeroDown(_contexts.game)) return; // he gets to know the bot another time
        for (const EventsEntity spawn : _spawns) {
            const GameEntity bot =
                _contexts.game.Find<EntityIdComponent>(spawn.Get<BotSpawnedEventComponent>().entityCharacterId);
            if (!bot) continue;
            for (const GameEntity cutscene : _cutscenes)
                if (MayIntroduce(cutscene, bot)) Introduce(cutscene, bot);
        }
    }

private:
    bool MayIntroduce(GameEntity cutscene, GameEntity bot) const {
        const auto& trigger = *cutscene.Get<CutsceneBotSpawnTriggerComponent>().cutsceneBotSpawnTrigger;
        const BotType botType = bot.Get<BotComponent>().config->botPrototypeRef->pveBotType;
        if (trigger.botType != botType || (trigger.onlyBosses && !bot.Has<BossCharacterComponent>())) return false;
        const String type = TypeOf<BotType>().NameOf(int64_t(botType));
        if (bot.Has<ResurrectedBotComponent>())
            LOG(Warn, "Cutscene will NOT trigger by a resurrected bot with bot type {0}", type);
        else if (!GetDirector(cutscene))
            LOG(Warn, "The cutscene of the trigger {0} has no director", trigger.Object());
        else if (cutscene.Has<CutsceneTriggeredComponent>())
            LOG(Warn, "Cutscene triggered by bot spawn with bot type {0} has already been triggered this frame", type);
        else if (IsCutscenePlaying(cutscene))
            LOG(Warn, "Cutscene triggered by bot spawn with bot type {0} is already playing", type);
        else
            return CheckAndMarkCutscene(_contexts.singleton, trigger.triggerKey());
        return false;
    }

    void Introduce(GameEntity cutscene, GameEntity bot) const {
        const Engine::Director& director = *GetDirector(cutscene);
        for (const auto& track : director.Tracks())
            if (track->name == SpawnedBotTrack) BindAnimator(director, *track, bot);
        bot.Set<BotMindDisabledComponent>(true);
        const EventsEntity wakeUp = ::Gameplay::CreateEnableBotMindEventEntity(_contexts.events,
            _contexts.game.Get<TimeComponent>().time + float(director.duration()), bot.Get<EntityIdComponent>().id);
        cutscene.Replace<CutsceneDelayedEventIdComponent>(wakeUp.Get<EntityIdComponent>().id);
        Fire(cutscene);
    }

    void BindAnimator(const Engine::Director& director, Track& track, GameEntity bot) const {
        AddBindingBreadcrumb(_contexts.singleton, director, track);
        std::vector<Animator*> animators;
        if (bot.Has<ThirdPersonViewComponent>())
            bot.Get<ThirdPersonViewComponent>().view->rootGameObject().FindComponents(animators);
        if (animators.empty())
            LOG(Warn, "Failed to bind the track {0} of {1}: the bot has no animator", track.name, director);
        else
            track.bound = animators.front();
    }

    const EventsGroup _spawns = _contexts.events.GetGroup<AllOf<BotSpawnedEventComponent>, NoneOf<InactiveComponent>>();
};
const MatchSystem<CutsceneBotSpawnTriggerSystem> cutsceneBotSpawnTriggerSystem;

struct CutsceneDeathTriggerSystem final
    : CutsceneTriggerSystemBase<CutsceneDeathTrigger, CutsceneDeathTriggerComponent> {
    using CutsceneTriggerSystemBase::CutsceneTriggerSystemBase;

    void Execute() override {
        if (_deadPlayers.IsEmpty()) return;
        for (const GameEntity cutscene : _cutscenes) {
            if (_endRequests.Count() == 1) DelayMatchEnd(cutscene, _endRequests.Single());
            TurnDoll(*_deadPlayers.Single().Get<TransformComponent>().transform);
            for (const GameEntity bot : _bots) bot.Set<BotMindDisabledComponent>(true); // or they walk into him
            Fire(cutscene);
        }
    }

private:
    void DelayMatchEnd(GameEntity cutscene, EventsEntity request) const {
        const float time = _contexts.game.Get<TimeComponent>().time +
                           cutscene.Get<CutsceneDeathTriggerComponent>().cutsceneDeathTrigger->deathCutsceneDelay;
        if (request.Has<DelayedInactiveComponent>() && time <= request.Get<DelayedInactiveComponent>().activationTime)
            return;
        request.Replace<DelayedInactiveComponent>(time);
        cutscene.Replace<CutsceneDelayedEventIdComponent>(request.Get<EntityIdComponent>().id);
    }

    // The hero falls forwards, to a free side.
    void TurnDoll(const SceneObject& hero) const {
        SceneObject* doll = hero.FindChild(PlayerDollTrack);
        if (!doll) return;
        constexpr float enough = 0.8f; // metres
        float best = 0;
        for (const float yaw : {0, 40, -40, 80, -80, 120, -120, 160, -160}) {
            const Quaternion turn = Quaternion::Euler({0, yaw, 0});
            const Vector3 direction = hero.transform.rotation() * turn * Vector3{0, 0, 1};
            const float clearance = GetClearance(hero.transform.position(), direction);
            if (clearance <= best) continue;
            doll->transform.localRotation(turn);
            best = clearance;
            if (best >= enough) return;
        }
    }

    // Returns how far from where his chest would come to lie the next guest or wall is.
    float GetClearance(Vector3 hero, Vector3 direction) const {
        constexpr float reach = 0.6f, thickness = 0.25f;
        const Vector3 chest = hero + direction * reach;
        float clearance = std::numeric_limits<float>::max();
        for (const GameEntity bot : _bots)
            for (const Collider* part : ::Gameplay::GetCharacterColliders(bot)) {
                const Vector3 apart = part->ClosestPoint(chest) - chest;
                clearance = std::min(clearance, std::hypot(apart.x, apart.z));
            }
        const Ray forwards{hero + Vector3{0, 0.5f, 0}, direction};
        const RaycastHit wall = Physics::SphereCast(forwards, thickness, reach, ::Common::LayerConsts::MoveMask);
        return wall.collider ? 0 : clearance;
    }

    const GameGroup _bots = _contexts.game.GetGroup<AllOf<BotComponent, TransformComponent>, NoneOf<DeadComponent>>();
    const GameGroup _deadPlayers =
        _contexts.game
            .GetGroup<AllOf<ActiveCharacterComponent, CharacterComponent, DeadComponent, TransformComponent>>();
    const EventsGroup _endRequests =
        _contexts.events.GetGroup<AllOf<RequestMatchEndEventComponent, InactiveComponent>>();
};
const MatchSystem<CutsceneDeathTriggerSystem> cutsceneDeathTriggerSystem;

} // namespace

} // namespace Kvd::Features::Gameplay::Cutscenes::Systems
