#pragma once
#include "Bots/Movement/BoidsAgent.h"
#include "Core/RunData/GameConfig.h"

namespace Engine {
class Sonar;
}

namespace Gameplay::AI::LocalAvoidance {

// The state of an agent in one frame, as plain values for worker threads. A Vector2 is (x, z).
struct JobifiedBoidsAgent {
    JobifiedBoidsAgent() = default;
    JobifiedBoidsAgent(const BoidsAgent& agent, float deltaTime);

    Vector3 Position;
    Vector2 PositionXZ, Velocity, Destination;
    float MaxForce = 0, MaxSpeed = 0, ForceDivSpeed = 0;
    float Radius = 0, Separation = 0, Cohesion = 0;
    int32_t SeperationGroup = 0, AreaMask = 0;
    uint32_t FlockingGroup = 0;
    bool Paused = false, UseAvoidance = false, PassesOthers = false;
    float DeltaTime = 0;
};

// Computes steering impulses: towards the corner, along with the flock, apart from neighbours and around obstacles.
// It changes nothing, so the agents can be handled in parallel.
struct BoidsJob {
    const BoidsConfig& config;
    std::span<const JobifiedBoidsAgent> Agents;

    // The agent is one of Agents.
    Vector2 GetImpulse(const JobifiedBoidsAgent& agent) const;

private:
    Vector2 GetFlocking(const JobifiedBoidsAgent& agent) const;
    Vector2 GetSeparation(const JobifiedBoidsAgent& agent) const;
    Vector2 GetAvoid(const JobifiedBoidsAgent& agent) const;
};

} // namespace Gameplay::AI::LocalAvoidance
