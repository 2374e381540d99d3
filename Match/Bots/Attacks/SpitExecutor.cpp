#include "Bots/Attacks/SpitExecutor.h"

#include "Bots/Attacks/BotMissiles.h"
#include "Bots/Mind/Mind.h"
#include "Combat/Projectiles/Ballistics.h"

namespace Gameplay::AI {

void BurstExecutor::Reset() {
    _mc.isFiring(false);
    _state = State::DistanceAssessment;
}

void BurstExecutor::OnChildCompleted(ExecutorResult result) {
    if (result == ExecutorResult::MovementImpossible) Finish(result);
}

bool BurstExecutor::IsInRange(const BotAttackRef& attack) const {
    const float distance = _mc.DistanceToAttackSensor();
    return _mc.attacks().GetValue(attack, AttackParams::attackRangeMin) < distance &&
           distance < _mc.attacks().GetValue(attack, AttackParams::attackRangeMax);
}

bool BurstExecutor::IsShotIntervalOver() const {
    const float lastShot = _mc.firing().timestampLastShot;
    return lastShot <= 0 || _mc.time() >= lastShot + _mc.GetAttackCooldown();
}

void BurstExecutor::StartBurst() {
    const BotAttacks& attacks = _mc.attacks();
    _mc.firing().timestampLastShot = _mc.time();
    _mc.StartAttackTimers(
        std::max(attacks.delayAfterAttack(), attacks.projectileBurstInterval() * (attacks.projectileBurstCount() - 1)));
    _mc.isFiring(true);
    _burstCounter = 0;
    _state = State::Fire;
}

void BurstExecutor::UpdateBurst(const std::function<bool(int32_t)>& fire) {
    if (_mc.Has<BotAttackTimer>()) return;
    const BotAttacks& attacks = _mc.attacks();
    const float firstShot = _mc.firing().timestampLastShot + attacks.delayBeforeAttack();
    for (; _burstCounter < std::max(attacks.projectileBurstCount(), 1); _burstCounter++) {
        if (_burstCounter > 0 && _mc.time() < firstShot + attacks.projectileBurstInterval() * _burstCounter) return;
        if (!fire(_burstCounter)) break;
    }
    _state = State::PostAttack;
}

void BurstExecutor::SpawnProjectile(Vector3 start) const {
    const ILaunchData* planned = _mc.firing().spitLaunchData.get();
    if (!planned) return;
    const auto* arc = dynamic_cast<const BallisticLaunchData*>(planned);
    LaunchMissile(_mc, arc ? CalcBallisticLaunchData(_mc, *arc, start) : CalcStraightLaunchData(_mc, start));
}

void SpitExecutor::SetLaunchParams(int32_t launchCount, bool dontInterruptAttack) {
    _launchCount = launchCount;
    _dontInterruptAttack = dontInterruptAttack;
}

void SpitExecutor::Reset() {
    BurstExecutor::Reset();
    if (auto* animation = _mc.Find(&SpitAttackExtendedAnimationComponent::spitAttackExtendedAnimation))
        animation->SetPlayMode(_mc.attacks().attackType() == AttackType::ShootArc);
}

void SpitExecutor::OnStopped() {
    BurstExecutor::OnStopped();
    _launchCount.reset();
}

void SpitExecutor::Execute() {
    if (_mind.IsJumping() || FinishIfTargetIsLost()) return;
    if (_state < State::Fire) _mc.UpdateLaunchDirection(_mc.target().attackSensorPosition, _mc.attacks().attackAngle());
    switch (_state) {
    case State::DistanceAssessment:
        if (CheckTarget()) StartAttackOrPrepare();
        return;
    case State::Prepare:
        if ((_prepareTime += _mc.deltaTime()) <= _mc.attacks().prepareStart()) return;
        _state = State::PrepareDelay;
        _prepareTime -= _mc.attacks().prepareStart();
        return;
    case State::PrepareDelay:
        if (_mc.UpdateAttackIndicator(_prepareTime += _mc.deltaTime())) _state = State::Attack;
        return;
    case State::Attack: return UpdateAttack();
    case State::Fire: return UpdateBurst([this](int32_t index) { return Fire(index); });
    case State::PostAttack:
        if (_mc.Has<BotShootDelayTimer>()) return;
        if (_launchCount == 0) return Finish(ExecutorResult::TaskComplete);
        _state = State::Attack;
        _mc.isFiring(false);
    }
}

// Returns whether the bot can fire now, and tells the pursuit what is in the way.
bool SpitExecutor::CheckTarget() {
    const auto* animation = _mc.Find(&SpitAttackAnimationComponent::spitAttackAnimation);
    if (!animation) return false;
    const BotAttacks& attacks = _mc.attacks();
    const Vector3 from = animation->virtualSpitStartPosition(), to = _mc.aimPoint();
    BotFiringControlComponent& firing = _mc.firing();
    const bool isInRange = IsInRange(*attacks.currentAttackRef);
    firing.straightVisibilityCheckPassed =
        !IsLineOfFireBlocked(_mc, from, to, isInRange ? attacks.sphereCastRadius() : 0);
    if (!isInRange) return false;
    firing.spitLaunchData = nullptr;
    if (attacks.attackType() == AttackType::ShootStraight) {
        if (firing.straightVisibilityCheckPassed)
            firing.spitLaunchData = std::make_shared<StraightLaunchData>(from, to - from);
    } else if (const BallisticLaunchData path = CalculatePath(attacks, *attacks.currentAttackRef, from, to);
        !CheckPathForCollision(path, attacks.sphereCastRadius())) {
        firing.spitLaunchData = std::make_shared<BallisticLaunchData>(path);
    }
    firing.visibilityCheckPassed = firing.spitLaunchData != nullptr;
    return firing.visibilityCheckPassed && firing.visibilityAngleCheckPassed;
}

void SpitExecutor::StartAttackOrPrepare() {
    _state =
        Approximately(_mc.attacks().prepareStart() + _mc.attacks().prepareDelay(), 0) ? State::Attack : State::Prepare;
    if (_state == State::Attack) return;
    _prepareTime = 0;
    _mind.SetAnchorMode(true);
    if (auto* animation = _mc.Find(&SpitAttackExtendedAnimationComponent::spitAttackExtendedAnimation))
        animation->PlaySpitStart();
}

void SpitExecutor::UpdateAttack() {
    if (_mc.isFiring() || _mc.Has<BotCooldownTimer>()) return;
    if (!_dontInterruptAttack && !CheckTarget()) {
        _state = State::DistanceAssessment;
        return;
    }
    if (!IsShotIntervalOver()) return;
    StartBurst();
    if (_launchCount) --*_launchCount;
    _mc.Find(&SpitAttackAnimationComponent::spitAttackAnimation)->PlaySpitAttack();
}

bool SpitExecutor::Fire(int32_t index) {
    SpawnProjectile(_mc.Find(&SpitAttackAnimationComponent::spitAttackAnimation)->spitStartPosition());
    auto* animation = _mc.Find(&SpitAttackExtendedAnimationComponent::spitAttackExtendedAnimation);
    if (!animation || _mc.attacks().projectileBurstCount() == 0) return true;
    if (animation->canChangeSpitPositions()) animation->ChangeSpitPosition();
    if (index > 0 && animation->supportsContinuousAttackAnimation()) animation->PlaySpitAttack();
    return true;
}

void FireSpitterSpitExecutor::Reset() {
    BurstExecutor::Reset();
    for (const Ref<BotAttackRef> attack : _mc.attacks().GetAttacks()) {
        if (attack->attackType == AttackType::ShootStraight) _straightAttack = attack;
        if (attack->attackType == AttackType::ShootArc) _arcAttack = attack;
    }
    if (!_straightAttack || !_arcAttack)
        throw InvalidDataException("A fire spitter needs a straight and an arc attack.");
}

void FireSpitterSpitExecutor::Execute() {
    if (_mind.IsJumping() || FinishIfTargetIsLost()) return;
    if (_state == State::DistanceAssessment) {
        if (UpdateLaunchData(false)) _state = State::Attack;
    } else if (_state == State::Attack) {
        UpdateAttack();
    } else if (_state == State::Fire) {
        UpdateBurst([this](int32_t index) { return Fire(index); });
    } else if (!_mc.Has<BotShootDelayTimer>()) {
        _state = State::Attack;
        _mc.isFiring(false);
    }
}

std::shared_ptr<ILaunchData> FireSpitterSpitExecutor::Plan(Ref<BotAttackRef> attack, bool ignoresAngle) const {
    const auto value = [&](AttackParams key) { return _mc.attacks().GetValue(*attack, key); };
    const auto* animation = _mc.Find(&FireSpitterAnimationComponent::fireSpitterAnimation);
    if (!animation || !IsInRange(*attack) ||
        (!ignoresAngle && _mc.firing().visibilityAngle > value(AttackParams::attackAngle)))
        return nullptr;
    const Vector3 from = animation->GetVirtualSpitStartPositions(attack == _arcAttack);
    const Vector3 to = _mc.target().attackSensorPosition + Vector3{0, value(AttackParams::attackHeightOffset), 0};
    const float radius = value(AttackParams::sphereCastRadius);
    if (attack == _straightAttack)
        return IsLineOfFireBlocked(_mc, from, to, radius) ? nullptr
                                                          : std::make_shared<StraightLaunchData>(from, to - from);
    const BallisticLaunchData path = CalculatePath(_mc.attacks(), *attack, from, to);
    return CheckPathForCollision(path, radius) ? nullptr : std::make_shared<BallisticLaunchData>(path);
}

Ref<BotAttackRef> FireSpitterSpitExecutor::UpdateLaunchData(bool ignoresAngle) {
    const auto angleOf = [&](Ref<BotAttackRef> attack) {
        return _mc.attacks().GetValue(*attack, AttackParams::attackAngle);
    };
    _mc.UpdateLaunchDirection(
        _mc.target().attackSensorPosition, std::max(angleOf(_straightAttack), angleOf(_arcAttack)));
    BotFiringControlComponent& firing = _mc.firing();
    firing.spitLaunchData = Plan(_straightAttack, ignoresAngle);
    firing.straightVisibilityCheckPassed = firing.spitLaunchData != nullptr;
    if (!firing.spitLaunchData) firing.spitLaunchData = Plan(_arcAttack, ignoresAngle);
    firing.visibilityCheckPassed = firing.spitLaunchData != nullptr;
    if (!firing.spitLaunchData) return nullptr;
    firing.visibilityAngleCheckPassed = true;
    return firing.straightVisibilityCheckPassed ? _straightAttack : _arcAttack;
}

void FireSpitterSpitExecutor::UpdateAttack() {
    if (_mc.isFiring() || _mc.Has<BotCooldownTimer>()) return;
    const Ref<BotAttackRef> attack = UpdateLaunchData(false);
    if (!attack) _state = State::DistanceAssessment;
    if (!attack || !IsShotIntervalOver()) return;
    _mc.attacks().currentAttackRef = attack;
    StartBurst();
    _mc.Find(&FireSpitterAnimationComponent::fireSpitterAnimation)->PlaySpitAttack(attack == _arcAttack);
}

bool FireSpitterSpitExecutor::Fire(int32_t index) {
    const Ref<BotAttackRef> attack = _mc.attacks().currentAttackRef;
    if (index > 0 && _mc.attacks().projectileBurstInterval() > 0 && UpdateLaunchData(true) != attack) return false;
    SpawnProjectile(
        _mc.Find(&FireSpitterAnimationComponent::fireSpitterAnimation)->GetSpitStartPositions(attack == _arcAttack));
    return true;
}

} // namespace Gameplay::AI
