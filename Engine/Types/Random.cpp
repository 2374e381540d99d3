#include "Types/Random.h"

#include <numbers>
#include <random>

namespace Engine::Random {

namespace {

thread_local std::mt19937 generator{std::random_device()()};

uint32_t Next() { return generator(); }

// A point on the unit circle.
Vector2 Direction() {
    const float angle = Range(0.0f, 2 * std::numbers::pi_v<float>);
    return {std::cos(angle), std::sin(angle)};
}

} // namespace

void Seed(uint32_t seed) { generator.seed(seed); }

float Value() {
    constexpr uint32_t last = (1 << 24) - 1; // a float holds every integer up to here
    return 1.0f * (Next() & last) / last;
}

float Range(float min, float max) { return min + (max - min) * Value(); }

int32_t Range(int32_t min, int32_t max) {
    if (max <= min) return min;
    const uint64_t count = int64_t{max} - min;
    return min + int64_t(count * Next() >> 32);
}

Vector2 InsideUnitCircle() { return Direction() * std::sqrt(Value()); }

Vector3 OnUnitSphere() {
    const float height = Range(-1.0f, 1.0f);
    const Vector2 around = Direction() * std::sqrt(1 - height * height);
    return {around.x, height, around.y};
}

} // namespace Engine::Random
