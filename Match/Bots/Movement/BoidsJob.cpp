#include "Bots/Movement/BoidsJob.h"

#include "Navigation/Navigation.h"
#include "Navigation/Sonar.h"

namespace Gameplay::AI::LocalAvoidance {

namespace {

constexpr float LongestLookAhead = 6, BlockedBehind = 2.3561945f;

Vector2 ToXZ(Vector3 vector) { return {vector.x, vector.z}; }

Vector2 GetSteerTowards(const JobifiedBoidsAgent& agent, Vector2 direction) {
    const Vector2 steer = direction * agent.MaxSpeed - agent.Velocity;
    return Dot(steer, steer) < 0.1f ? Vector2() : steer * agent.ForceDivSpeed;
}

Vector2 GetSeek(const JobifiedBoidsAgent& agent, Vector2 target) {
    return target == agent.PositionXZ ? Vector2() : GetSteerTowards(agent, Normalize(target - agent.PositionXZ));
}

// Feels for walls with a fan of rays around the velocity.
void InsertWallObstacles(Sonar& sonar, const JobifiedBoidsAgent& agent, float maxDistance) {
    static const auto fan = [] {
        std::array<Quaternion, 9> turns;
        for (int32_t i = 0; i < 9; i++) turns[i] = Quaternion::AngleAxis((i - 4) * 20.0f, {0, 1, 0});
        return turns;
    }();
    const std::optional<Vector3> origin = Navigation::Sample(agent.Position, 0.5f, agent.AreaMask);
    if (!origin || agent.Velocity == Vector2()) return;
    const auto pushed = [&](Vector3 end) { return ToXZ(end + Normalize(end - *origin) * agent.Radius); };
    // A wall beyond the sonar's range blocks nothing, so no ray needs to go further.
    const Vector2 reach = Normalize(agent.Velocity) * (std::min(Length(agent.Velocity), 1.0f) * maxDistance);
    for (const Quaternion& turn : fan)
        if (const auto hit =
                Navigation::Raycast(*origin, *origin + turn * Vector3{reach.x, 0, reach.y}, agent.AreaMask))
            for (const auto& [from, to] : Navigation::Walls(*hit, 0.1f, agent.AreaMask))
                sonar.AddWall(pushed(from), pushed(to));
}

} // namespace

JobifiedBoidsAgent::JobifiedBoidsAgent(const BoidsAgent& agent, float deltaTime)
    : Position(agent.position()), PositionXZ(ToXZ(Position)), Velocity(agent.velocityXZ()),
      Destination(ToXZ(agent.CurrentDestination())), MaxForce(agent.maxForce()), MaxSpeed(agent.maxSpeed()),
      ForceDivSpeed(MaxSpeed > 0 ? MaxForce / MaxSpeed : 0), Radius(agent.radius()),
      Separation(Radius * agent._separationRadiusMultiplier), Cohesion(Radius * agent._cohesionRadiusMultiplier),
      SeperationGroup(agent._seperationGroup), AreaMask(agent.areaMask), FlockingGroup(agent.flockingGroup()),
      Paused(!agent.CanMove()), UseAvoidance(agent.useAvoidance), PassesOthers(agent.passesOthers()),
      DeltaTime(deltaTime) {}

Vector2 BoidsJob::GetImpulse(const JobifiedBoidsAgent& agent) const {
    if (agent.Paused) return {};
    if (agent.PassesOthers) return GetSeek(agent, agent.Destination);
    Vector2 impulse = GetSeek(agent, agent.Destination) + GetFlocking(agent);
    if (config.SeperationWeight > 0) impulse += GetSeparation(agent) * config.SeperationWeight;
    if (agent.UseAvoidance && config.AvoidanceWeight > 0) impulse += GetAvoid(agent) * config.AvoidanceWeight;
    return impulse;
}

// Alignment and cohesion, with their weights.
Vector2 BoidsJob::GetFlocking(const JobifiedBoidsAgent& agent) const {
    Vector2 headings, positions;
    int32_t moving = 0, all = 0;
    for (const JobifiedBoidsAgent& other : Agents) {
        if (&other == &agent || other.FlockingGroup != agent.FlockingGroup) continue;
        if (Distance(other.PositionXZ, agent.PositionXZ) >= agent.Cohesion) continue;
        positions += other.PositionXZ;
        all++;
        if (other.Velocity == Vector2()) continue;
        headings += Normalize(other.Velocity);
        moving++;
    }
    Vector2 impulse;
    if (moving > 0 && config.AlignmentWeight > 0)
        impulse += GetSteerTowards(agent, headings / moving) * config.AlignmentWeight;
    if (all > 0 && config.CohesionWeight > 0) impulse += GetSeek(agent, positions / all) * config.CohesionWeight;
    return impulse;
}

Vector2 BoidsJob::GetSeparation(const JobifiedBoidsAgent& agent) const {
    Vector2 sum;
    int32_t count = 0;
    for (const JobifiedBoidsAgent& other : Agents) {
        const Vector2 away = agent.PositionXZ - other.PositionXZ;
        const float square = Dot(away, away);
        if (other.SeperationGroup != agent.SeperationGroup || square == 0 ||
            square >= agent.Separation * agent.Separation)
            continue;
        // Beside a far larger bot the separation radius is no longer than the distance at which the two touch.
        const float contact = agent.Radius + other.Radius, margin = agent.Separation - contact;
        sum += away * (margin > 0.001f ? 1 - (std::sqrt(square) - contact) / margin : 1);
        count++;
    }
    return count > 0 ? sum * (agent.MaxForce / count) : Vector2();
}

Vector2 BoidsJob::GetAvoid(const JobifiedBoidsAgent& agent) const {
    const Vector2 desired = Normalize(agent.Destination - agent.PositionXZ);
    if (desired == Vector2()) return {};
    const float range = std::min(LongestLookAhead, Distance(agent.Destination, agent.PositionXZ));
    const float speed = Length(agent.Velocity);
    const Vector2 ahead = agent.PositionXZ + desired * (speed * agent.DeltaTime);

    Sonar sonar(agent.PositionXZ, desired, agent.Radius, range, speed);
    bool isAboutToTouch = false;
    for (const JobifiedBoidsAgent& other : Agents) {
        if (&other == &agent) continue;
        sonar.AddCircle(other.PositionXZ, other.Velocity, other.Radius);
        const float contact = agent.Radius + other.Radius;
        isAboutToTouch |= Dot(other.PositionXZ - ahead, other.PositionXZ - ahead) < contact * contact;
    }
    if (speed > 0) sonar.AddSector(-agent.Velocity, BlockedBehind);
    InsertWallObstacles(sonar, agent, range);

    const bool pressesOn = config.TightFormation && !isAboutToTouch;
    return GetSteerTowards(agent, sonar.FindDirection().value_or(pressesOn ? desired : Vector2()));
}

} // namespace Gameplay::AI::LocalAvoidance
