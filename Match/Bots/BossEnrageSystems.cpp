#include "Core/Characters.h"
#include "Core/Components/Bots.h"
#include "Core/Components/Characters.h"
#include "Core/Components/DamageBuffs.h"
#include "Core/Components/DamageEvents.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Modifiers.h"
#include "Core/Components/Player.h"
#include "Core/Components/Room.h"
#include "Core/Components/RoomEvents.h"
#include "Core/Components/Singleton.h"
#include "Core/Events/CreateEvent.h"
#include "Core/Events/DamageEvents.h"
#include "Core/MatchSystem.h"
#include "Core/PlayTime.h"
#include "Core/ServiceLocator.h"
#include "Core/Sfx/PlaySfx.h"
#include "Core/Vfx/VfxEntityFactory.h"
#include "Records/Damage.h"

// What becomes of a player who takes too long to kill a boss.
namespace Gameplay::ECS::Systems {

namespace {

// A boss starts the countdown in which the player has to kill it.
class SetupBossEnrageSchedulerSystem final : public ReactiveSystem<GameContext> {
public:
    explicit SetupBossEnrageSchedulerSystem(Contexts& contexts)
        : ReactiveSystem({contexts.game.GetGroup<AllOf<BossCharacterComponent>>().Added()}),
          _singleton(contexts.singleton) {}

private:
    void React(const std::vector<GameEntity>&) override {
        const SingletonEntity match = _singleton.uniqueEntity();
        if (match.Has<BossEnrageSchedulerComponent>()) return;
        const GameplayCommonRef& common = *_singleton.services().gameplayCommonRef;
        match.Add<BossEnrageSchedulerComponent>(
            BossEnrageSchedulerComponent{.showBossEnrageTimerSec = common.showBossEnrageTimerSec,
                .bossEnrageTimerSec = common.bossEnrageTimerSec,
                .bossEnrageDamageTimerSec = common.bossEnrageDamageTimerSec});
    }

    SingletonContext& _singleton;
};
const MatchSystem<SetupBossEnrageSchedulerSystem> setupBossEnrageSchedulerSystem;

// A boss that lives too long becomes enraged: a countdown is shown, and some time after its end the player dies for
// good.
class UpdateBossEnrageSchedulerSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        const SingletonEntity match = _contexts.singleton.uniqueEntity();
        if (!match.Has<BossEnrageSchedulerComponent>() || !IsBeingPlayed(_contexts)) return;
        auto& schedule = match.Get<BossEnrageSchedulerComponent>();
        if (match.Has<ScenarioCompletedComponent>() || (_bosses.IsEmpty() && _bossesToCome.IsEmpty())) {
            if (schedule.isTimerShown) CreateEvent<EnrageTimerStoppedEventComponent>(_contexts.events);
            match.Remove<BossEnrageSchedulerComponent>();
            return;
        }

        if (!schedule.isTimerShown) {
            schedule.isTimerShown = IsOver(schedule.showBossEnrageTimerSec);
            if (schedule.isTimerShown) CreateEvent<EnrageTimerStartedEventComponent>(_contexts.events);
        } else if (!schedule.isTimerStopped) {
            schedule.isTimerStopped = IsOver(schedule.bossEnrageTimerSec);
            if (!schedule.isTimerStopped) return;
            CreateEvent<EnrageTimerStoppedEventComponent>(_contexts.events);
            CreateEvent<EnrageDetonationStartedEventComponent>(_contexts.events);
        } else if (IsOver(schedule.bossEnrageDamageTimerSec)) {
            // Whatever protects the player, such as a revive or a tray that takes one hit, only delays his end.
            constexpr float untilNextHit = 1; // seconds
            schedule.bossEnrageDamageTimerSec = untilNextHit;
            if (HitPlayer()) match.Remove<BossEnrageSchedulerComponent>();
        }
    }

private:
    bool IsOver(float& timeLeft) {
        timeLeft -= _contexts.game.Get<TimeComponent>().deltaTime;
        return timeLeft <= 0;
    }

    // Returns whether it kills him.
    bool HitPlayer() {
        if (_players.Count() != 1 || _bosses.IsEmpty()) return false;
        const GameEntity player = _players.Single(), boss = *_bosses.begin();
        if (!player.Has<HealthComponent>()) return false;
        const Ref<BaseDamageRef> damage = _contexts.singleton.services().gameplayCommonRef->fullHealthDamageRef;
        CreateDamageEventEntity(_contexts, boss.Get<EntityIdComponent>().id, player.Get<EntityIdComponent>().id,
            damage->tags, nullptr, damage,
            HitDescriptor{.hitDirection = Normalize(GetPosition(player) - GetPosition(boss)),
                .hitPosition = GetPosition(player),
                .invokerPosition = GetPosition(boss),
                .type = HitEffectType::Body},
            GetAnalyticDamageEventInfo(boss))
            .Set<HardEnrageDamageEventComponent>(true);
        if (IsInvulnerable(player)) return false;
        player.Set<ReviveProhibitedComponent>(true);
        return true;
    }

    bool IsInvulnerable(GameEntity player) const {
        return _protections.Any([&](ModifiersEntity buff) {
            return buff.Get<BuffComponent>().sourceEntityCharacterId == player.Get<EntityIdComponent>().id;
        });
    }

    const ModifiersGroup _protections =
        _contexts.modifiers.GetGroup<AllOf<InvulnerabilityBuffComponent, BuffComponent>>();
    const GameGroup _players = _contexts.game.GetGroup<AllOf<ActiveCharacterComponent>>();
    const GameGroup _bosses = _contexts.game.GetGroup<AllOf<BossCharacterComponent>, NoneOf<DeadComponent>>();
    const GameGroup _bossesToCome = _contexts.game.GetGroup<AllOf<BossCharacterComponent, SpawnSequenceComponent>>();
};
const MatchSystem<UpdateBossEnrageSchedulerSystem> updateBossEnrageSchedulerSystem;

// The player hears, sees and feels it when a boss's time is up.
class StartEnragedFXSystem final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (int32_t i = 0; i < _detonations.Count(); i++) {
            const GameEntity player = GetActiveCharacter(_contexts.game);
            if (!player.Has<HealthComponent>() || player.Has<DeadComponent>()) return;
            const GameplayCommonRef& common = *_contexts.singleton.services().gameplayCommonRef;
            CreatePlaySfx(_contexts.sfx, common.bossHardEnrageSFX.id, GetPosition(player));
            if (player.Has<TransformComponent>())
                VfxEntityFactory(_contexts.vfx)
                    .Play(common.bossHardEnrageFX, {}, player.Get<TransformComponent>().transform);
            CreateEvent<CameraShakeEventComponent>(_contexts.events, common.bossHardEnrageShakeFX, GetPosition(player));
        }
    }

private:
    const EventsGroup _detonations =
        _contexts.events.GetGroup<AllOf<EnrageDetonationStartedEventComponent>, NoneOf<InactiveComponent>>();
};
const MatchSystem<StartEnragedFXSystem> startEnragedFXSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
