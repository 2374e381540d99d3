#include "Bots/Attacks/ShootExecutor.h"

#include "Bots/Attacks/BotMissiles.h"
#include "Bots/Mind/AIConsts.h"
#include "Bots/Mind/Mind.h"
#include "Bots/Movement/BoidsAgent.h"
#include "Combat/Weapons/BotHits.h"
#include "Core/Views/LaserMagnitude.h"
#include "Mathematics/RandomHelper.h"
#include "Physics/Casts.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay::AI {

void ShootExecutor::StopAimingAfterShot(bool stopAimingAfterShot, bool dontRotateInPostAttack) {
    _stopAimingAfterShot = stopAimingAfterShot;
    _dontRotateInPostAttack = dontRotateInPostAttack;
}

void ShootExecutor::Reset() {
    _mc.isFiring(false);
    StartAssessment();
}

void ShootExecutor::OnStopped() {
    Reset();
    _launchCount.reset();
}

void ShootExecutor::StartAssessment() {
    _state = State::DistanceAssessment;
    SetAimingStatus(false);
    _mind.SetLaser(LaserMode::None);
}

void ShootExecutor::Execute() {
    if (_mind.IsJumping() || FinishIfTargetIsLost()) return;
    switch (_state) {
    case State::DistanceAssessment:
    case State::TeaseAssessment: UpdateAssessment(); break;
    case State::Tease: UpdateTease(); break;
    case State::Attack:
        if (!_mc.Has<BotAttackTimer>()) Shoot();
        break;
    case State::PostAttack: UpdatePostAttack();
    }
    if (_mind.HasExecutor(*this)) PostExecute();
}

void ShootExecutor::UpdateLaunchDirection() {
    _mc.UpdateLaunchDirection(_mc.aimPoint(), _mc.attacks().attackAngle());
    _mc.shouldRotatePostAttack = !_dontRotateInPostAttack && _state == State::PostAttack;
}

bool ShootExecutor::CheckTargetDistance() const {
    const float distance = _mc.DistanceToAttackSensor();
    return _mc.attacks().attackRangeMin() < distance && distance < _mc.attacks().attackRangeMax();
}

void ShootExecutor::PlanShot(const ICharacterShooterAnimation& shooter) const {
    _mc.firing().spitLaunchData =
        std::make_shared<StraightLaunchData>(shooter.muzzlePositionWithOffset(), shooter.muzzleForward());
}

bool ShootExecutor::CheckTargetVisibility() {
    BotFiringControlComponent& firing = _mc.firing();
    firing.spitLaunchData = nullptr;
    firing.visibilityCheckPassed = firing.straightVisibilityCheckPassed = true;
    const auto* shooter = _mc.Find(&ShooterAnimationComponent::shooterAnimation);
    const AttackType type = _mc.attacks().attackType();
    if (!shooter || (type != AttackType::ShootRay && type != AttackType::ShootStraight)) return false;
    for (const Vector3 from : {shooter->headDummyPosition(), shooter->pelvisDummyPosition()}) {
        const Vector3 toAimPoint = _mc.aimPoint() - from;
        if (Physics::SphereCast({from, Normalize(toAimPoint)}, AIConsts::SPHERECAST_RADIUS, Length(toAimPoint),
                Common::LayerConsts::ShootMask)
                .collider)
            return firing.visibilityCheckPassed = firing.straightVisibilityCheckPassed = false;
    }
    PlanShot(*shooter);
    return firing.visibilityAngleCheckPassed;
}

void ShootExecutor::UpdateAssessment() {
    UpdateLaunchDirection();
    if (_state == State::TeaseAssessment) RotateToTarget(0, 0);
    const bool isAimed = CheckTargetVisibility(), isInRange = CheckTargetDistance();
    if (isAimed && isInRange && !_mc.Has<BotCooldownTimer>()) return StartTease();
    // While it takes aim, the bot can't walk: neither towards the target nor aside.
    const bool hasShot = _mc.firing().straightVisibilityCheckPassed && isInRange;
    if (_state == State::TeaseAssessment && (!hasShot || (_mc.agent() && _mc.agent()->CanMove()))) StartAssessment();
}

void ShootExecutor::StartTease() {
    IRandomHelper& random = _mc.random();
    _wobbleSides = {random.GetRange(0, 2) == 1 ? -1.0f : 1.0f, random.GetRange(0, 2) == 1 ? -1.0f : 1.0f};
    _teaseTimeCur = 0;
    _state = State::Tease;
    if (_useLaser) _mind.SetLaser(LaserMode::Tease);
    const LaserMagnitude* wobble = _mc.Find(&LaserMagnitudeComponent::magnitude);
    _angleZ = wobble ? random.GetRange(-wobble->randomRollAngle, wobble->randomRollAngle) : 0;
    SetAimingStatus(true);
}

