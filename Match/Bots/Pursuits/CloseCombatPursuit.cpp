#include "Bots/Pursuits/CloseCombatPursuit.h"

#include "Bots/Mind/AIConsts.h"
#include "Bots/Mind/Mind.h"
#include "Bots/Movement/BoidsAgent.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/RoomEvents.h"
#include "Core/Events/CreateEvent.h"

namespace Gameplay::AI {

void CloseCombatPursuit::Execute() {
    constexpr float patience = 2.5f; // bots behind make room for those that they enclose
    if (_mind.IsJumping() || FinishIfTargetIsLost()) return;
    if (_pursuitDuration && (*_pursuitDuration -= _mc.deltaTime()) < 0 && _phase != Phase::Attack)
        return Finish(_attackComplete ? ExecutorResult::TaskComplete : ExecutorResult::PursuitTimeout);
    if (_phase != Phase::Attack && TryStepAside(patience)) _phase = Phase::Move;
    switch (_phase) {
    case Phase::None: MoveToTarget(); break;
    case Phase::Move: CheckMovementToTarget(); break;
    case Phase::Attack: UpdateAttack(); break;
    case Phase::WaitingForAttackPlace:
        _mc.RotateTowardsTarget();
        if ((_delayTime -= _mc.deltaTime()) <= 0) _phase = Phase::None;
    }
    _mind.isWaitingForAttack(_phase == Phase::WaitingForAttackPlace);
}

void CloseCombatPursuit::OnStopped() {
    _phase = Phase::None;
    _pursuitDuration.reset();
    _launchCount.reset();
    _attackComplete = false;
    _mind.SetAnchorMode(false);
    OnDisengaged();
}

void CloseCombatPursuit::OnChildCompleted(ExecutorResult result) {
    _isBlocked = result == ExecutorResult::MovementImpossible;
    if (result == ExecutorResult::MovementCompleted || (_isBlocked && _mc.hasBotTarget() && IsTargetInRangeAndSight()))
        StartAttackReady();
    else if (_isBlocked)
        StartWaitingForAttackPlace();
    else if (result == ExecutorResult::NoPath && _mc.hasBotTarget())
        MoveToTarget();
    else
        _phase = Phase::None;
}

String CloseCombatPursuit::GetDbgStr() const {
    const String name = _phase == Phase::Attack
                            ? AttackStateName()
                            : NameAt("None, Move, WaitingForAttackPlace", static_cast<int32_t>(_phase));
    return "Pursuit(Melee) [" + name + "]";
}

void CloseCombatPursuit::MoveToTarget() {
    _mind.SetAnchorMode(false);
    _mind.NavMeshChase(*this);
    _isBlocked = false;
    _phase = Phase::Move;
    OnDisengaged();
}

void CloseCombatPursuit::CheckMovementToTarget() {
    if (_mc.agent()->passesOthers()) return; // it must not stop inside one of them
    if (TryAttackFromAfar()) return;
    if (IsTargetInRangeAndSight())
        OnTargetReached();
    else if (_pursuitDuration && _attackComplete && !IsTargetInRange())
        Finish(ExecutorResult::TaskComplete);
}

void CloseCombatPursuit::StartWaitingForAttackPlace() {
    StopChildren();
    _mind.SetAnchorMode(true);
    _delayTime = AIConsts::WAIT_TIME_SEC;
    _phase = Phase::WaitingForAttackPlace;
    OnDisengaged();
}

void CloseCombatPursuit::Engage() {
    StopChildren();
    _mind.SetAnchorMode(true);
    _phase = Phase::Attack;
}

// A bot that can come no nearer strikes from as far as its blow reaches: when others stand in the way, or the target is
// in a corner that is too narrow for it.
bool CloseCombatPursuit::IsTargetInRange() const {
    constexpr float tolerance = 0.2f;
    const float distance = _mc.DistanceToMoveSensor(), range = _mc.attacks().attackRangeMax();
    return distance <= range || (distance <= _mc.attacks().meleeAttackRangeMax() &&
                                    (_isBlocked || !Navigation::Sample(_mc.target().moveSensorPosition,
                                                       range - tolerance, _mc.agent()->areaMask)));
}

bool CloseCombatPursuit::IsTargetInRangeAndSight() const {
    return IsTargetInRange() && IsVisibilityOK(_mc.position(), _mc.target().moveSensorPosition);
}

bool CloseCombatPursuit::IsFacingTarget() const {
    const Vector3 toTarget = Flattened(_mc.target().attackSensorPosition - _mc.position());
    return AngleBetween(toTarget, _mc.forward()) <= _mc.attacks().attackTriggerAngle();
}

void CloseCombatPursuit::CountStrike() {
    RestartPatience();
    if (_launchCount) --*_launchCount;
    _attackComplete = true;
}

bool CloseCombatPursuit::FinishIfOutOfStrikes() {
    if (!_launchCount || *_launchCount > 0) return false;
    Finish(ExecutorResult::TaskComplete);
    return true;
}

void CloseCombatPursuit::ShowTelegraphSector(float duration) const {
    const BotAttacks& attacks = _mc.attacks();
    CreateEvent<CreateTelegraphZoneSectorEventComponent>(
        _mc.contexts.events, CreateTelegraphZoneSectorEventComponent{.zoneRef = attacks.telegraph(),
                                 .characterId = _mc.id(),
                                 .duration = duration,
                                 .minRadius = attacks.attackRangeMin(),
                                 .maxRadius = attacks.meleeAttackRangeMax(),
                                 .angle = 2 * attacks.attackAngle(), // it strikes as far to each side
                                 .position = _mc.position(),
                                 .rotation = _mc.ownTran().rotation(),
                                 .updateByOwnerTransform = true});
}

} // namespace Gameplay::AI
