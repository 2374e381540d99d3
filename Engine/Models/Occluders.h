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
    // A ray is tested against four boxes, or four triangles, at once.
    using Four = float __attribute__((ext_vector_type(4)));
    struct FourVectors {
        Four x, y, z;
    };
    struct Node {
        FourVectors min, max;
        std::array<int32_t, 4> children; // nodes, or the complements of leaves
    };
    struct Leaf {
        FourVectors corner, e, f; // a corner of each triangle, and its edges from there
    };

    // Adds a node or a leaf to the tree, and returns its index.
    int32_t AddNode(std::span<Triangle> triangles);
    int32_t AddLeaf(std::span<const Triangle> triangles);
    static bool HitsLeaf(
        const Leaf& leaf, const FourVectors& from, const FourVectors& direction, float reach, Faces faces);

    std::vector<Node> _nodes; // the first one is the root
    std::vector<Leaf> _leaves;
};

} // namespace Engine::Modelling
