#include "Bots/Pursuits/CloseCombatPursuit.h"

#include "Bots/Mind/AIConsts.h"
#include "Bots/Mind/Mind.h"
#include "Core/Components/ActionEvents.h"
#include "Core/Components/RoomEvents.h"
#include "Core/Events/CreateEvent.h"

namespace Gameplay::AI {

// A chase is stuck when the bot comes less than so many metres in so many seconds.
constexpr float DELTA_POSITION_THRESHOLD = 1, POSITION_MEASURE_TIME_PERIOD_SEC = 5;

void CloseCombatPursuit::Execute() {
    if (_mind.IsJumping() || FinishIfTargetIsLost()) return;
    if (_pursuitDuration && (*_pursuitDuration -= _mc.deltaTime()) < 0 && _phase != Phase::Attack)
        return Finish(_attackComplete ? ExecutorResult::TaskComplete : ExecutorResult::PursuitTimeout);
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
    if (result == ExecutorResult::MovementCompleted)
        StartAttackReady();
    else if (result == ExecutorResult::MovementImpossible)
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
    _positionExamineTimeSec = POSITION_MEASURE_TIME_PERIOD_SEC;
    _lastCheckedPosition = _mc.position();
    _phase = Phase::Move;
    OnDisengaged();
}

void CloseCombatPursuit::CheckMovementToTarget() {
    if (TryAttackFromAfar()) return;
    if (_mc.DistanceToMoveSensor() > _moveDist) {
        if (_pursuitDuration && _attackComplete) return Finish(ExecutorResult::TaskComplete);
    } else if (IsVisibilityOK(_mc.position(), _mc.target().moveSensorPosition)) {
        return OnTargetReached();
    }
    if ((_positionExamineTimeSec -= _mc.deltaTime()) > 0) return;
    _positionExamineTimeSec = POSITION_MEASURE_TIME_PERIOD_SEC;
    if (Distance(std::exchange(_lastCheckedPosition, _mc.position()), _mc.position()) < DELTA_POSITION_THRESHOLD)
        StartWaitingForAttackPlace();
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

bool CloseCombatPursuit::IsTargetInRangeAndSight() const {
    return _mc.DistanceToMoveSensor() <= _mc.attacks().attackRangeMax() &&
           IsVisibilityOK(_mc.position(), _mc.target().moveSensorPosition);
}

bool CloseCombatPursuit::IsFacingTarget() const {
    const Vector3 way = Flattened(_mc.target().attackSensorPosition - _mc.position());
    return AngleBetween(way, _mc.forward()) <= _mc.attacks().attackTriggerAngle();
}

void CloseCombatPursuit::CountStrike() {
    if (_launchCount) --*_launchCount;
    _attackComplete = true;
}

bool CloseCombatPursuit::FinishIfOutOfStrikes() {
    if (!_launchCount || *_launchCount > 0) return false;
    Finish(ExecutorResult::TaskComplete);
    return true;
}

void CloseCombatPursuit::ShowTelegraphSector(float duration, float maxRadius) const {
    const BotAttacks& attacks = _mc.attacks();
    CreateEvent<CreateTelegraphZoneSectorEventComponent>(
        _mc.contexts.events, CreateTelegraphZoneSectorEventComponent{.zoneRef = attacks.telegraph(),
                                 .characterId = _mc.id(),
                                 .duration = duration,
                                 .minRadius = attacks.attackRangeMin(),
                                 .maxRadius = maxRadius,
                                 .angle = attacks.attackAngle(),
                                 .position = _mc.position(),
                                 .rotation = _mc.ownTran().rotation(),
                                 .updateByOwnerTransform = true});
}

} // namespace Gameplay::AI
