#include "Bots/Strategies/WanderControls.h"
#include "Bots/Trees/BotTasks.h"
#include "Core/Components/Player.h"
#include "Core/Components/Weapons.h"
#include "Records/Bots.h"

// Tasks that never end. They run beside the other branches of a tree, and publish in a variable which of those is due.
namespace Gameplay::AI::BehaviorTreeScripts {

// Melee and ConeAttack are two names of the close-range phase.
enum class WanderControlState : int32_t { Wander, Chase, Melee, ConeAttack = Melee };
using FireSpitterControlState = WanderControlState;
DESCRIBE(WanderControlState, VALUES(Wander, Chase, Melee, ConeAttack))

struct BtCondition_CheckControlState final : ConditionTask {
    WanderControlState state{}, expected{};

    bool OnCheck() override { return state == expected; }
};
DESCRIBE(BtCondition_CheckControlState, BASE(ConditionTask) FIELDS(state, expected))

// Alternates wandering and chasing by the bot's wander record, and changes to close range when the target is near.
class BtWanderControlTask : public BotTask<ActionTask> {
protected:
    struct CloseRange {
        float startDistance = 0, maxRange = 0, maxDuration = 0;
    };

    virtual CloseRange GetCloseRange() const = 0;
    virtual void Publish(WanderControlState state) = 0;
    virtual bool PausesWanderWhileFiring() const = 0;

private:
    void OnStart() final {
        if (!mc().config().botWanderRef()) throw InvalidDataException("The bot has no wanderRef.");
        _schedule.emplace(mc()).Reset(mc().config().botWanderRef());
        _state.reset();
        _ends = agent().onWanderControlStateEnd.Subscribe([this] {
            Enter(_state == WanderControlState::Chase ? WanderControlState::Wander : WanderControlState::Chase);
        });
        OnUpdate();
    }
    void OnStop(bool) final { _ends.Dispose(); }

    void OnUpdate() final {
        if (!_state) {
            if (!mc().isEmerging())
                Enter(mc().config().botWanderRef()->wanderInitial ? WanderControlState::Wander
                                                                  : WanderControlState::Chase);
            return;
        }
        auto& wandering = mc().botEntity.Get<WanderingStateComponent>();
        if (_state == WanderControlState::Melee) return UpdateCloseRange(wandering);
        if (mc().Has<AimingComponent>() && !wandering.attackStarted) return;
        const bool isWandering = _state == WanderControlState::Wander;
        if (!(isWandering && PausesWanderWhileFiring() && mc().isFiring()) && _schedule->Update(false))
            Enter(isWandering ? WanderControlState::Chase : WanderControlState::Wander);
        if (!wandering.attackStarted && mc().hasBotTarget() &&
            mc().DistanceToMoveSensor() <= GetCloseRange().startDistance)
            Enter(WanderControlState::Melee);
    }

    void UpdateCloseRange(WanderingStateComponent& wandering) {
        if (!mc().hasBotTarget()) return Enter(WanderControlState::Wander);
        wandering.chaseAfterDamaged = false;
        if (mc().Has<BotShootDelayTimer>()) return;
        wandering.attackStarted = false;
        const CloseRange range = GetCloseRange();
        // When its time is over and the target is still near, it begins anew: a chase would break off the attack.
        const float distance = mc().DistanceToMoveSensor();
        if (distance >= range.maxRange || (_closeTime += mc().deltaTime()) >= range.maxDuration)
            Enter(distance <= range.startDistance ? WanderControlState::Melee : WanderControlState::Chase);
    }

    void Enter(WanderControlState state) {
        _state = state;
        _closeTime = 0;
        _schedule->StartPeriod(state == WanderControlState::Wander);
        Publish(state);
    }

    std::optional<WanderSchedule> _schedule;
    std::optional<WanderControlState> _state; // none while the bot emerges
    float _closeTime = 0;
    Disposable _ends;
};

struct BtAction_StartWanderControl final : BtWanderControlTask {
    float meleeStartDistance = 0, maxMeleeRange = 0, maxMeleeDuration = 0;
    WanderControlState wanderControlState{};

    CloseRange GetCloseRange() const override { return {meleeStartDistance, maxMeleeRange, maxMeleeDuration}; }
    void Publish(WanderControlState state) override { wanderControlState = state; }
    bool PausesWanderWhileFiring() const override { return true; }
};
DESCRIBE(BtAction_StartWanderControl,
    BASE(ActionTask) FIELDS(meleeStartDistance, maxMeleeRange, maxMeleeDuration, wanderControlState))

struct BtAction_StartFireSpitterControl final : BtWanderControlTask {
    float coneAttackStartDistance = 0;
    String coneAttackId;
    FireSpitterControlState controlState{};

    CloseRange GetCloseRange() const override {
        const Ref<BotAttackRef> cone = GetEntityRef<BotAttackRef>(coneAttackId);
        const auto value = [&](AttackParams key) { return mc().attacks().GetValue(*cone, key); };
        return {coneAttackStartDistance, value(AttackParams::meleeAttackRangeMax),
            value(AttackParams::delayBeforeAttack) + value(AttackParams::delayAfterAttack) +
                value(AttackParams::attackCooldown)};
    }
    void Publish(WanderControlState state) override { controlState = state; }
    bool PausesWanderWhileFiring() const override { return false; }
};
DESCRIBE(BtAction_StartFireSpitterControl, BASE(ActionTask) FIELDS(coneAttackStartDistance, coneAttackId, controlState))

// Ends the phase that a wander control has chosen.
struct BtAction_EndWanderState final : BotTask<ActionTask> {
    void OnStart() override {
        agent().onWanderControlStateEnd.OnNext();
        EndAction(true);
    }
};
DESCRIBE(BtAction_EndWanderState, BASE(ActionTask))

// Shoots from near; after so long without a shot, from afar until an executor finishes.
struct BtAction_StartTowerShieldControl final : BotTask<ActionTask> {
    float switchDurationFromNear = 0;
    bool isShootingNear = false;

    void OnStart() override {
        GoNear();
        _completions = agent().onExecutorCompleted.Subscribe([this](ExecutorResult) {
            if (!isShootingNear) GoNear();
        });
    }
    void OnUpdate() override {
        if (!isShootingNear || mc().isEmerging()) return;
        _switchTimer = mc().Has<BotShootDelayTimer>() ? switchDurationFromNear : _switchTimer - mc().deltaTime();
        isShootingNear = _switchTimer > 0 || mc().Has<BotShootDelayTimer>();
    }
    void OnStop(bool) override { _completions.Dispose(); }

    void GoNear() {
        isShootingNear = true;
        _switchTimer = switchDurationFromNear;
    }

    float _switchTimer = 0;
    Disposable _completions;
};
DESCRIBE(BtAction_StartTowerShieldControl, BASE(ActionTask) FIELDS(switchDurationFromNear, isShootingNear))

} // namespace Gameplay::AI::BehaviorTreeScripts
