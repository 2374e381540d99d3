#include "Bots/Trees/BotTasks.h"
#include "Core/Components/Skills.h"
#include "Records/GameplayConfig.h"

namespace Gameplay::AI::BehaviorTreeScripts {

struct BtCondition_CheckDeath final : BotTask<ConditionTask> {
    bool OnCheck() override { return agent().isDead(); }
};
DESCRIBE(BtCondition_CheckDeath, BASE(ConditionTask))

// Not used by the game.
struct BtCondition_CheckStun final : BotTask<ConditionTask> {
    bool OnCheck() override { return agent().isStunned(); }
};
DESCRIBE(BtCondition_CheckStun, BASE(ConditionTask))

struct BtCondition_CheckElapsedTime final : BotTask<ConditionTask> {
    float lastTime = 0, interval = 0;

    bool OnCheck() override { return mc().time() >= lastTime + interval; }
};
DESCRIBE(BtCondition_CheckElapsedTime, BASE(ConditionTask) FIELDS(lastTime, interval))

// Keeps the time for a CheckElapsedTime.
struct StoreTime final : BotTask<ActionTask> {
    float value = 0;

    void OnStart() override {
        value = mc().time();
        EndAction(true);
    }
};
DESCRIBE(StoreTime, BASE(ActionTask) FIELDS(value))

// True while the bot has more than this share of its health.
struct BtCondition_CheckHealth final : BotTask<ConditionTask> {
    float healthThreshold = 0.5f;

    bool OnCheck() override { return mc().GetHealthPrc() > healthThreshold; }
};
DESCRIBE(BtCondition_CheckHealth, BASE(ConditionTask) FIELDS(healthThreshold))

// True once the bot has so little of its health that the game's configuration has it enraged.
struct BtCondition_IsEnragedHealthReached final : BotTask<ConditionTask> {
    bool OnCheck() override {
        return mc().GetHealthPrc() <= mc().contexts.singleton.services().gameplayCommonRef->bruteBossEnragedHealthPrc;
    }
};
DESCRIBE(BtCondition_IsEnragedHealthReached, BASE(ConditionTask))

struct BtCondition_IsTargetInRange final : BotTask<ConditionTask> {
    float minDistance = 0, maxDistance = 10;

    bool OnCheck() override {
        return mc().hasBotTarget() && minDistance < mc().DistanceToMoveSensor() &&
               mc().DistanceToMoveSensor() < maxDistance;
    }
};
DESCRIBE(BtCondition_IsTargetInRange, BASE(ConditionTask) FIELDS(minDistance, maxDistance))

struct BtCondition_IsTargetInvisible final : BotTask<ConditionTask> {
    bool OnCheck() override {
        const GameEntity target = mc().hasBotTarget() ? mc().targetEntity() : nullptr;
        return target.Has<InvisibleComponent>() && !target.Has<DeadComponent>();
    }
};
DESCRIBE(BtCondition_IsTargetInvisible, BASE(ConditionTask))

} // namespace Gameplay::AI::BehaviorTreeScripts
