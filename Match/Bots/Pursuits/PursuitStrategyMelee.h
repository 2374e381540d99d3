#pragma once
#include "Bots/Pursuits/CloseCombatPursuit.h"

namespace Gameplay::AI {

// Chases the target and strikes it at close range, after a preparation if the attack has one.
class PursuitStrategyMelee : public CloseCombatPursuit {
public:
    using CloseCombatPursuit::CloseCombatPursuit;

    // Ends the pursuit after one strike or so many seconds. With dontInterruptAttackReady the bot strikes even when the
    // target has left its range or sight.
    void LimitToOneStrike(float maxPursuitDuration, bool dontInterruptAttackReady);

protected:
    EXECUTOR_STATES(Prepare, PrepareDelay, AttackReady, Attack, PostAttack)

    // Starts the wind-up of the strike, if the bot faces its target.
    virtual void TryPerformAttack();
    virtual void DamageTarget() { _mc.TryHitTargetMelee(_mc.position()); }

private:
    void OnTargetReached() override;
    void StartAttackReady() override;
    void UpdateAttack() override;
    String AttackStateName() const override { return StateName(); }

    bool hasPrepare() const;
    // Whether the mark on the ground appears during the preparation. If that has no delay, each strike shows its own
    // when it begins, which can be much later.
    bool warnsWhilePreparing() const { return _mc.attacks().prepareDelay() > 0; }
    void UpdateAttackReady();
    void TryPlayTelegraph() const;

    float _prepareTime = 0;
    bool _dontInterruptAttackReady = false;
};

// The strike is centred on a brute's leg.
class PursuitStrategyStomp final : public PursuitStrategyMelee {
public:
    using PursuitStrategyMelee::PursuitStrategyMelee;

private:
    void DamageTarget() override;
};

// The sweep that the lady makes around herself; its record gives it a full angle.
class PursuitStrategyAttackAround final : public PursuitStrategyMelee {
public:
    using PursuitStrategyMelee::PursuitStrategyMelee;
};

// The strike is the bot's own death, which sets off its explosion.
class PursuitStrategyExploder final : public PursuitStrategyMelee {
public:
    using PursuitStrategyMelee::PursuitStrategyMelee;

private:
    void TryPerformAttack() override;
    void DamageTarget() override;
};

} // namespace Gameplay::AI
