#include "Combat/Buffs/Modifiers.h"
#include "Core/Characters.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Player.h"
#include "Core/Components/Room.h"
#include "Core/Components/ShotEvents.h"
#include "Core/Components/Weapons.h"
#include "Core/Configurations/PveBotConfiguration.h"
#include "Core/Configurations/WeaponShotData.h"
#include "Core/Events/DropEvents.h"
#include "Core/GameplayGeometry.h"
#include "Core/MatchSystem.h"
#include "Core/RunData/RunDataManager.h"
#include "Core/ServiceLocator.h"
#include "Cutscenes/Triggers/CutsceneTriggers.h"
#include "Navigation/Navigation.h"
#include "Records/Bots.h"
#include "Records/Damage.h"
#include "Records/Drops.h"
#include "Records/Modifiers.h"
#include "Records/Scenarios.h"
#include "Records/Weapons.h"
#include "Render/Camera.h"

// The lesson on elemental damage: cutscenes that follow what the player does to one bot, and the weapon that he gets.
namespace Kvd::Features::Gameplay::Cutscenes::Systems {

namespace {

using LessonStep = ::Gameplay::GameplayTutorialElementalStep;

void ReportStep(Contexts& contexts, LessonStep step) {
    if (const auto& report = contexts.singleton.services().events.onGameplayTutorialElementalStepStarted) report(step);
}

bool IsItsScenario(Contexts& contexts, const CutsceneTutorialBotTrigger& trigger) {
    const RunDataManager& run = contexts.singleton.runData();
    return run.isTutorialScenario() &&
           (trigger.scenarioId.id.IsNullOrEmpty() || trigger.scenarioId == run.scenarioRef->id);
}

// Returns none while no such bot lives.
EntityId FindWatchedBot(GameContext& game, const CutsceneTutorialBotTrigger& trigger) {
    for (const GameEntity bot : game.GetGroup<AllOf<BotComponent>, NoneOf<DeadComponent>>()) {
        const BotType type = bot.Get<BotComponent>().config->botPrototypeRef->pveBotType;
        if ((trigger.botType == BotType::None || trigger.botType == type) &&
            (!trigger.withElementalShield || bot.Has<ElementalShieldComponent>()))
            return bot.Get<EntityIdComponent>().id;
    }
    return {};
}

struct CutsceneTutorialBotDeathTriggerSystem final
    : CutsceneTriggerSystemBase<CutsceneTutorialBotDeathTrigger, CutsceneTutorialBotDeathTriggerComponent> {
    using CutsceneTriggerSystemBase::CutsceneTriggerSystemBase;

    void Execute() override {
        for (const GameEntity cutscene : _cutscenes) {
            auto& watch = cutscene.Get<Watch>();
            if (cutscene.Has<CutsceneTriggeredComponent>() || watch.isDead ||
                !IsItsScenario(_contexts, *watch.cutsceneTutorialBotDeathTrigger))
                continue;
            if (!watch.botId.IsValid()) Search(watch);
            if (!watch.botId.IsValid()) continue;
            for (const EventsEntity kill : _kills)
                if (kill.Get<KillEventComponent>().targetId == watch.botId &&
                    OnKilled(cutscene, kill.Get<KillEventComponent>()))
                    break;
        }
    }

private:
    using Watch = CutsceneTutorialBotDeathTriggerComponent;

    void Attach(GameEntity cutscene, CutsceneTutorialBotDeathTrigger& trigger) override {
        cutscene.Replace<Watch>(&trigger);
        Search(cutscene.Get<Watch>());
    }

    void Search(Watch& watch) const {
        const CutsceneTutorialBotDeathTrigger& trigger = *watch.cutsceneTutorialBotDeathTrigger;
        watch.botId = FindWatchedBot(_contexts.game, trigger);
        if (!watch.botId.IsValid() || trigger.modifierRefId.id.IsNullOrEmpty()) return;
        const auto record = _contexts.singleton.services().reference->Get<ModifierRef>(trigger.modifierRefId);
        watch.modifierId = ::Gameplay::CreateModifierEntity(
            _contexts.modifiers, record, ::Gameplay::GetActiveCharacter(_contexts.game))
                               .Get<EntityIdComponent>()
                               .id;
        ReportStep(_contexts, LessonStep::EDGameplayTutorialStart);
    }

    // Returns whether the trigger has fired.
    bool OnKilled(GameEntity cutscene, const KillEventComponent& kill) const {
        Watch& watch = cutscene.Get<Watch>();
        watch.isDead = true;
        if (!kill.invokerId.IsValid()) return false;
        if (const ModifiersEntity modifier = _contexts.modifiers.Find<EntityIdComponent>(watch.modifierId))
            ::Gameplay::RemoveModifier(modifier);
        const auto weapon = kill.damageSourceRef.As<WeaponRef>();
        const bool isElemental = weapon && weapon->elementalDamageRef && !weapon->elementalDamageRef->tags.IsEmpty();
        if (isElemental != watch.cutsceneTutorialBotDeathTrigger->killedWithElementalWeapon) return false;
        cutscene.Replace<CutsceneTutorialBotDeathTriggeredComponent>(Handle(watch.cutsceneTutorialBotDeathTrigger));
        Fire(cutscene);
        ReportStep(_contexts, LessonStep::EDGameplayKill);
        return true;
    }

    const EventsGroup _kills = _contexts.events.GetGroup<AllOf<KillEventComponent>, NoneOf<InactiveComponent>>();
};
const MatchSystem<CutsceneTutorialBotDeathTriggerSystem> cutsceneTutorialBotDeathTriggerSystem;

// Reports the end of the lesson when the dialog of the kill's cutscene has closed.
struct CutsceneTutorialBotDeathTriggeredSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity cutscene : _cutscenes) {
            const auto& trigger =
                *cutscene.Get<CutsceneTutorialBotDeathTriggeredComponent>().cutsceneTutorialBotDeathTrigger;
            if (!IsItsScenario(_contexts, trigger)) continue;
            if (trigger.killedWithElementalWeapon) ReportStep(_contexts, LessonStep::EDGameplayTutorialFinish);
            cutscene.Remove<CutsceneTutorialBotDeathTriggeredComponent>();
        }
    }

