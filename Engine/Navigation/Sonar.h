#pragma once
#include "Types/Vector.h"

namespace Engine {

// Local avoidance on the ground: collects the directions that obstacles block, and finds the free direction nearest to
// the desired one. A Vector2 is (x, z). It allocates nothing and shares nothing, so any thread may have its own.
class Sonar {
public:
    // The walker is a disc of `radius` that moves at `speed`; obstacles beyond `range` don't count.
    Sonar(Vector2 position, Vector2 desiredDirection, float radius, float range, float speed);

    // Blocks the directions in which the walker would touch the moving disc. One that overlaps the walker already
    // blocks the half towards it.
    void AddCircle(Vector2 center, Vector2 velocity, float radius);
    // Blocks a sector of this full width, in radians, around the direction.
    void AddSector(Vector2 direction, float width);
    void AddWall(Vector2 from, Vector2 to);

    // Returns a unit vector, or nothing when every direction is blocked.
    std::optional<Vector2> FindDirection() const;

private:
    // A range of angles in radians from the desired direction, within -π to π.
    struct Interval {
        float low, high;
    };

    float AngleOf(Vector2 direction) const;
    void BlockFrom(float low, float width);
    void Block(Interval added);

    Vector2 _position, _forward;
    float _radius, _range, _speed;
    std::array<Interval, 32> _blocked; // disjoint
    int32_t _count = 0;
};

} // namespace Engine
