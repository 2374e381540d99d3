#include "Bots/Pursuits/PursuitStrategySpitter.h"

#include "Bots/Mind/AIConsts.h"
#include "Bots/Mind/Mind.h"
#include "Bots/Movement/BoidsAgent.h"
#include "Physics/Casts.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay::AI {

Vector3 GetMoveAwayDirection(Vector3 awayFromTarget, int32_t index) {
    const int32_t steps = index % 2 == 0 ? index / 2 : -(index + 1) / 2;
    return Quaternion::AngleAxis(steps * AIConsts::MOVEAWAY_ANGLE, {0, 1, 0}) * Normalize(awayFromTarget);
}

void PursuitStrategySpitter::SetParams(bool canRotateDuringAttack, bool dontInterruptAttack) {
    _canRotateDuringAttack = canRotateDuringAttack;
    _dontInterruptAttack = dontInterruptAttack;
}

void PursuitStrategySpitter::Execute() {
    constexpr float patience = 5;     // longer than it takes to aim
    constexpr float secondsAside = 1; // before it may stand again
    if (_mind.IsJumping() || FinishIfTargetIsLost()) return;
    if (_mc.isFiring()) Stand(State::HoldFire);
    if (_mc.isFiring() || _mc.Has<BotCooldownTimer>()) {
        RestartPatience();
    } else if (TryStepAside(patience)) {
        _state = State::Move;
        _delayTime = secondsAside;
    }
    switch (_state) {
    case State::None: Stand(State::Hold); break;
    case State::Move: UpdateMove(); break;
    case State::GetAway: UpdateGetAway(); break;
    case State::MoveAway: UpdateMoveAway(); break;
    case State::Hold: UpdateHold(); break;
    case State::HoldFire:
        if (!_mc.isFiring())
            StartMove(0);
        else if (_mc.shouldRotatePostAttack || _canRotateDuringAttack)
            _mc.RotateTowardsTarget();
        break;
    case State::WaitingForAttackPlace:
        if (!_mc.firing().visibilityAngleCheckPassed) _mc.RotateTowardsTarget();
        if ((_delayTime -= _mc.deltaTime()) <= 0) _state = State::None;
    }
    _mind.isWaitingForAttack(_state == State::WaitingForAttackPlace);
}

void PursuitStrategySpitter::OnStopped() { _mind.SetAnchorMode(false); }

void PursuitStrategySpitter::OnChildCompleted(ExecutorResult result) {
    // Also a chase that ends leads to a new decision: without a child the bot would stand for ever.
    _state = State::None;
    if (result != ExecutorResult::MovementImpossible) return;
    Stand(State::WaitingForAttackPlace);
    _delayTime = AIConsts::WAIT_TIME_SEC;
}

void PursuitStrategySpitter::Stand(State state) {
    if (std::exchange(_state, state) == state) return;
    StopChildren();
    _mind.SetAnchorMode(true);
}

void PursuitStrategySpitter::StartMove(float minSeconds) {
    _state = State::Move;
    _delayTime = minSeconds;
    _mind.SetAnchorMode(false);
    _mind.NavMeshChase(*this);
}

// A bot that stood still without a shot would do so for ever.
bool PursuitStrategySpitter::HasShot() const {
    const BotFiringControlComponent& firing = _mc.firing();
    // An obstacle may block the arc of a shot and not the line of sight. The arc is only known for a target that is far
    // enough away; from a nearer one the bot retreats.
    const bool isArc = _mc.attacks().attackType() == AttackType::ShootArc &&
                       _mc.DistanceToMoveSensor() > _mc.attacks().attackRangeMin();
    const bool isClear = isArc ? firing.visibilityCheckPassed : firing.straightVisibilityCheckPassed;
    return isClear &&
           std::max(_mc.DistanceToMoveSensor(), _mc.DistanceToAttackSensor()) < _mc.attacks().attackRangeMax();
}

void PursuitStrategySpitter::UpdateMove() {
    if (_mind.IsMoving()) _delayTime -= _mc.deltaTime(); // a turn on the spot is no step
    if (_delayTime <= 0 && HasShot()) Stand(State::Hold);
}

void PursuitStrategySpitter::UpdateHold() {
    const BotFiringControlComponent& firing = _mc.firing();
    if (!_dontInterruptAttack) {
        if (_mc.DistanceToMoveSensor() <= _mc.attacks().attackRangeMin() && firing.straightVisibilityCheckPassed) {
            _state = State::GetAway;
            return _mind.SetAnchorMode(false);
        }
        // At a corner the shot may come and go as the bot turns. So it takes some steps before it stands again.
        if (!HasShot()) return StartMove(AIConsts::WAIT_TIME_SEC);
    }
    if (!firing.visibilityAngleCheckPassed || _canRotateDuringAttack) _mc.RotateTowardsTarget();
}

void PursuitStrategySpitter::UpdateGetAway() {
    constexpr Vector3 lift = AIConsts::NAVMESH_HEAVEN_OFFSET;
    const Vector3 position = _mc.position(), target = _mc.target().moveSensorPosition;
    const float rangeMin = _mc.attacks().attackRangeMin();
    const int32_t areaMask = _mc.agent()->areaMask;
    for (int32_t i = 0; i < AIConsts::MOVEAWAY_COUNT; i++) {
        const Vector3 wanted =
            target + GetMoveAwayDirection(position - target, i) * (rangeMin * AIConsts::MOVEAWAY_COEF);
        const std::optional<Vector3> point = Navigation::Sample(wanted, _mc.attacks().attackRangeMax(), areaMask);
        // A point within a walker's stopping distance would be no retreat: it would stand there for ever.
        if (!point || Distance(*point, target) < rangeMin ||
            Distance(*point, position) < BoidsAgent::UsualStop + 0.1f ||
            !Navigation::FindPath(position + lift, *point + lift, areaMask).IsComplete())
            continue;
        _state = State::MoveAway;
        _retreatPoint = *point;
        return _mind.NavMeshMove(*this, *point);
    }
}

// The retreat ends early when the bot loses sight of the target, or when the target follows it.
void PursuitStrategySpitter::UpdateMoveAway() {
    const Vector3 position = _mc.position(), target = _mc.target().moveSensorPosition;
    const float rangeMin = _mc.attacks().attackRangeMin();
    constexpr Vector3 up = AIConsts::HEAD_OFFSET_UP;
    const bool isHidden = Distance(position, target) > 1.1f * rangeMin &&
                          Physics::Linecast(position + up, target + up, Common::LayerConsts::ShootMask).collider;
    if (isHidden || Distance(_retreatPoint, target) < rangeMin) Stand(State::Hold);
}

} // namespace Gameplay::AI
