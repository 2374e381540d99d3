#pragma once
#include "Bots/Pursuits/CloseCombatPursuit.h"

namespace Gameplay::AI {

// Comes close and spews a cone. A target that stays in it is hurt, and gets the attack's effect over time.
class PursuitStrategyPuker final : public CloseCombatPursuit {
public:
    using CloseCombatPursuit::CloseCombatPursuit;

    // Sets the speed of the jet in metres per second. Without a speed, a target in the cone is hit at once.
    void SetJetSpeed(float speed) { _jetSpeed = speed; }

    void Reset() override;
    void Execute() override;

private:
    EXECUTOR_STATES(AttackReady, AttackStart, AttackPuke)

    void StartAttackReady() override;
    void UpdateAttack() override;
    String AttackStateName() const override { return StateName(); }
    void OnDisengaged() override;

    void TryPerformAttack();
    void ImplementDamage();
    bool IsTargetInCone(const PyramidCollider& cone, const CharacterController& target);

    std::optional<float> _jetSpeed;
    float _targetInPyramidTime = 0;
};

} // namespace Gameplay::AI
