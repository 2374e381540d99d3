#include "Bots/Flying/NodePathfinder.h"
#include "Bots/Flying/PathAgent.h"
#include "Bots/Mind/AIConsts.h"
#include "Bots/Mind/Mind.h"
#include "Bots/Movement/WanderStrategy.h"
#include "Mathematics/RandomHelper.h"
#include "Physics/Casts.h"
#include "Records/Bots.h"
#include "Types/Rotations.h"
#include "Utils/Scene/LayerConsts.h"

// The executors that fly a bot somewhere, and the operations of the mind that start them.
namespace Gameplay::AI {

namespace {

class FlyExecutor : public Executor {
public:
    using Executor::Executor;

    // With canIgnorePathfinder the bot flies straight when the search fails.
    void SetDstPos(Vector3 dstPos, bool canIgnorePathfinder) {
        _dstPos = dstPos;
        _canIgnorePathfinder = canIgnorePathfinder;
    }

    void Reset() override { _state = State::None; }
    void OnStarted() override { _mc.flyAgent()->ResetPath(); }
    void OnStopped() override { _mc.flyAgent()->IsStopped(true); }
    String GetDbgStr() const override { return "Fly: " + StateName() + "; "; }

    void Execute() override {
        PathAgent& agent = *_mc.flyAgent();
        if (agent.IsPathPending()) return;
        if (_state == State::Move && !agent.IsPathOK()) {
            if (!_canIgnorePathfinder) return Finish(ExecutorResult::MovementImpossible);
            agent.OverridePath(_mc.position(), _dstPos);
        }
        if (std::exchange(_isRecalculateNeeded, false) || _state == State::None) return CalcPath(agent);
        if (agent.IsTargetReached() || agent.RemainingDistance() < AIConsts::ARRIVAL_DIST)
            return Finish(ExecutorResult::MovementCompleted);
        if (!CheckStuck(agent)) return;
        _mc.ownTran().position(agent.GetTargetPos());
        agent.NextNode();
    }

protected:
    Vector3 _dstPos;
    bool _isRecalculateNeeded = false;

private:
    EXECUTOR_STATES(None, Move)

    void CalcPath(PathAgent& agent) {
        if (!agent.RequestPath(_mc.position(), _dstPos)) return Finish(ExecutorResult::MovementImpossible);
        if (std::exchange(_state, State::Move) == State::None) _errorVelocityDuration = 0;
        agent.IsStopped(false);
    }

    bool CheckStuck(const PathAgent& agent) {
        const bool isSlow = agent.CurrentSpeed() < AIConsts::STUCK_VELOCITY_FLY;
        if (isSlow && (_errorVelocityDuration += _mc.deltaTime()) < AIConsts::MAX_STUCK_DURATION_FLY) return false;
        _errorVelocityDuration = 0;
        return isSlow;
    }

    float _errorVelocityDuration = 0;
    bool _canIgnorePathfinder = false;
};

// Flies to a random point near the target, and chooses another whenever the target has moved.
class FlyChaseExecutor final : public FlyExecutor {
public:
    using FlyExecutor::FlyExecutor;

    void Execute() override {
        if (FinishIfTargetIsLost()) return;
        const Vector3 sensed = _mc.target().moveSensorPosition;
        _isRecalculateNeeded |= SqrDistance(std::exchange(_cachedTargetPos, sensed), sensed) > AIConsts::EPS_SQR;
        _dstPos = sensed + _mc.random().GetInsideUnitCircle(AIConsts::FLY_TARGET_CIRCLE_RADIUS);
        FlyExecutor::Execute();
    }

private:
    Vector3 _cachedTargetPos;
};

// Roams the free air, never towards the target.
class FlyWanderStrategy final : public WanderCycle {
public:
    using WanderCycle::WanderCycle;

    String GetDbgStr() const override { return "FlyWanderStrategy [" + StateName() + "]"; }

private:
    bool TryMove(float radius) override {
        const Vector3 origin = _mc.position(), offset = _mc.random().GetOnSphere(radius);
        if (_mc.hasBotTarget() && AngleBetween(Flattened(_mc.target().moveSensorPosition - origin), Flattened(offset)) <
                                      _wanderRef->wanderAngle)
            return false;
        if (!_mc.flyAgent()->pathfinder->grid.GetNode(origin + offset) ||
            Physics::Linecast(origin, origin + offset, Common::LayerConsts::MoveMask).collider)
            return false;
        _mind.Fly(*this, origin + offset, false);
        return true;
    }
};

} // namespace

void Mind::Fly(const IExecutor& parent, Vector3 dstPos, bool canIgnorePathfinder) {
    Start<FlyExecutor>(parent).SetDstPos(dstPos, canIgnorePathfinder);
}

void Mind::FlyChase(const IExecutor& parent) { Start<FlyChaseExecutor>(parent); }

void Mind::FlyWander(const IExecutor& parent, Ref<BotWanderRef> wanderRef) {
    Instance<FlyWanderStrategy>().Init(wanderRef);
    Start<FlyWanderStrategy>(parent);
}

} // namespace Gameplay::AI
