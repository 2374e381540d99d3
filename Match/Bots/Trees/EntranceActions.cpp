#include "Bots/Trees/BotTasks.h"
#include "Combat/Characters/BotTimers.h"
#include "Records/Bots.h"

// Tasks that time a bot's entry into the fight, and its growing stronger.
namespace Gameplay::AI::BehaviorTreeScripts {

// Waits until the bot has emerged, and then for the cooldown. A bot that is not emerging passes after one tick: in the
// first, its animator may not have begun.
struct BtAction_Emergence final : BotTask<ActionTask> {
    float cooldown = 0;
    float _timeLeft = 0;
    bool _hasBegun = false;

    void OnStart() override {
        _timeLeft = 0;
        _hasBegun = false;
    }
    void OnUpdate() override {
        const bool isFirst = !std::exchange(_hasBegun, true);
        if (mc().isEmerging()) {
            _timeLeft = cooldown;
        } else if (!isFirst && (_timeLeft -= mc().deltaTime()) <= 0) {
            agent().StopTasks();
            EndAction(true);
        }
    }
};
DESCRIBE(BtAction_Emergence, BASE(ActionTask) FIELDS(cooldown))

// Wanders until the player has provoked the bots, and a random time longer.
struct BtAction_PreWanderControl final : BotTask<ActionTask> {
    void OnStart() override {
        if (!mc().isPreWanderingState() || !mc().config().botPreWanderRef()) return EndAction(true);
        _timeLeft.reset();
        _isWandering = false;
        _completions = agent().onExecutorCompleted.Subscribe([this](ExecutorResult) { _isWandering = false; });
    }
    void OnUpdate() override {
        const Ref<BotWanderRef> record = mc().config().botPreWanderRef();
        if (mc().isPreWanderingState()) {
            if (!std::exchange(_isWandering, true)) mind().WanderOrFly(main(), record);
            return;
        }
        if (!_timeLeft) _timeLeft = mc().random().GetRange(0.0f, record->preWanderPostPeriod);
        if (_isWandering && (*_timeLeft -= mc().deltaTime()) > 0) return;
        agent().StopTasks();
        EndAction(true);
    }
    void OnStop(bool) override { _completions.Dispose(); }

    std::optional<float> _timeLeft;
    bool _isWandering = false;
    Disposable _completions;
};
DESCRIBE(BtAction_PreWanderControl, BASE(ActionTask))

struct BtAction_PlayEnrage final : BtAction_BotActionTask {
    float duration = 0;
    float _time = 0;

    void StartTask() override {
        agent().StopTasks();
        auto* animation = mc().Find(&EnragedAnimationComponent::enragedAnimation);
        if (!animation) return EndAction(false);
        animation->PlayEnraged();
        _time = 0;
    }
    void OnUpdate() override {
        if ((_time += mc().deltaTime()) > duration) EndAction(true);
    }
};
DESCRIBE(BtAction_PlayEnrage, BASE(BtAction_BotActionTask) FIELDS(duration))

// Shows a special action from the end of the attack's wind-up to the end of the attack; modifiers react to it.
struct BtAction_SelfBuff final : BtAttackTask {
    String specialActionRefId;

    void StartTask() override {
        agent().StopTasks();
        With(attackId).SetAnchorMode(true);
        const BotAttacks& attacks = mc().attacks();
        AddBotAttackTimer(mc().contexts.game, mc().botEntity, attacks.delayBeforeAttack());
        AddBotShootDelayTimer(
            mc().contexts.game, mc().botEntity, attacks.delayBeforeAttack() + attacks.delayAfterAttack());
        if (auto* lady = mc().Find(&LadyAnimationComponent::ladyAnimation)) lady->PlaySelfBuff();
    }
    void OnUpdate() override {
        if (agent().isDead()) return EndAction(false);
        if (mc().Has<BotAttackTimer>()) return;
        if (!mc().Has<BotSpecialActionComponent>())
            mc().botEntity.Add<BotSpecialActionComponent>(GetEntityRef<BotSpecialActionRef>(specialActionRefId));
        else if (!mc().Has<BotShootDelayTimer>())
            EndAction(true);
    }
    void OnStop(bool interrupted) override {
        BtAttackTask::OnStop(interrupted);
        if (!HasBot()) return;
        if (auto* lady = mc().Find(&LadyAnimationComponent::ladyAnimation)) lady->StopSelfBuff();
        RemoveIfPresent<BotSpecialActionComponent>(mc().botEntity);
    }
};
DESCRIBE(BtAction_SelfBuff, BASE(BtAttackTask) FIELDS(specialActionRefId))

} // namespace Gameplay::AI::BehaviorTreeScripts
