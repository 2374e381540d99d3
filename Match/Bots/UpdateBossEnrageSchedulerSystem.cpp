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
class UpdateBossEnrageSchedulerSystem final : public System {
public:
    explicit UpdateBossEnrageSchedulerSystem(Contexts& contexts) : _contexts(contexts) {}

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
        } else if (IsOver(schedule.bossEnrageDamageTimerSec) && KillPlayer()) {
            match.Remove<BossEnrageSchedulerComponent>();
        }
    }

private:
    bool IsOver(float& timeLeft) {
        timeLeft -= _contexts.game.Get<TimeComponent>().deltaTime;
        return timeLeft <= 0;
    }

    // False when it has to wait.
    bool KillPlayer() {
        if (_players.Count() != 1 || _bosses.IsEmpty()) return false;
        const GameEntity player = _players.Single(), boss = *_bosses.begin();
        if (!player.Has<HealthComponent>() || IsInvulnerable(player)) return false;
        CreateDamageEventEntity(_contexts, boss.Get<EntityIdComponent>().id, player.Get<EntityIdComponent>().id, {},
            nullptr, _contexts.singleton.services().gameplayCommonRef->fullHealthDamageRef,
            HitDescriptor{.hitDirection = Normalize(GetPosition(player) - GetPosition(boss)),
                .hitPosition = GetPosition(player),
                .invokerPosition = GetPosition(boss),
                .type = HitEffectType::Body},
            GetAnalyticDamageEventInfo(boss))
            .Set<HardEnrageDamageEventComponent>(true);
        player.Set<ReviveProhibitedComponent>(true);
        return true;
    }

    // Who has just been revived, for a moment.
    bool IsInvulnerable(GameEntity player) const {
        return _protections.Any([&](ModifiersEntity buff) {
            return buff.Get<BuffComponent>().sourceEntityCharacterId == player.Get<EntityIdComponent>().id;
        });
    }

    Contexts& _contexts;
    const ModifiersGroup _protections =
        _contexts.modifiers.GetGroup<AllOf<InvulnerabilityBuffComponent, BuffComponent>>();
    const GameGroup _players = _contexts.game.GetGroup<AllOf<ActiveCharacterComponent>>();
    const GameGroup _bosses = _contexts.game.GetGroup<AllOf<BossCharacterComponent>, NoneOf<DeadComponent>>();
    const GameGroup _bossesToCome = _contexts.game.GetGroup<AllOf<BossCharacterComponent, SpawnSequenceComponent>>();
};
const MatchSystem<UpdateBossEnrageSchedulerSystem> updateBossEnrageSchedulerSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
