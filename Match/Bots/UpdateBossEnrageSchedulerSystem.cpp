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
#include "Core/Events/DamageEvents.h"
#include "Core/MatchSystem.h"
#include "Core/PlayTime.h"
#include "Core/ServiceLocator.h"
#include "Records/Damage.h"

namespace Gameplay::ECS::Systems {

namespace {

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

} // namespace

} // namespace Gameplay::ECS::Systems
