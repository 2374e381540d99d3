#include "Bots/Attacks/ZyborgExecutors.h"

#include "Bots/Attacks/BotMissiles.h"
#include "Bots/Mind/Mind.h"
#include "Combat/Characters/BotTimers.h"
#include "Combat/Weapons/BotHits.h"
#include "Diagnostics/Log.h"

namespace Gameplay::AI {

void ZyborgFireExecutor::SetLaunchParams(int32_t launchCount, std::vector<Vector3> attackPositionOverrides) {
    _launchCount = launchCount;
    _attackPositionOverrides = std::move(attackPositionOverrides);
}

void ZyborgFireExecutor::OnStarted() {
    _state = State::Assesment;
    _mc.isFiring(false);
    _mind.SetAnchorMode(true);
}

void ZyborgFireExecutor::OnStopped() {
    _mc.isFiring(false);
    auto* animation = _mc.Find(&ZyborgAnimationComponent::zyborgAnimation);
    if (animation && _state != State::PostAttack) animation->PlayAttackEnd();
}

Vector3 ZyborgFireExecutor::AttackPosition() const {
    const bool isOverridden = _launchCount >= 1 && _launchCount <= std::ssize(_attackPositionOverrides);
    return isOverridden ? _attackPositionOverrides[_launchCount - 1] : _mc.target().attackSensorPosition;
}

void ZyborgFireExecutor::Execute() {
    if (FinishIfTargetIsLost()) return;
    auto* animation = _mc.Find(&ZyborgAnimationComponent::zyborgAnimation);
    if (!animation) return Finish(ExecutorResult::InvalidBot);
    switch (_state) {
    case State::Assesment:
        _mc.UpdateLaunchDirection(AttackPosition(), _mc.attacks().attackAngle());
        if (_mc.firing().visibilityAngleCheckPassed) return StartNextShot(*animation);
        if (_attackPositionOverrides.empty()) return _mc.RotateTowardsTarget();
        return SetDesiredBotRotation(_mc.contexts.game, _mc.botEntity, AttackPosition());
    case State::Attack:
        if (animation->WasShotFired()) Fire(*animation);
        return;
    case State::AfterAttack:
        if (!_mc.Has<BotShootDelayTimer>()) StartNextShot(*animation);
        return;
    case State::PostAttack:
        if (!_mc.Has<BotCooldownTimer>()) Finish(ExecutorResult::TaskComplete);
    }
}

void ZyborgFireExecutor::StartNextShot(IZyborgAnimation& animation) {
    _state = _launchCount < 1 ? State::PostAttack : State::Attack;
    if (_state == State::PostAttack) return animation.PlayAttackEnd();
    animation.PlayAttackStart();
    _mc.isFiring(true);
}

void ZyborgFireExecutor::Fire(const IZyborgAnimation& animation) {
    const BotAttacks& attacks = _mc.attacks();
    _mc.firing().timestampLastShot = _mc.time();
    AddBotShootDelayTimer(_mc.contexts.game, _mc.botEntity, attacks.delayAfterAttack());
    AddBotCooldownTimer(_mc.contexts.game, _mc.botEntity, _mc.GetAttackCooldown() + attacks.delayAfterAttack());
    LaunchMissile(_mc, std::make_shared<BallisticLaunchData>(CalculatePath(attacks, *attacks.currentAttackRef,
                           animation.fireStartPosition(), AttackPosition() + attacks.attackHeightOffset())));
    _state = State::AfterAttack;
    _launchCount--;
}

void SuperZyborgSectorFireExecutor::SetLaunchParams(int32_t shotsCount, float aimingTimeOffset) {
    _shotsCount = shotsCount;
    _aimingTimeOffset = aimingTimeOffset;
}

void SuperZyborgSectorFireExecutor::OnStarted() {
    _state = State::Rotate;
    _mind.SetAnchorMode(true);
}

void SuperZyborgSectorFireExecutor::OnStopped() {
    _mc.isFiring(false);
    if (_state != State::PostAttack) EndAttack();
}

void SuperZyborgSectorFireExecutor::EndAttack() {
    _state = State::PostAttack;
    if (auto* gun = _mc.Find(&SuperZyborgAnimationComponent::superZyborgAnimation)) {
        gun->PlayAttackEnd();
        gun->SetAimingControllerEnabled(false);
    }
}

void SuperZyborgSectorFireExecutor::Execute() {
    if (FinishIfTargetIsLost()) return;
    auto* gun = _mc.Find(&SuperZyborgAnimationComponent::superZyborgAnimation);
    if (!gun) {
        LOG(Error, "SuperZyborgSectorFireExecutor: missing SuperZyborgAnimationComponent");
        return Finish(ExecutorResult::InvalidBot);
    }
    if (_state == State::Rotate) return UpdateRotate(*gun);
    if (_state == State::Attack) return _mc.Has<BotShootDelayTimer>() ? UpdateAttack(*gun) : EndAttack();
    if (!_mc.Has<BotCooldownTimer>()) Finish(ExecutorResult::TaskComplete);
}

void SuperZyborgSectorFireExecutor::UpdateRotate(ISuperZyborgAnimation& gun) {
    if (_mc.Has<BotShootDelayTimer>() || _mc.isRotating()) return;
    const BotAttacks& attacks = _mc.attacks();
    const Vector3 toTarget = _mc.target().attackSensorPosition - _mc.position();
    if (_mc.Has<BotCooldownTimer>() || AngleBetween(_mc.forward(), Flattened(toTarget)) > attacks.attackTriggerAngle())
        return _mc.RotateTowardsTarget();
    if (attacks.attackType() == AttackType::ShootVertical && Length(toTarget) < attacks.attackRangeMin())
        return Finish(ExecutorResult::TargetNear);
    _mc.StartAttackTimers();
    gun.PlaySectorAttackStart();
    _mc.isFiring(true);
    _state = State::Attack;
    _attackTime = 0;
    _shotsFired = 0;
    _isAiming = false;
    _forwardDirection = Normalize(toTarget);
    _sign = Cross(_mc.forward(), toTarget).y >= 0 ? 1 : -1;
    UpdateAttack(gun);
}

Vector3 SuperZyborgSectorFireExecutor::GetAimPoint(const ISuperZyborgAnimation& gun) const {
    const BotAttacks& attacks = _mc.attacks();
    const Vector3 target = _mc.target().attackSensorPosition;
    const float firing = _attackTime - attacks.delayBeforeAttack();
    const float progress =
        firing < attacks.delayAfterAttack() ? std::max(firing, 0.0f) / attacks.delayAfterAttack() : 1;
    if (attacks.attackType() == AttackType::ShootSector) {
        const Quaternion sweep =
            Quaternion::AngleAxis(attacks.attackConeAngle() * _sign * (1 - 2 * progress), {0, 1, 0});
        return _mc.position() + sweep * _forwardDirection * _mc.DistanceToAttackSensor() + attacks.attackHeightOffset();
    }
    if (attacks.attackType() != AttackType::ShootVertical || _mc.Has<BotAttackTimer>()) return target;
    const Vector3 toAimPoint = target + attacks.attackDownOffset() * (1 - progress) +
                               attacks.attackHeightOffset() * progress - gun.muzzlePosition();
    const float angle = AngleBetween(gun.muzzleForward(), toAimPoint),
                step = gun.maxAimRotationDegPerSec() * _mc.deltaTime();
    const Quaternion turn =
        Slerp(Quaternion(), FromToRotation(gun.muzzleForward(), toAimPoint), angle > step ? step / angle : 1);
    return gun.muzzlePosition() + turn * gun.muzzleForward() * Length(toAimPoint);
}

void SuperZyborgSectorFireExecutor::UpdateAttack(ISuperZyborgAnimation& gun) {
    const BotAttacks& attacks = _mc.attacks();
    if ((_attackTime += _mc.deltaTime()) < attacks.delayBeforeAttack() - _aimingTimeOffset) return;
    if (!std::exchange(_isAiming, true)) gun.SetAimingControllerEnabled(true);
    const Vector3 point = GetAimPoint(gun), muzzle = gun.muzzlePosition();
    gun.SetAimPoint(point);
    if (_mc.Has<BotAttackTimer>()) return;
    // A long frame fires all the shots that it owes.
    for (; _shotsFired < _shotsCount &&
           _attackTime >= attacks.delayBeforeAttack() + attacks.delayAfterAttack() * _shotsFired / _shotsCount;
        _shotsFired++)
        HitCharacterEntityShot(_mc.contexts, _mc.botEntity, {muzzle, Normalize(point - muzzle)});
}

} // namespace Gameplay::AI
