#include "Core/Characters.h"
#include "Core/Components/Characters.h"
#include "Core/Components/Singleton.h"
#include "Core/RunData/RunDataManager.h"
#include "Modifiers/Triggers/TriggerSystem.h"

// Triggers that go by the time, or by where characters are as it passes.
namespace Gameplay::ECS::Systems {

namespace {

struct OneTimeTriggerSystem final : TriggerSystem<OneTimeTriggerComponent> {
    using TriggerSystem::TriggerSystem;

    bool CheckCondition(ModifiersEntity modifier, GameEntity) override {
        float& timeLeft = modifier.Get<OneTimeTriggerComponent>().timeLeft;
        const bool holds = timeLeft > 0;
        if (holds) timeLeft -= DeltaTime();
        return holds;
    }
};
const MatchSystem<OneTimeTriggerSystem> oneTimeTriggerSystem;

// Modifiers are made anew for each room.
struct OncePerRoomTriggerSystem final : TriggerSystem<OncePerRoomTriggerComponent> {
    using TriggerSystem::TriggerSystem;

    bool CheckCondition(ModifiersEntity modifier, GameEntity) override {
        auto& trigger = modifier.Get<OncePerRoomTriggerComponent>();
        return CheckTimeCondition(trigger, DeltaTime(), [&] {
            if (std::exchange(trigger.wasTriggered, true)) return false;
            return trigger.usageCount < 1 ||
                   _contexts.singleton.uniqueEntity().Get<RunDataComponent>().runData->HandleModifierUsage(
                       modifier.Get<ModifierComponent>().modifierRef, trigger.usageCount);
        });
    }
};
const MatchSystem<OncePerRoomTriggerSystem> oncePerRoomTriggerSystem;

struct TimeTriggerSystem final : TriggerSystem<TimeTriggerComponent> {
    using TriggerSystem::TriggerSystem;

    bool CheckCondition(ModifiersEntity modifier, GameEntity) override {
        auto& trigger = modifier.Get<TimeTriggerComponent>();
        const bool isDue = trigger.time > trigger.period;
        if (isDue) trigger.time -= trigger.period;
        trigger.time += DeltaTime();
        return isDue ? HandleTriggerStart(trigger) : trigger.started && HandleStartedTrigger(trigger, DeltaTime());
    }
};
const MatchSystem<TimeTriggerSystem> timeTriggerSystem;

bool HasMoved(std::optional<Vector3> from, Vector3 to, float sqrDistance) {
    return !from || Dot(to - *from, to - *from) > sqrDistance;
}

// Each time that the master has come so far, and at the start.
struct MovementTriggerSystem final : TriggerSystem<MovementTriggerComponent> {
    using TriggerSystem::TriggerSystem;

    bool CheckCondition(ModifiersEntity modifier, GameEntity master) override {
        auto& [sqrDistance, lastPosition] = modifier.Get<MovementTriggerComponent>();
        const Vector3 position = GetPosition(master);
        if (!HasMoved(lastPosition, position, sqrDistance)) return false;
        lastPosition = position;
        return true;
    }
};
const MatchSystem<MovementTriggerSystem> movementTriggerSystem;

// While the master rests, and for a moment after it has begun to move.
struct IdleTriggerSystem final : TriggerSystem<IdleTriggerComponent> {
    using TriggerSystem::TriggerSystem;

    bool CheckCondition(ModifiersEntity modifier, GameEntity master) override {
        auto& idle = modifier.Get<IdleTriggerComponent>();
        const Vector3 position = GetPosition(master);
        if (!idle.lastPosition) {
            idle.lastPosition = position;
            return false;
        }
        const bool hasMoved = HasMoved(idle.lastPosition, position, idle.sqrDistance);
        if (hasMoved) idle.lastPosition = position;

        if (idle.isInIdle) {
            idle.wasMovedInIdle |= hasMoved;
            if (idle.wasMovedInIdle) ChangeAfter(idle, idle.idleDisableDuration);
        } else if (hasMoved) {
            idle.time = 0;
        } else {
            ChangeAfter(idle, idle.idleDetectionDuration);
        }
        return idle.isInIdle;
    }

private:
    void ChangeAfter(IdleTriggerComponent& idle, float duration) {
        idle.time += DeltaTime();
        if (idle.time <= duration) return;
        idle.isInIdle = !idle.isInIdle;
        idle.wasMovedInIdle = false;
        idle.time = 0;
    }
};
const MatchSystem<IdleTriggerSystem> idleTriggerSystem;

// For one pass; then it rests for the cooldown.
struct EnemiesInRadiusTriggerSystem final : TriggerSystem<EnemiesInRadiusTriggerComponent> {
    using TriggerSystem::TriggerSystem;

    bool CheckCondition(ModifiersEntity modifier, GameEntity master) override {
        auto& trigger = modifier.Get<EnemiesInRadiusTriggerComponent>();
        if (trigger.started && HandleStartedTrigger(trigger, DeltaTime())) return false;
        if (!master.Has<TransformComponent>()) return false;
        const bool isNear = _enemies.Any(
            [&](GameEntity enemy) { return enemy != master && GetSqrDistance(enemy, master) <= trigger.sqrRadius; });
        return isNear && HandleTriggerStart(trigger);
    }

private:
    const GameGroup _enemies =
        _contexts.game.GetGroup<AllOf<CharacterComponent, EnemyComponent, TransformComponent>, NoneOf<DeadComponent>>();
};
const MatchSystem<EnemiesInRadiusTriggerSystem> enemiesInRadiusTriggerSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
