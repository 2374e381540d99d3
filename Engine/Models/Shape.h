#pragma once
#include "Text/Statement.h"
#include "Types/Aabb.h"
#include "Types/Matrix.h"

namespace Engine::Modelling {

// Returns a unit vector at right angles to a unit vector.
Vector3 Perpendicular(Vector3 direction);

// Triangles with a normal at each point.
struct Shape {
    std::vector<Vector3> points, normals;
    std::vector<uint32_t> indices;

    uint32_t AddPoint(Vector3 point, Vector3 normal);
    // The normals decide which side is the front, so the corners may come in any order. Drops degenerate triangles.
    void AddTriangle(uint32_t a, uint32_t b, uint32_t c);
    void AddQuad(uint32_t a, uint32_t b, uint32_t c, uint32_t d);

    Aabb Bounds() const;
    // The matrix may mirror or stretch.
    Shape Transformed(const Matrix& matrix) const;
    // Returns the shape with a normal for each face.
    Shape Faceted() const;
    // Returns the shape with one point for each corner, so that it can swell along its normals without cracks.
    Shape Welded() const;
};

// Levels of detail: 0 is near; 1 and 2 have fewer sides and lose their small bevels.
constexpr int32_t DetailCount = 3;

// How finely shapes are made.
struct Tessellation {
    int32_t detail = 0;
    // Panels and plain boxes are divided into cells, whose corners carry baked light. This scales the size of the
    // cells; 0 leaves them undivided.
    float cellScale = 0;
};

// Returns the shape of a box, ball, lathe, limb, slab, side or panel line around the origin. Throws a FormatException
// if its numbers make no shape.
Shape MakeShape(const Statement& line, Tessellation tessellation);

} // namespace Engine::Modelling