void ShootExecutor::UpdateTease() {
    UpdateLaunchDirection();
    if (_mc.isFiring()) return;
    if (!CheckTargetDistance()) return StartAssessment();
    if (!CheckTargetVisibility())
        return _mc.firing().straightVisibilityCheckPassed ? StartTeaseAssessment() : StartAssessment();

    const BotAttacks& attacks = _mc.attacks();
    const float aimTime = attacks.rayAimDelay(), readyTime = aimTime - attacks.rayColorTimeOffset();
    _teaseTimeCur += _mc.deltaTime();
    if (_mc.target().targetIsDashing) _teaseTimeCur = std::max(_teaseTimeCur, readyTime);
    if (_useLaser && _teaseTimeCur >= readyTime) _mind.SetLaser(LaserMode::Ready);
    if (_teaseTimeCur > aimTime + attacks.shotDelayAfterAim()) {
        _state = State::Attack;
        _mind.SetLaser(LaserMode::None);
        _mc.StartAttackTimers();
        _mc.isFiring(true);
        return RotateToTarget(0, 0);
    }
    const LaserMagnitude* wobble = _mc.Find(&LaserMagnitudeComponent::magnitude);
    if (!wobble) return RotateToTarget(0, 0);
    const float progress = _teaseTimeCur < aimTime ? _teaseTimeCur / aimTime : 1;
    const auto swing = [&](int32_t periods) {
        return std::sin(progress * periods * std::numbers::pi_v<float>) * wobble->GetValue(progress);
    };
    RotateToTarget(swing(wobble->periodCountHor) * wobble->maxAngleHor * _wobbleSides.x,
        swing(wobble->periodCountVer) * wobble->maxAngleVer * _wobbleSides.y);
}

void ShootExecutor::RotateToTarget(float horizontalAngle, float verticalAngle) const {
    auto* shooter = _mc.Find(&ShooterAnimationComponent::shooterAnimation);
    if (!shooter) return;
    const Vector3 muzzle = shooter->muzzlePositionWithOffset(), toAimPoint = _mc.aimPoint() - muzzle;
    shooter->SetAimPoint(muzzle + Quaternion::AngleAxis(_angleZ, Normalize(toAimPoint)) *
                                      Quaternion::AngleAxis(verticalAngle, {1, 0, 0}) *
                                      Quaternion::AngleAxis(horizontalAngle, {0, 1, 0}) * toAimPoint);
}

void ShootExecutor::Shoot() {
    _state = State::PostAttack;
    _mc.firing().timestampLastShot = _mc.time();
    if (_launchCount) --*_launchCount;
    if (_stopAimingAfterShot && _launchCount.value_or(0) == 0) SetAimingStatus(false);
    if (auto* animation = _mc.Find(&SpitAttackAnimationComponent::spitAttackAnimation)) animation->PlaySpitAttack();
    if (auto* animation = _mc.Find(&BruteSniperAnimationComponent::bruteSniperAnimation)) animation->PlayAttack();

    const auto* shot = dynamic_cast<const StraightLaunchData*>(_mc.firing().spitLaunchData.get());
    if (!shot) return;
    const AttackType type = _mc.attacks().attackType();
    if (type == AttackType::ShootRay || type == AttackType::ShootSector || type == AttackType::ShootVertical)
        return HitCharacterEntityShot(_mc.contexts, _mc.botEntity, {shot->launchPos, Normalize(shot->direction)});
    LaunchMissile(_mc, CalcStraightLaunchData(
                           _mc, _mc.Find(&ShooterAnimationComponent::shooterAnimation)->muzzlePositionWithOffset()));
}

void ShootExecutor::UpdatePostAttack() {
    const bool isOutOfShots = _launchCount && *_launchCount < 1;
    if (_mc.Has<BotShootDelayTimer>() || isOutOfShots || (CheckTargetDistance() && CheckTargetVisibility())) {
        if (_mc.Has<BotCooldownTimer>()) {
            UpdateLaunchDirection();
            return RotateToTarget(0, 0);
        }
        if (isOutOfShots) return Finish(ExecutorResult::TaskComplete);
    }
    _mc.shouldRotatePostAttack = false;
    Reset();
}

} // namespace Gameplay::AI
