#include "Bots/Attacks/ShootExecutor.h"
#include "Bots/Mind/Mind.h"
#include "Bots/Mind/StandingExecutors.h"

namespace Gameplay::AI {

namespace {

// Faces the target until the time is over or the target comes within the current attack's range.
class BruteDefenseExecutor final : public Executor {
public:
    using Executor::Executor;

    void SetParams(std::optional<float> duration) { _timeLeft = duration; }
    void Execute() override {
        if (!_mc.hasBotTarget()) return Finish(ExecutorResult::TargetIsInvalid);
        if (_timeLeft && (*_timeLeft -= _mc.deltaTime()) <= 0) return Finish(ExecutorResult::TaskComplete);
        if (!_mc.isFiring()) _mc.RotateTowardsTarget();
        if (_mc.DistanceToMoveSensor() <= _mc.attacks().attackRangeMax()) Finish(ExecutorResult::TargetNear);
    }
    String GetDbgStr() const override { return "BruteDefenseExecutor "; }

private:
    std::optional<float> _timeLeft;
};

// Shoots from where the bot stands, whether it sees the target or not, until the target comes too near.
class BruteShootExecutorBt final : public ShootExecutor {
public:
    using ShootExecutor::ShootExecutor;

private:
    bool CheckTargetVisibility() override {
        BotFiringControlComponent& firing = _mc.firing();
        firing.visibilityCheckPassed = firing.straightVisibilityCheckPassed = true;
        const auto* shooter = _mc.Find(&ShooterAnimationComponent::shooterAnimation);
        if (!shooter) return false;
        PlanShot(*shooter);
        return firing.visibilityAngleCheckPassed && !_mc.isRotating();
    }
    void PostExecute() override {
        if (_mc.isFiring() || !_mc.hasBotTarget()) return;
        if (_mc.DistanceToMoveSensor() <= _mc.attacks().attackRangeMin())
            Finish(ExecutorResult::TargetNear);
        else
            _mc.RotateTowardsTarget();
    }
    void StartTeaseAssessment() override { StartAssessment(); }
    void SetAimingStatus(bool isAiming) override {
        ShootExecutor::SetAimingStatus(isAiming);
        _mc.botEntity.Set<RotationProhibitedComponent>(isAiming);
    }
};

} // namespace

void Mind::BruteDefense(const IExecutor& parent, std::optional<float> duration) {
    Start<BruteDefenseExecutor>(parent).SetParams(duration);
    Push<DirectionExecutor>();
}

void Mind::BruteShooterBt(const IExecutor& parent, int32_t launchCount, bool useLaser) {
    auto& shoot = Start<BruteShootExecutorBt>(parent);
    shoot.SetLaunchParams(launchCount);
    shoot.SetLaserUsage(useLaser);
    Push<DirectionExecutor>();
}

} // namespace Gameplay::AI
