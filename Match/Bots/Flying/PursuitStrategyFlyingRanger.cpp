#include "Bots/Attacks/SpitExecutor.h"
#include "Bots/Flying/PathAgent.h"
#include "Bots/Mind/AIConsts.h"
#include "Bots/Mind/Mind.h"
#include "Bots/Pursuits/PursuitStrategySpitter.h"
#include "Physics/Casts.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay::AI {

namespace {

// Keeps a flying bot within its attack's ranges and above the target, while the spit executor below it fires.
class PursuitStrategyFlyingRanger final : public Executor {
public:
    using Executor::Executor;

    bool allowOneGetaway = false; // a second retreat ends the pursuit instead

    void Reset() override {
        _getawayStarted = false;
        StartHold();
    }
    void OnChildCompleted(ExecutorResult) override { StartHold(); }
    String GetDbgStr() const override { return "Pursuit(Melee) [" + StateName() + "]"; }

    void Execute() override {
        if (FinishIfTargetIsLost()) return;
        if (_mc.isFiring()) {
            _state = State::HoldFire;
            return StopChildren();
        }
        switch (_state) {
        case State::Hold: return UpdateHold();
        case State::Move: return UpdateMove();
        case State::GetAway: return UpdateGetAway();
        case State::MoveAway: return UpdateMoveAway();
        case State::HoldFire: return StartMove(0);
        }
    }

private:
    EXECUTOR_STATES(Hold, Move, GetAway, MoveAway, HoldFire)

    bool IsInSight() const {
        return !Physics::Linecast(_mc.position(), _mc.target().moveSensorPosition, Common::LayerConsts::ShootMask)
                    .collider;
    }

    void StartHold() {
        _state = State::Hold;
        StopChildren();
        _mc.flyAgent()->ResetPath();
    }

    void StartMove(float minSeconds) {
        _state = State::Move;
        _delayTime = minSeconds;
        _mind.FlyChase(*this);
    }

    bool IsInRange() const {
        return std::max(_mc.DistanceToMoveSensor(), _mc.DistanceToAttackSensor()) < _mc.attacks().attackRangeMax();
    }

    void UpdateHold() {
        const bool isInSight = IsInSight();
        if (_mc.DistanceToMoveSensor() <= _mc.attacks().attackRangeMin() && isInSight) {
            if (std::exchange(_getawayStarted, true) && allowOneGetaway)
                return Finish(ExecutorResult::MovementImpossible);
            _state = State::GetAway;
            return;
        }
        // Seeing the point above the target is not enough: behind a low wall the bot would hover and never fire. It
        // moves for a moment, because the shot may come and go as the bot sinks to the target's height.
        if (!IsInRange() || !_mc.firing().visibilityCheckPassed) return StartMove(AIConsts::WAIT_TIME_SEC);
        PathAgent& agent = *_mc.flyAgent();
        if (!_mc.firing().visibilityAngleCheckPassed)
            _mc.ownTran().rotation(NodePathfinder::RotateTowards(_mc.ownTran().rotation(),
                Quaternion::LookRotation(_mc.spitLaunchDirection), agent.rotationSpeed * _mc.deltaTime()));
        const Vector3 position = _mc.position();
        agent.MoveTowards({position.x, _mc.target().moveSensorPosition.y, position.z}, _mc.deltaTime());
    }

    void UpdateMove() {
        if ((_delayTime -= _mc.deltaTime()) <= 0 && IsInRange() && _mc.firing().visibilityCheckPassed) StartHold();
    }

    void UpdateGetAway() {
        const Vector3 position = _mc.position(), away = Flattened(position - _mc.target().moveSensorPosition);
        const float distance = _mc.attacks().attackRangeMin() * AIConsts::MOVEAWAY_COEF;
        for (int32_t i = 0; i < AIConsts::MOVEAWAY_COUNT; i++) {
            _retreatPoint = position - away + GetMoveAwayDirection(away, i) * distance;
            if (Physics::Linecast(position, _retreatPoint, Common::LayerConsts::MoveMask).collider) continue;
            _state = State::MoveAway;
            return _mind.Fly(*this, _retreatPoint, false);
        }
        StartMove(AIConsts::WAIT_TIME_SEC); // from a corner it gets away past the target
    }

    // The retreat ends early when the bot loses sight of the target, or when the target follows it.
    void UpdateMoveAway() {
        const float rangeMin = _mc.attacks().attackRangeMin();
        if ((_mc.DistanceToMoveSensor() > 1.1f * rangeMin && !IsInSight()) ||
            Distance(_retreatPoint, _mc.target().moveSensorPosition) < rangeMin)
            StartHold();
    }

    float _delayTime = 0;
    Vector3 _retreatPoint;
    bool _getawayStarted = false;
};

} // namespace

void Mind::PursuitFlyingRanger(const IExecutor& parent) {
    Start<SpitExecutor>(parent);
    Push<PursuitStrategyFlyingRanger>();
}

void Mind::FlyingMenacePursuit(const IExecutor& parent, int32_t launchCount) {
    Start<SpitExecutor>(parent).SetLaunchParams(launchCount, false);
    Push<PursuitStrategyFlyingRanger>().allowOneGetaway = true;
}

} // namespace Gameplay::AI
