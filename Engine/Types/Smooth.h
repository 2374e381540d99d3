#pragma once
#include "Types/Vector.h"

namespace Engine {

// Moves a number or a vector towards a target as a critically damped spring, in about smoothTime seconds. The caller
// keeps the velocity between calls.
template<class V>
V SmoothDamp(V current, V target, V& velocity, float smoothTime, float deltaTime,
    float maxSpeed = std::numeric_limits<float>::infinity()) {
    if (!(deltaTime > 0)) return current;
    const auto dot = [](const V& a, const V& b) {
        if constexpr (std::floating_point<V>)
            return a * b;
        else
            return Dot(a, b);
    };
    const float time = std::max(smoothTime, 0.0001f), pull = 2 / time, x = pull * deltaTime;
    const float left = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x); // about exp(-x)
    V change = current - target;
    const float longest = maxSpeed * time, length = std::sqrt(dot(change, change));
    if (length > longest) change = change * (longest / length);
    const V step = (velocity + change * pull) * deltaTime;
    const V next = current - change + (change + step) * left;
    velocity = (velocity - step * pull) * left;
    if (dot(target - current, next - target) <= 0) return next;
    velocity = V(); // it would go too far
    return target;
}

} // namespace Engine
