#pragma once
#include "Bots/Pursuits/CloseCombatPursuit.h"
#include "Combat/Projectiles/LaunchData.h"

namespace Gameplay::AI {

// Leaps at the target whenever there is a free arc to a place beside it, and strikes in melee when it is there.
class PursuitStrategyPouncer final : public CloseCombatPursuit {
public:
    using CloseCombatPursuit::CloseCombatPursuit;

private:
    EXECUTOR_STATES(JumpAttack, MeleeAttackReady, MeleeAttack, MeleePostAttack)

    bool TryAttackFromAfar() override;
    void StartAttackReady() override;
    void UpdateAttack() override;
    String AttackStateName() const override { return StateName(); }

    void TryAttack();
    std::optional<Vector3> PredictTarget(const JumpAttackParamsRef& leap) const;
    std::optional<Vector3> FindLandingPoint(const JumpAttackParamsRef& leap) const;
    bool CapsulecastTrajectory(const BallisticLaunchData& arc) const;
};

} // namespace Gameplay::AI
