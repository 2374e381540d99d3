#pragma once
#include "Scene/Component.h"
#include "Types/Quaternion.h"

namespace Gameplay::AI::NodePathfinder {

struct NodePathfinder;
struct PathRequest;

// Flies a bot along a path of the node pathfinder. Lengths are in metres, times in seconds and angles in degrees.
struct PathAgent final : Component {
    float maxAcceleration = 20, smoothAccelerationTime = 0.1f;
    float pickNextWaypointDist = 2; // a waypoint within this counts as reached
    float slowdownDistance = 0.6f;  // before the end
    float maxSpeed = 0, rotationSpeed = 180;
    float upAngleThreshold = 45; // flight this near to vertical neither turns the bot nor is slowed by its facing
    bool preventMovingBackwards = true, slowWhenNotFacingTarget = true;

    Handle<NodePathfinder> pathfinder;

    // Returns false when the start or the end is not near the reachable air.
    bool RequestPath(Vector3 startPosition, Vector3 endPosition);
    // Stops, and forgets its path and its request.
    void ResetPath();
    void OverridePath(Vector3 start, Vector3 end) { SetPath({start, end}, 1, false); }
    // The last point repeats the first.
    void SetLoopedPath(const std::vector<Vector3>& circularPath, size_t startIndex) {
        SetPath(circularPath, startIndex, true);
    }
    // Moves straight towards a point in the next update, instead of along the path, if the air there is free.
    void MoveTowards(Vector3 targetPosition, float deltaTime);
    void NextNode();

    // Returns the bot's pose after this much time.
    std::pair<Vector3, Quaternion> UpdateAgent(float deltaTime);

    bool IsPathPending() const { return _request != nullptr; }
    bool IsPathOK() const { return _path.size() > 1; }
    bool IsTargetReached() const { return _targetReached; }
    bool IsStopped() const { return _isStopped; }
    void IsStopped(bool value);
    float CurrentSpeed() const { return _currentSpeed; } // as measured
    float RemainingDistance() const;
    // The current waypoint; only with a path.
    Vector3 GetTargetPos() const { return _path[_nodeIndex]; }

private:
    void SetPath(std::vector<Vector3> path, size_t index, bool isLooped);
    void TakeAnswer();
    void UpdatePathTraversal(Vector3 position, bool isHindered);
    Vector3 ClampVelocity(Vector3 velocity, bool isSteep) const;

    std::shared_ptr<PathRequest> _request;
    std::vector<Vector3> _path;
    size_t _nodeIndex = 0;
    float _remainingNodesDistance = 0; // after the current waypoint
    Vector3 _velocity, _lastPos;
    float _currentAcceleration = 0, _currentSpeed = 0;
    float _lastStep = 0; // how far the last update wanted to fly
    std::optional<Vector3> _simulatedPosition;
    bool _targetReached = false, _isStopped = true, _isPathLooped = false;
};
DESCRIBED(PathAgent)

// Returns the rotation turned towards the goal by at most so many degrees.
Quaternion RotateTowards(const Quaternion& rotation, const Quaternion& goal, float maxDegrees);

} // namespace Gameplay::AI::NodePathfinder
