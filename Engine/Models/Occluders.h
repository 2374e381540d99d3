#pragma once
#include "Models/PaintedShape.h"

namespace Engine::Modelling {

// The triangles that cast baked shadows, in a bounding volume hierarchy. Its queries are thread-safe.
class Occluders {
public:
    explicit Occluders(std::span<const PaintedShape> shapes);

    enum class Faces { Front, Both };

    // The direction has length 1.
    bool Hits(Vector3 from, Vector3 direction, float reach, Faces faces) const;
    // Returns the part of the hemisphere around the normal, from 0 to 1, in which nothing lies within reach.
    float Openness(Vector3 from, Vector3 normal, float reach, Faces faces) const;

private:
    using Triangle = std::array<Vector3, 3>;
    // Nodes are stored depth first; only leaves have triangles.
    struct Node {
        Aabb bounds;
        int32_t first = 0, end = 0;
        int32_t next = 0; // the first node after its descendants
    };

    void Split(int32_t first, int32_t end);

    std::vector<Triangle> _triangles;
    std::vector<Node> _nodes;
};

} // namespace Engine::Modelling
