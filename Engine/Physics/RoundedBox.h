#pragma once
#include "Types/Aabb.h"
#include "Types/Quaternion.h"

namespace Engine::Physics {

using Engine::Aabb;

// A segment with a radius, in world space. It is a ball when both ends are equal, and a point without a radius.
struct Capsule {
    Vector3 from, to;
    float radius = 0;

    static Capsule Ball(Vector3 center, float radius) { return {center, center, radius}; }
    Capsule Moved(Vector3 offset) const { return {from + offset, to + offset, radius}; }
    Aabb Bounds() const;
};

// The shortest distance between the surfaces of a box and a capsule.
struct Gap {
    float distance = 0; // negative when they overlap
    Vector3 point;      // on the box
    Vector3 normal;     // unit vector out of the box; zero when the capsule's segment enters the box's core
};

// Where a moving capsule first touches a box.
struct Touch {
    float distance = 0; // travelled
    Vector3 point, normal;
};

// The shape of every collider, in world space: a core box whose surface is pushed out by a radius.
struct RoundedBox {
    Vector3 center;
    Quaternion rotation;
    Vector3 halfSize; // of the core
    float radius = 0;

    Aabb Bounds() const;
    // Returns the same shape as a capsule, if the core is a point or a segment.
    std::optional<Capsule> AsCapsule() const;
    Gap GapTo(const Capsule& capsule) const;
    // Moves the capsule along a unit direction. Returns nothing if it misses, or if it overlaps the box at the start.
    std::optional<Touch> Cast(const Capsule& capsule, Vector3 direction, float length) const;
    // Moves a character's capsule, which includes its skin, along a unit direction. Unlike Cast, a capsule that
    // overlaps the box touches it at distance 0 when it moves nearer, and a grazing approach is no touch, which lets it
    // pass the seams of a floor.
    std::optional<Touch> Sweep(const Capsule& capsule, Vector3 direction, float length) const;
};

} // namespace Engine::Physics
