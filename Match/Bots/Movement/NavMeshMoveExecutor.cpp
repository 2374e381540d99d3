#include "Bots/Movement/NavMeshMoveExecutor.h"

#include "Bots/Mind/AIConsts.h"
#include "Bots/Mind/Mind.h"
#include "Bots/Movement/BoidsAgent.h"
#include "Bots/Movement/NavMeshLinkInfo.h"
#include "Core/Components/Singleton.h"
#include "Core/NavMeshInfo.h"
#include "Physics/CharacterController.h"

namespace Gameplay::AI {

void NavMeshMoveExecutor::Execute() {
    if (!_mc.agent()) return Finish(ExecutorResult::MovementImpossible);
    if (_state == State::Jump) return;
    const bool isStarting = _state == State::None;
    if (isStarting) {
        _errorVelocityDuration = 0;
        if (const ExecutorResult result = CalcPath(); result != ExecutorResult::None) return Finish(result);
    }
    const CharacterController* controller = _mc.Find(&CharacterControllerComponent::controller);
    if (controller && !controller->isGrounded()) {
        _lastCalcTime = -1;
        return;
    }
    if (!isStarting && IsRecalculateNeeded())
        if (const ExecutorResult result = CalcPath(); result != ExecutorResult::None) return Finish(result);
    if (!_mc.isRotating() && CheckStuck()) return Finish(ExecutorResult::MovementImpossible);
    if (!_mc.agent()->CanMove() || (_mc.agent()->HasArrived() && !_shouldContinueMoving)) OnAgentStopped();
}

void NavMeshMoveExecutor::OnAgentStopped() {
    if (_shouldContinueMoving) {
        _lastCalcTime = -1;
        return;
    }
    if (!_navMeshLinkInfo)
        return Finish(_mc.agent()->hasPath() ? ExecutorResult::MovementCompleted : ExecutorResult::NoPath);
    const std::shared_ptr<NavMeshLinkInfo> link = _navMeshLinkInfo;
    ReleaseNavMeshLink();
    if (!link->isFree()) return Finish(ExecutorResult::MovementImpossible);
    _state = State::Jump;
    _mind.Jump(*this, link);
}

void NavMeshMoveExecutor::OnStopped() {
    if (BoidsAgent* agent = _mc.agent()) agent->ClearPath();
    _navMeshLinkInfo = nullptr;
}

void NavMeshMoveExecutor::OnChildCompleted(ExecutorResult) {
    if (_state == State::Jump) _state = State::None;
}

void NavMeshMoveExecutor::ReleaseNavMeshLink() {
    if (std::exchange(_navMeshLinkInfo, nullptr)) _mc.agent()->ClearPath();
}

ExecutorResult NavMeshMoveExecutor::CalcPath() {
    constexpr float nearestStop = 0.2f; // metres from the end of the mesh
    ReleaseNavMeshLink();
    BoidsAgent& agent = *_mc.agent();
    agent.useAvoidance = true;
    _shouldContinueMoving = false;
    if (const std::optional<Vector3> destination = Navigation::Sample(_dstPos, SampleDistance(), agent.areaMask)) {
        if (!agent.SetDestination(*destination)) return ExecutorResult::NoPath;
        _navMeshLinkInfo = CheckForNavMeshLink(agent);
        if (!_navMeshLinkInfo &&
            !agent.TrySetDestinationWithObstacleAvoidance(*destination, agent.Points().size() == 2))
            return agent.Points().size() < 2 && EndsAt(agent.position(), *destination)
                       ? ExecutorResult::MovementCompleted
                       : ExecutorResult::MovementImpossible;
        // The way around the others may lead over a link, too.
        if (!_navMeshLinkInfo) _navMeshLinkInfo = CheckForNavMeshLink(agent);
        agent.stoppingDistance = _navMeshLinkInfo
                                     ? BoidsAgent::UsualStop
                                     : std::max(BoidsAgent::UsualStop - Distance(_dstPos, *destination), nearestStop);
        if (_navMeshLinkInfo)
            agent.SetDestination(_navMeshLinkInfo->startPointWorld);
        else
            _shouldContinueMoving = !EndsAt(agent.Points().back(), *destination);
    } else if (_mind.useAgentPathWithoutValidDestination) {
        agent.SetDestination(_dstPos);
    } else {
        return ExecutorResult::MovementImpossible;
    }
    _lastCalcTime = _mc.time();
    _state = State::Move;
    return ExecutorResult::None;
}

bool NavMeshMoveExecutor::IsRecalculateNeeded() const {
    return _mc.time() - _lastCalcTime > AIConsts::RECALC_TIME || (_navMeshLinkInfo && !_navMeshLinkInfo->isFree());
}

float NavMeshMoveExecutor::SampleDistance() const { return AIConsts::SAMPLE_DIST; }

bool NavMeshMoveExecutor::EndsAt(Vector3 lastCorner, Vector3 destination) const {
    return Distance(lastCorner, destination) <= AIConsts::SAMPLE_DIST;
}

bool NavMeshMoveExecutor::CheckStuck() {
    const float deltaTime = _mc.deltaTime();
    if (deltaTime <= 0) return false;
    const Vector3 position = _mc.position();
    const bool isSlow =
        Distance(std::exchange(_prevPosition, position), position) / deltaTime < AIConsts::STUCK_VELOCITY;
    _errorVelocityDuration = isSlow ? _errorVelocityDuration + deltaTime : 0;
    return _errorVelocityDuration >= AIConsts::MAX_STUCK_DURATION;
}

std::shared_ptr<NavMeshLinkInfo> NavMeshMoveExecutor::CheckForNavMeshLink(const BoidsAgent& agent) const {
    const SingletonEntity match = _mc.contexts.singleton.uniqueEntity();
    const std::vector<Vector3>& corners = agent.Points();
    if (corners.size() <= 2 || !match.Has<NavMeshLinksComponent>()) return nullptr;
    for (size_t i = 1; i < corners.size(); i++)
        for (const auto& info : match.Get<NavMeshLinksComponent>().navMeshLinks) {
            const auto isAt = [&](Vector3 end, Vector3 corner) {
                constexpr float tolerance = AIConsts::LINK_DISTANCE_THRESHOLD;
                return std::abs(end.y - corner.y) <= tolerance &&
                       Length(Flattened(end - corner)) <= info->halfWidth + tolerance;
            };
            if (info->link && info->link->agentTypeID == agent.agentTypeID &&
                isAt(info->startPointWorld, corners[i - 1]) && isAt(info->endPointWorld, corners[i]))
                return info;
        }
    return nullptr;
}

void NavMeshChaseExecutor::Execute() {
    if (FinishIfTargetIsLost()) return;
    const Vector3 sensed = _mc.target().moveSensorPosition;
    _isRecalculateNeeded = SqrDistance(std::exchange(_dstPos, sensed), sensed) > AIConsts::EPS_SQR || IsTargetClose();
    NavMeshMoveExecutor::Execute();
}

bool NavMeshChaseExecutor::IsTargetClose() const {
    if (_mc.target().nextAttackSensorCheckDelay) return false;
    const Vector3 toTarget = _mc.target().realPosition - _mc.position();
    return std::abs(toTarget.y) < AIConsts::HEIGHT_DIFF_THRESHOLD &&
           Dot(Flattened(toTarget), Flattened(toTarget)) < AIConsts::CLOSE_DIST_SQR;
}

bool NavMeshChaseExecutor::IsRecalculateNeeded() const {
    return _isRecalculateNeeded || NavMeshMoveExecutor::IsRecalculateNeeded();
}

float NavMeshChaseExecutor::SampleDistance() const {
    return _mc.agent()->radius() - Common::NavMeshInfo::DefaultAgentRadius + AIConsts::CHASE_SAMPLE_DIST;
}

} // namespace Gameplay::AI
