#pragma once
#include "Bots/Mind/Executor.h"

namespace Gameplay::AI {

// Aims at the target with a wobbling laser sight, fires one shot from the muzzle, and waits for the cooldown.
class ShootExecutor : public Executor {
public:
    using Executor::Executor;

    // Sets the number of shots after which it finishes with TaskComplete.
    void SetLaunchParams(int32_t launchCount) { _launchCount = launchCount; }
    void SetLaserUsage(bool useLaser) { _useLaser = useLaser; }
    void StopAimingAfterShot(bool stopAimingAfterShot, bool dontRotateInPostAttack);

    void Reset() override;
    void Execute() override;
    void OnStopped() override;
    String GetDbgStr() const override { return "Shoot [" + StateName() + "]"; }

protected:
    EXECUTOR_STATES(DistanceAssessment, Tease, TeaseAssessment, Attack, PostAttack)

    virtual void PostExecute() {}
    virtual void SetAimingStatus(bool isAiming) { Gameplay::SetAimingStatus(_mc.botEntity, isAiming); }
    virtual void StartTeaseAssessment() { _state = State::TeaseAssessment; }
    // Returns whether the bot sees and faces the target, and plans the shot.
    virtual bool CheckTargetVisibility();
    void StartAssessment();
    // Records a shot along the muzzle as the next one.
    void PlanShot(const ICharacterShooterAnimation& shooter) const;

private:
    void UpdateLaunchDirection();
    bool CheckTargetDistance() const;
    void UpdateAssessment();
    void StartTease();
    void UpdateTease();
    void RotateToTarget(float horizontalAngle, float verticalAngle) const;
    void Shoot();
    void UpdatePostAttack();

    std::optional<int32_t> _launchCount;
    float _teaseTimeCur = 0; // seconds
    Vector2 _wobbleSides;    // 1 or -1
    float _angleZ = 0;       // roll of the wobble, in degrees
    bool _stopAimingAfterShot = false, _dontRotateInPostAttack = false, _useLaser = false;
};

} // namespace Gameplay::AI
