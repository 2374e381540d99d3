#include "Bots/Flying/PathAgent.h"

#include "Bots/Flying/NodePathfinder.h"
#include "Bots/Mind/AIConsts.h"
#include "Core/GameplayGeometry.h"
#include "Navigation/NavTypes.h"
#include "Scene/SceneObject.h"
#include "Types/Describe.h"
#include "Types/Rotations.h"
#include "Types/Smooth.h"

namespace Gameplay::AI::NodePathfinder {

DESCRIBE(
    PathAgent, BASE(Component) FIELDS(maxAcceleration, smoothAccelerationTime, pickNextWaypointDist, slowdownDistance,
                   maxSpeed, rotationSpeed, upAngleThreshold, preventMovingBackwards, slowWhenNotFacingTarget))

static Vector3 ClampLength(Vector3 vector, float longest) {
    return Length(vector) > longest ? Normalize(vector) * longest : vector;
}

Quaternion RotateTowards(const Quaternion& rotation, const Quaternion& goal, float maxDegrees) {
    const float angle = AngleBetween(rotation, goal);
    return angle <= maxDegrees ? goal : Slerp(rotation, goal, maxDegrees / angle);
}

bool PathAgent::RequestPath(Vector3 startPosition, Vector3 endPosition) {
    _request = pathfinder->RequestPath(startPosition, endPosition);
    return IsPathPending();
}

void PathAgent::ResetPath() {
    SetPath({}, 0, false);
    IsStopped(true);
}

void PathAgent::SetPath(std::vector<Vector3> path, size_t index, bool isLooped) {
    _request = nullptr;
    _path = std::move(path);
    _nodeIndex = IsPathOK() ? index : 0;
    _isPathLooped = isLooped;
    _targetReached = false;
    _remainingNodesDistance = PathLength(std::span(_path).subspan(_nodeIndex));
}

void PathAgent::TakeAnswer() {
    if (!_request || _request->requestState == PathRequestState::Pending) return;
    SetPath(_request->requestState == PathRequestState::Complete ? std::move(_request->path) : std::vector<Vector3>(),
        1, false);
}

void PathAgent::IsStopped(bool value) {
    _isStopped = value;
    if (!value) return;
    _velocity = {};
    _currentAcceleration = 0;
}

float PathAgent::RemainingDistance() const {
    if (_isPathLooped) return std::numeric_limits<float>::max();
    return IsPathOK()
               ? Distance(GetTargetPos(), Object().transform.position()) + std::max(_remainingNodesDistance, 0.0f)
               : 0;
}

void PathAgent::MoveTowards(Vector3 targetPosition, float deltaTime) {
    const Vector3 position = Object().transform.position();
    const PathNode* start = pathfinder->grid.GetNode(position);
    if (!start || Distance(position, targetPosition) < 0.01f) return;
    const Vector3 next = position + ClampLength(targetPosition - position, maxSpeed * deltaTime);
    const PathNode* node = pathfinder->grid.GetNode(next);
    if (node && (node == start || !node->IsOccupied)) _simulatedPosition = next;
}

void PathAgent::NextNode() {
    if (_nodeIndex + 1 < _path.size()) {
        _remainingNodesDistance -= Distance(_path[_nodeIndex], _path[_nodeIndex + 1]);
        _nodeIndex++;
    } else if (_isPathLooped) {
        _nodeIndex = 1;
    } else {
        _targetReached = true;
    }
}

void PathAgent::UpdatePathTraversal(Vector3 position, bool isHindered) {
    const auto hasPassed = [&] {
        if (_nodeIndex + 1 == _path.size()) return false;
        return _nodeIndex == 0 || Dot(GetTargetPos() - _path[_nodeIndex - 1], position - GetTargetPos()) >= 0;
    };
    // It flies up to the last point itself, unless something is in the way, such as others with the same goal.
    const auto reach = [&] {
        const bool isLast = !_isPathLooped && _nodeIndex + 1 == _path.size();
        return isLast && !isHindered ? AIConsts::ARRIVAL_DIST : pickNextWaypointDist;
    };
    // The count ends a loop whose points all lie within reach.
    for (size_t i = 0; i < _path.size() && !_targetReached; i++) {
        if (!hasPassed() && Distance(position, GetTargetPos()) > reach()) return;
        NextNode();
    }
}

Vector3 PathAgent::ClampVelocity(Vector3 velocity, bool isSteep) const {
    const float remaining = RemainingDistance();
    const float limit = maxSpeed * (remaining < slowdownDistance ? std::sqrt(remaining / slowdownDistance) : 1);
    if (isSteep || !slowWhenNotFacingTarget) return ClampLength(velocity, limit);
    const float facing = Dot(ForwardOf(Object().transform), Normalize(velocity));
    if (preventMovingBackwards && facing < 0) return {};
    return ClampLength(velocity, limit * std::clamp(facing + 0.7f, 0.2f, 1.0f));
}

std::pair<Vector3, Quaternion> PathAgent::UpdateAgent(float deltaTime) {
    const Vector3 position = Object().transform.position();
    const Quaternion rotation = Object().transform.rotation();
    TakeAnswer();
    if (deltaTime <= 0) return {position, rotation};
    const float moved = Distance(std::exchange(_lastPos, position), position);
    const bool isHindered = moved < std::exchange(_lastStep, 0) / 2;
    _currentSpeed = moved / deltaTime;
    if (_simulatedPosition) return {*std::exchange(_simulatedPosition, std::nullopt), rotation};
    if (!IsPathOK() || _isStopped) return {position, rotation};
    UpdatePathTraversal(position, isHindered);
    if (_targetReached) return {position + ClampLength(_path.back() - position, AIConsts::ARRIVAL_DIST), rotation};

    const Vector3 toTarget = GetTargetPos() - position;
    const float speed = SmoothDamp(
        Length(_velocity), maxSpeed, _currentAcceleration, smoothAccelerationTime, deltaTime, maxAcceleration);
    const Vector3 wanted = maxAcceleration > 0 ? Normalize(toTarget) * (maxSpeed * speed) : Vector3();
    const float angleUp = AngleBetween(wanted, Vector3{0, 1, 0});
    const bool isSteep = angleUp < upAngleThreshold || angleUp > 180 - upAngleThreshold;
    _velocity = ClampVelocity(wanted, isSteep);
    const Vector3 step = ClampLength(_velocity * deltaTime, RemainingDistance());
    _lastStep = Length(step);
    return {position + step, isSteep ? rotation
                                     : RotateTowards(rotation, Quaternion::LookRotation({toTarget.x, 0, toTarget.z}),
                                           rotationSpeed * deltaTime)};
}

} // namespace Gameplay::AI::NodePathfinder
