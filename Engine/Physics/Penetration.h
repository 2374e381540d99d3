#pragma once
#include "Physics/RoundedBox.h"

namespace Engine::Physics {

// The shortest move that takes the first of two overlapping shapes out of the second.
struct Push {
    Vector3 direction; // unit vector
    float distance = 0;
};

// Return nothing when the shapes are apart. For a collider at another pose, pass a changed copy of its Shape().
std::optional<Push> Penetration(const RoundedBox& first, const RoundedBox& second);
std::optional<Push> Penetration(const Capsule& first, const RoundedBox& second);
// The first shape is the convex hull of points in world space.
std::optional<Push> Penetration(std::span<const Vector3> hull, const RoundedBox& second);

} // namespace Engine::Physics
