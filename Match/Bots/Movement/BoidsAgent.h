#pragma once
#include "Navigation/NavTypes.h"
#include "Scene/Component.h"

namespace Gameplay::AI::LocalAvoidance {

// Leads a walking bot along the corners of its path. BoidsAgentsSystem steers it among the others and hands its
// velocity to the bot. A Vector2 is (x, z); lengths are in metres.
struct BoidsAgent final : Component, IFixedUpdate {
    static constexpr size_t MAX_CORNERS_COUNT = 50;
    static constexpr float UsualStop = 1; // from the last corner

    // Ranges in which bots keep apart, keep together and avoid each other, as multiples of the radius.
    float _separationRadiusMultiplier = 2.3f, _cohesionRadiusMultiplier = 10, _avoidanceRadiusMultiplier = 10;
    int32_t _seperationGroup = 0;   // only bots of one group keep apart
    float _baseOffset = 0;          // of the bot's pivot above the mesh
    float _navmeshThreshold = 0.2f; // the largest squared step along the mesh in a frame
    float _navmeshSampleDistance = 2;

    int32_t areaMask = 0, agentTypeID = 0;
    bool useAvoidance = false;
    float stoppingDistance = UsualStop;

    // Returns false, and changes nothing, when there is no path.
    bool SetDestination(Vector3 destination);
    // Prefers a path around the bots that stand still; call it after SetDestination. Returns false when those bots
    // block a way that would otherwise be straight.
    bool TrySetDestinationWithObstacleAvoidance(Vector3 destination, bool isStraightPathWithoutObstacle);
    void ClearPath();
    // Walks on through the other bots until it stops or the path is cleared.
    void PassOthers() { SetPassesOthers(true); }
    void Stop();
    void Resume();
    bool CanMove() const { return !_paused && hasPath(); }
    // Puts the bot on the mesh, if that is near the position.
    void Warp(Vector3 position);

    void SetSpeedForce(float speed, float force);
    void SetRadius(float radius) { _radius = radius; }
    // Accelerates by the steering impulse for this many seconds. Returns zero when the step would leave the mesh.
    Vector3 GetVelocity(Vector2 impulse, float deltaTime);
    // Whether it is as near to its last corner as it needs to come.
    bool HasArrived() const;

    const std::vector<Vector3>& Points() const { return _points; }
    bool hasPath() const { return !_points.empty(); }
    bool isPathFinished() const { return _currentPointIndex + 1 >= _points.size(); }
    Vector3 CurrentDestination() const { return _currentDestination; }
    Vector3 position() const;
    Vector3 baseOffset() const { return {0, _baseOffset, 0}; }
    Vector2 velocityXZ() const { return _velocityXZ; }
    float radius() const { return _radius; }
    float maxSpeed() const { return _maxSpeed; }
    float maxForce() const { return _maxForce; }
    bool passesOthers() const { return _passesOthers; }
    bool paused() const { return _paused; }
    // Bots whose current corners give the same number walk as a flock.
    uint32_t flockingGroup() const { return _flockingGroup; }

private:
    // Heads for the next corner as soon as the way to it is clear.
    void FixedUpdate() override;
    void UpdatePointsAndDestination(const NavPath& path, Vector3 offset);
    void ChangeDestination();
    void SetPassesOthers(bool value);

    float _radius = 0.5f, _maxSpeed = 0.1f, _maxForce = 1;
    std::vector<Vector3> _points;
    size_t _currentPointIndex = 0;
    Vector3 _currentDestination;
    Vector2 _velocityXZ;
    uint32_t _flockingGroup = 0;
    bool _paused = true, _passesOthers = false;
    int64_t _resumeFrame = -1;
};
DESCRIBED(BoidsAgent)

} // namespace Gameplay::AI::LocalAvoidance
