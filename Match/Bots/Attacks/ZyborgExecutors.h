#pragma once
#include "Bots/Mind/Executor.h"

// The gun attacks of the zyborgs. The bot stands still, and a bot without their animation finishes with InvalidBot.
namespace Gameplay::AI {

// Lobs one projectile at each shot event of the attack's clip.
class ZyborgFireExecutor final : public Executor {
public:
    using Executor::Executor;

    // The shots go to the overrides, from the last to the first; without any, to the target.
    void SetLaunchParams(int32_t launchCount, std::vector<Vector3> attackPositionOverrides);
    void OnStarted() override;
    void Execute() override;
    void OnStopped() override;
    String GetDbgStr() const override { return "ZyborgFireExecutor [" + StateName() + "]"; }

private:
    EXECUTOR_STATES(Assesment, Attack, AfterAttack, PostAttack)

    Vector3 AttackPosition() const;
    void StartNextShot(IZyborgAnimation& animation);
    void Fire(const IZyborgAnimation& animation);

    int32_t _launchCount = 0;
    std::vector<Vector3> _attackPositionOverrides;
};

// Fires instant shots while the gun sweeps across the target, or climbs up to it.
class SuperZyborgSectorFireExecutor final : public Executor {
public:
    using Executor::Executor;

    // The gun starts aiming `aimingTimeOffset` seconds before the first shot.
    void SetLaunchParams(int32_t shotsCount, float aimingTimeOffset);
    void OnStarted() override;
    void Execute() override;
    void OnStopped() override;
    String GetDbgStr() const override { return "ZyborgSectorFireExecutor [" + StateName() + "]"; }

private:
    EXECUTOR_STATES(Rotate, Attack, PostAttack)

    void UpdateRotate(ISuperZyborgAnimation& gun);
    void UpdateAttack(ISuperZyborgAnimation& gun);
    Vector3 GetAimPoint(const ISuperZyborgAnimation& gun) const;
    void EndAttack();

    int32_t _shotsCount = 1, _shotsFired = 0;
    float _attackTime = 0, _aimingTimeOffset = 0;
    bool _isAiming = false;
    Vector3 _forwardDirection; // to the target when the attack began
    float _sign = 1;           // the side on which the sweep starts
};

} // namespace Gameplay::AI
