#pragma once
#include "Bots/Pursuits/GroundPursuit.h"

namespace Gameplay::AI {

// The base of pursuits that chase the target into the attack's range and then attack it themselves. A bot that makes
// no progress stands for a moment and tries again.
class CloseCombatPursuit : public GroundPursuit {
public:
    using GroundPursuit::GroundPursuit;

    // When the time is over, the pursuit ends as soon as no attack is under way.
    void SetMaxPursuitDuration(std::optional<float> seconds) { _pursuitDuration = seconds; }

    void Reset() override { _phase = Phase::None; }
    void Execute() override;
    void OnStopped() override;
    void OnChildCompleted(ExecutorResult result) override;
    String GetDbgStr() const override;

protected:
    enum class Phase { None, Move, WaitingForAttackPlace, Attack };

    // The chase has come within range and sight.
    virtual void OnTargetReached() { StartAttackReady(); }
    // Runs the phase Attack: StartAttackReady enters it, UpdateAttack is called in each frame of it.
    virtual void StartAttackReady() = 0;
    virtual void UpdateAttack() = 0;
    virtual String AttackStateName() const = 0;
    // Returns true when it has started an attack from afar in place of the chase.
    virtual bool TryAttackFromAfar() { return false; }
    // The bot walks or waits again.
    virtual void OnDisengaged() {}

    // Stands still and enters the phase Attack.
    void Engage();
    void MoveToTarget();
    bool IsTargetInRangeAndSight() const;
    bool IsFacingTarget() const;
    // Counts a strike, whether or not it hits.
    void CountStrike();
    // Returns true when it has finished, because the last strike that was allowed is over.
    bool FinishIfOutOfStrikes();
    void ShowTelegraphSector(float duration) const;

    Phase _phase = Phase::None;
    std::optional<int32_t> _launchCount; // strikes left

private:
    bool IsTargetInRange() const;
    void CheckMovementToTarget();
    void StartWaitingForAttackPlace();

    float _delayTime = 0;
    std::optional<float> _pursuitDuration;
    bool _attackComplete = false;
    bool _isBlocked = false; // since the last walk ended
};

} // namespace Gameplay::AI
