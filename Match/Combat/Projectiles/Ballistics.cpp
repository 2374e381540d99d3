#include "Combat/Projectiles/Ballistics.h"

#include "Core/Characters.h"
#include "Core/Components/Characters.h"
#include "Core/ServiceLocator.h"
#include "Physics/Casts.h"
#include "Utils/Scene/LayerConsts.h"

namespace Gameplay {

// Returns the smallest root of a t² + b t + c that is not negative.
static std::optional<float> FirstRootAhead(float a, float b, float c) {
    const float discriminant = b * b - 4 * a * c;
    if (discriminant < 0 || a == 0) return {};
    const float root = std::sqrt(discriminant), first = (-b - root) / (2 * a), second = (root - b) / (2 * a);
    for (const float t : {std::min(first, second), std::max(first, second)})
        if (t >= 0 && std::isfinite(t)) return t;
    return {};
}

bool CheckPathForCollision(const BallisticLaunchData& path, float sphereCastRadius) {
    constexpr int32_t segments = 20, obstacles = Common::LayerConsts::ShootMask;
    Vector3 from = path.launchPos;
    for (int32_t i = 1; i <= segments; i++) {
        const Vector3 to = path.PositionAt(path.arrivalTime * i / segments);
        // Near its end the arc is meant to come close to the ground.
        const float radius = Distance(to, path.landingPos) > sphereCastRadius ? std::max(0.f, sphereCastRadius) : 0;
        if (Physics::SphereCast({from, to - from}, radius, Distance(from, to), obstacles).collider) return true;
        if (i == 1 && radius > 0 && !Physics::OverlapSphere(from, radius, obstacles).empty()) return true;
        from = to;
    }
    return false;
}

std::optional<Vector3> PredictPosition(::Utils::IRandomHelper& random, GameEntity target, Vector3 heightOffset,
    Vector3 start, float speed, float timeSpread) {
    const Vector3 point = GetPosition(target) + heightOffset, toTarget = point - start;
    const Vector3 velocity = target.Has<CharacterVelocityComponent>()
                                 ? target.Get<CharacterVelocityComponent>().linearVelocityReal
                                 : Vector3();
    const float gain = Dot(velocity, velocity) - speed * speed;
    if (std::abs(gain) <= 1e-6f * speed * speed) return {};
    const std::optional<float> time = FirstRootAhead(gain, 2 * Dot(toTarget, velocity), Dot(toTarget, toTarget));
    if (!time) return {};
    return point + velocity * (*time * (1 + random.GetRange(-timeSpread, timeSpread)));
}

std::optional<Vector3> SolveBallisticLaunch(Vector3 toTarget, Vector3 targetVelocity, float speed) {
    const auto launchFor = [&](float time) {
        return toTarget / time + targetVelocity + Vector3{0, Physics::Gravity * time / 2, 0};
    };
    // The needed speed falls from infinity as the flight gets longer. Find the first time at which it is low enough,
    // coarsely and then by bisection.
    constexpr float step = 0.02f, longestFlight = 10;
    float tooShort = 0, longEnough = step;
    while (!(Length(launchFor(longEnough)) <= speed)) {
        tooShort = std::exchange(longEnough, longEnough + step);
        if (longEnough > longestFlight) return {};
    }
    for (int32_t i = 0; i < 16; i++) {
        const float middle = (tooShort + longEnough) / 2;
        (Length(launchFor(middle)) <= speed ? longEnough : tooShort) = middle;
    }
    return launchFor(longEnough);
}

std::optional<Ray> RayIntersectsSphere(const Ray& ray, Vector3 center, float radius) {
    const Vector3 offset = ray.origin - center;
    const std::optional<float> t = FirstRootAhead(
        Dot(ray.direction, ray.direction), 2 * Dot(offset, ray.direction), Dot(offset, offset) - radius * radius);
    if (!t) return {};
    const Vector3 point = ray.origin + ray.direction * *t;
    return Ray{point, Normalize(point - center)};
}

} // namespace Gameplay
