#pragma once
#include "Bots/Mind/Executor.h"

namespace Gameplay::AI {

// Walks to a point: gives the bot's agent its path, renews it, jumps over links and notices when the bot is stuck.
class NavMeshMoveExecutor : public Executor {
public:
    using Executor::Executor;

    void SetDstPos(Vector3 dstPos) { _dstPos = dstPos; }

    void Reset() override { _state = State::None; }
    void Execute() override;
    void OnStopped() override;
    void OnChildCompleted(ExecutorResult result) override;
    String GetDbgStr() const override { return "NavMeshMove: " + StateName(); }

protected:
    virtual bool IsRecalculateNeeded() const;
    // How far from the mesh the destination may lie.
    virtual float SampleDistance() const;
    // Whether the walk is over when the agent stops at the end of this path.
    virtual bool EndsAt(Vector3 lastCorner, Vector3 destination) const;

    Vector3 _dstPos;

private:
    EXECUTOR_STATES(None, Move, Jump)

    // Returns None when the bot is on its way.
    ExecutorResult CalcPath();
    std::shared_ptr<NavMeshLinkInfo> CheckForNavMeshLink(const BoidsAgent& agent) const;
    void ReleaseNavMeshLink();
    bool CheckStuck();
    void OnAgentStopped();

    float _lastCalcTime = -1, _errorVelocityDuration = 0;
    std::shared_ptr<NavMeshLinkInfo> _navMeshLinkInfo; // the first one on the path
    bool _shouldContinueMoving = false;
    Vector3 _prevPosition;
};

// Follows the bot's target until it is stopped.
class NavMeshChaseExecutor final : public NavMeshMoveExecutor {
public:
    using NavMeshMoveExecutor::NavMeshMoveExecutor;

    void Execute() override;

private:
    bool IsRecalculateNeeded() const override;
    float SampleDistance() const override;
    bool EndsAt(Vector3, Vector3) const override { return false; }
    bool IsTargetClose() const;

    bool _isRecalculateNeeded = false;
};

} // namespace Gameplay::AI
