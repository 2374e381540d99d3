#include "Bots/Movement/BoidsAgent.h"

#include "Bots/Mind/AIConsts.h"
#include "Physics/CharacterController.h"
#include "Scene/Application.h"
#include "Scene/SceneObject.h"
#include "Types/Describe.h"
#include "Types/Numbers.h"

namespace Gameplay::AI::LocalAvoidance {

DESCRIBE(BoidsAgent,
    BASE(Component) FIELDS(_separationRadiusMultiplier, _cohesionRadiusMultiplier, _avoidanceRadiusMultiplier,
        _seperationGroup, _baseOffset, _navmeshThreshold, _navmeshSampleDistance))

constexpr float AtCorner = 0.25f; // metres from it

static float HorizontalDistance(Vector3 a, Vector3 b) { return std::hypot(a.x - b.x, a.z - b.z); }

static Vector2 ClampLength(Vector2 vector, float longest) {
    const float length = Length(vector);
    return length > longest ? vector * (longest / length) : vector;
}

Vector3 BoidsAgent::position() const { return Object().transform.position(); }

bool BoidsAgent::SetDestination(Vector3 destination) {
    const NavPath path = Navigation::FindPath(position(), destination, areaMask);
    if (path.IsValid()) UpdatePointsAndDestination(path, {});
    return path.IsValid();
}

bool BoidsAgent::TrySetDestinationWithObstacleAvoidance(Vector3 destination, bool isStraightPathWithoutObstacle) {
    // Until the next frame, the raised layer still has the hole that this bot made while it stood.
    if (_passesOthers || _resumeFrame == Application::Get().GetTime().frame) return _points.size() > 1;
    constexpr Vector3 lift = AIConsts::NAVMESH_HEAVEN_OFFSET;
    const NavPath around = Navigation::FindPath(position() + lift, destination + lift, areaMask);
    if (around.corners.size() < 2) {
        useAvoidance = _points.size() > 2;
        return _points.size() > 1;
    }
    if (!around.IsComplete()) {
        useAvoidance = false;
        if (PathLength(around.corners) > PathLength(_points)) return !isStraightPathWithoutObstacle;
    }
    UpdatePointsAndDestination(around, lift);
    return true;
}

void BoidsAgent::UpdatePointsAndDestination(const NavPath& path, Vector3 offset) {
    _points.clear();
    for (const Vector3 corner : std::span(path.corners).first(std::min(path.corners.size(), MAX_CORNERS_COUNT)))
        _points.push_back(corner - offset);
    // A bot beside the mesh first returns to it: furniture may be in its straight way.
    _currentPointIndex = _points.size() == 1 || HorizontalDistance(position(), _points[0]) > AtCorner ? 0 : 1;
    ChangeDestination();
    _paused = false;
}

void BoidsAgent::ChangeDestination() {
    // A corner of the raised layer may lie just beside the ground's mesh; it is a better goal than the last one.
    const Vector3 corner = _points[_currentPointIndex];
    _currentDestination = Navigation::Sample(corner, 0.1f, areaMask).value_or(corner);
    const auto whole = [](float value) { return static_cast<uint32_t>(ToIntegerLimited<int32_t>(value)); };
    const auto [x, y, z] = _currentDestination;
    _flockingGroup = whole(x) << (whole(y) + 16) % 32 << (whole(z) + 8) % 32;
}

void BoidsAgent::FixedUpdate() {
    if (_paused || isPathFinished()) return;
    // At the corner itself the way on counts as clear: the two layers may disagree about it.
    constexpr Vector3 lift = AIConsts::NAVMESH_HEAVEN_OFFSET;
    if (HorizontalDistance(position(), _currentDestination) > AtCorner &&
        (_currentPointIndex == 0 ||
            Navigation::Raycast(position() + lift, _points[_currentPointIndex + 1] + lift, areaMask)))
        return;
    _currentPointIndex++;
    ChangeDestination();
}

bool BoidsAgent::HasArrived() const {
    return isPathFinished() && HorizontalDistance(position(), _currentDestination) <= stoppingDistance;
}

void BoidsAgent::ClearPath() {
    _points.clear();
    _currentPointIndex = 0;
    SetPassesOthers(false);
}

void BoidsAgent::SetPassesOthers(bool value) {
    if (std::exchange(_passesOthers, value) == value) return;
    if (auto* controller = Object().GetComponent<CharacterController>()) controller->passesOthers = value;
}

void BoidsAgent::Stop() {
    SetPassesOthers(false); // or a bot that is stunned on the way would stay inside another
    _paused = true;
    _velocityXZ = {};
}

void BoidsAgent::Resume() {
    _paused = false;
    _resumeFrame = Application::Get().GetTime().frame;
}

void BoidsAgent::SetSpeedForce(float speed, float force) {
    _maxSpeed = std::max(speed, 0.0f);
    _maxForce = std::max(force, 0.0f);
}

void BoidsAgent::Warp(Vector3 position) {
    const std::optional<Vector3> onMesh = Navigation::Sample(position, AIConsts::NAVMESH_SAMPLE_DIST, areaMask);
    if (!onMesh) return;
    auto* controller = Object().GetComponent<CharacterController>();
    const float skinWidth = controller ? controller->skinWidth : 0;
    Object().transform.position(*onMesh + Vector3{0, skinWidth, 0});
    if (controller) controller->Move({0, -skinWidth / 2, 0});
}

Vector3 BoidsAgent::GetVelocity(Vector2 impulse, float deltaTime) {
    constexpr float widestMargin = 0.5f;  // beside the mesh, where furniture could hold the bot
    constexpr float longestFrame = 0.15f; // a longer one would steer too far, but must not stop the bot
    deltaTime = std::min(deltaTime, longestFrame);
    const Vector2 wanted = ClampLength(_velocityXZ + ClampLength(impulse, _maxForce) * deltaTime, _maxSpeed);
    const Vector3 velocity = {wanted.x, 0, wanted.y}, from = position(), to = from + velocity * deltaTime;
    const auto here = Navigation::Sample(from, _navmeshSampleDistance, areaMask);
    const auto next = Navigation::Sample(to, _navmeshSampleDistance, areaMask);
    const bool staysOnMesh = here && next && Dot(*next - *here, *next - *here) < _navmeshThreshold &&
                             HorizontalDistance(to, *next) < std::max(HorizontalDistance(from, *here), widestMargin);
    _velocityXZ = staysOnMesh ? wanted : Vector2();
    return staysOnMesh ? velocity : Vector3();
}

} // namespace Gameplay::AI::LocalAvoidance