private:
    const GameGroup _cutscenes =
        _contexts.game.GetGroup<AllOf<CutsceneTutorialBotDeathTriggeredComponent>, NoneOf<CutsceneDialogComponent>>();
};
const MatchSystem<CutsceneTutorialBotDeathTriggeredSystem> cutsceneTutorialBotDeathTriggeredSystem;

struct CutsceneTutorialBotShootCountTriggerSystem final
    : CutsceneTriggerSystemBase<CutsceneTutorialBotShootCountTrigger, CutsceneTutorialBotShootCountTriggerComponent> {
    using CutsceneTriggerSystemBase::CutsceneTriggerSystemBase;

    void Execute() override {
        for (const GameEntity cutscene : _cutscenes) {
            auto& watch = cutscene.Get<CutsceneTutorialBotShootCountTriggerComponent>();
            const auto& trigger = *watch.cutsceneTutorialBotShootCountTrigger;
            if (cutscene.Has<CutsceneTriggeredComponent>() || !IsItsScenario(_contexts, trigger)) continue;
            if (!watch.botId.IsValid()) watch.botId = FindWatchedBot(_contexts.game, trigger);
            if (watch.botId.IsValid()) watch.shootCount += CountShotsAt(watch.botId);
            if (watch.shootCount < trigger.shootCount && Now() < watch.startTime + float(trigger.maxWaitTimeSeconds))
                continue;
            Fire(cutscene);
            ReportStep(_contexts, LessonStep::EDGameplayWaitComplete);
        }
    }

private:
    float Now() const { return _contexts.game.Get<TimeComponent>().time; }

    void Attach(GameEntity cutscene, CutsceneTutorialBotShootCountTrigger& trigger) override {
        cutscene.Replace<CutsceneTutorialBotShootCountTriggerComponent>(
            &trigger, Now(), FindWatchedBot(_contexts.game, trigger));
    }

    int32_t CountShotsAt(EntityId botId) const {
        int32_t count = 0;
        for (const EventsEntity event : _shots) {
            const auto& [shot] = event.Get<WeaponShotDataComponent>();
            const GameEntity shooter = _contexts.game.Find<EntityIdComponent>(shot->invokerId);
            count += !shot->isSecondaryShot && shooter.Has<PlayerCameraRaycastHitComponent>() &&
                     shooter.Get<PlayerCameraRaycastHitComponent>().targetId == botId;
        }
        return count;
    }

    const EventsGroup _shots =
        _contexts.events
            .GetGroup<AllOf<WeaponShotEventComponent, WeaponShotDataComponent>, NoneOf<InactiveComponent>>();
};
const MatchSystem<CutsceneTutorialBotShootCountTriggerSystem> cutsceneTutorialBotShootCountTriggerSystem;

struct WeaponDropSignalReceiverSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Initialize() override {
        if (!Application::IsThere()) return;
        for (auto* receiver : Application::Get().FindComponents<WeaponDropSignalReceiver>())
            _contexts.game.CreateEntity().Add<WeaponDropSignalReceiverComponent>(receiver);
    }

    void Execute() override {
        for (const GameEntity entity : _receivers) {
            auto& [receiver, isTriggered] = entity.Get<WeaponDropSignalReceiverComponent>();
            if (isTriggered || !receiver->isSignalReceived) continue;
            isTriggered = true;
            DropWeapon(*receiver);
            ReportStep(_contexts, LessonStep::EDGameplayDrop);
        }
    }

private:
    Ref<DropItemRef> FindDropItem(const EntityRefId& weaponId) const {
        for (const auto item : _contexts.singleton.services().reference->GetAll<WeaponVariantDropItemRef>())
            if (item->weaponRef && item->weaponRef->id == weaponId) return item;
        throw InvalidDataException(Format("Missing WeaponVariantDropItemRef for weaponRef with id {0}", weaponId));
    }

    void DropWeapon(const WeaponDropSignalReceiver& receiver) const {
        constexpr float distance = 2;
        const Ref<DropItemRef> item = FindDropItem(receiver.weaponRefId);
        const GameEntity player = ::Gameplay::GetActiveCharacter(_contexts.game);
        const Vector3 forward = ::Gameplay::ForwardOf(player.Get<CameraComponent>().camera->Object().transform);
        const Vector3 from = ::Gameplay::GetPosition(player);
        const Vector3 ahead = from + Normalize(Vector3{forward.x, 0, forward.z}) * distance;

        const EventsEntity drop = ::Gameplay::CreateEvent<DropItemEventComponent>(
            _contexts.events, DropItemEventComponent{.autoPickUpEntityCharacterId = player.Get<EntityIdComponent>().id,
                                  .dropItem = item,
                                  .count = 1,
                                  .position = Navigation::Raycast(from, ahead, ~0).value_or(ahead),
                                  .velocity = ::Gameplay::GetRandomVelocity(_contexts.singleton, forward)});
        if (!receiver.showNavigationLine) return;
        drop.Set<ShowDropNavigationLineComponent>(true);
        drop.Set<GameplayTutorialElementalDropEventComponent>(_contexts.singleton.runData().isTutorialScenario());
    }

    const GameGroup _receivers = _contexts.game.GetGroup<AllOf<WeaponDropSignalReceiverComponent>>();
};
const MatchSystem<WeaponDropSignalReceiverSystem> weaponDropSignalReceiverSystem;

} // namespace

} // namespace Kvd::Features::Gameplay::Cutscenes::Systems
