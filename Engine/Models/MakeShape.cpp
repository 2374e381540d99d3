#include "Models/Shape.h"

#include <numbers>

namespace Engine::Modelling {

namespace {

constexpr float FullTurn = 2 * std::numbers::pi_v<float>;
constexpr Vector3 Axes[] = {{1, 0, 0}, {0, 1, 0}, {0, 0, 1}};

// Joins the last ring of points to the one before.
void JoinRings(Shape& shape, uint32_t sides) {
    const uint32_t upper = shape.points.size() - sides, lower = upper - sides;
    for (uint32_t i = 0, j = sides - 1; i < sides; j = i++) shape.AddQuad(lower + j, lower + i, upper + i, upper + j);
}

void AddGrid(Shape& shape, Vector3 center, Vector3 u, Vector3 v, Vector3 normal, float cell) {
    const auto cellsAlong = [&](Vector3 edge) {
        return uint32_t(cell > 0 ? std::clamp(std::ceil(Length(edge) / cell - 0.01f), 1.0f, 200.0f) : 1);
    };
    const uint32_t columns = cellsAlong(u), rows = cellsAlong(v);
    for (uint32_t row = 0; row <= rows; row++)
        for (uint32_t column = 0; column <= columns; column++) {
            const Vector3 point = center + u * (float(column) / columns - 0.5f) + v * (float(row) / rows - 0.5f);
            const uint32_t last = shape.AddPoint(point, normal);
            if (column && row) shape.AddQuad(last, last - 1, last - columns - 2, last - columns - 1);
        }
}

Shape MakePlainBox(Vector3 size, float cell) {
    Shape shape;
    for (int32_t axis = 0; axis < 3; axis++)
        for (const Vector3 normal : {-Axes[axis], Axes[axis]})
            AddGrid(shape, normal * size / 2, Axes[(axis + 1) % 3] * size, Axes[(axis + 2) % 3] * size, normal, cell);
    return shape;
}

// Each corner has a point for each of its three faces. The bevels blend their normals, so that edges catch the light.
Shape MakeBevelledBox(Vector3 size, float bevel) {
    Shape shape;
    for (int32_t corner = 0; corner < 8; corner++) {
        const Vector3 signs = Aabb::Around({}, {1, 1, 1}).Corner(corner);
        for (const Vector3 axis : Axes)
            shape.AddPoint(signs * (size / 2 - Vector3{bevel, bevel, bevel} + axis * bevel), signs * axis);
    }
    for (int32_t corner = 0; corner < 8; corner++) {
        shape.AddTriangle(corner * 3, corner * 3 + 1, corner * 3 + 2);
        for (int32_t a = 0; a < 3; a++) {
            const int32_t b = (a + 1) % 3, c = (a + 2) % 3, u = 1 << b, v = 1 << c, far = corner | 1 << a;
            if (!(corner & (u | v)))
                shape.AddQuad(corner * 3 + a, (corner | u) * 3 + a, (corner | u | v) * 3 + a, (corner | v) * 3 + a);
            if (far != corner) shape.AddQuad(corner * 3 + b, corner * 3 + c, far * 3 + c, far * 3 + b);
        }
    }
    return shape;
}

// The profile has radius and height, from below. Bends of more than 50 degrees stay sharp.
Shape MakeLathe(std::vector<Vector2> profile, int32_t sides, float pleat, bool isOpen) {
    if (!isOpen && profile.front().x > 0) profile.insert(profile.begin(), {0, profile.front().y});
    if (!isOpen && profile.back().x > 0) profile.push_back({0, profile.back().y});
    const int32_t last = profile.size() - 2;
    const auto normalOf = [&](int32_t i) {
        return Normalize(Vector2{profile[i + 1].y - profile[i].y, profile[i].x - profile[i + 1].x});
    };
    Shape shape;
    const auto addRing = [&](Vector2 point, Vector2 normal) {
        for (int32_t i = 0; i < sides; i++) {
            const float angle = (i + 0.5f) * FullTurn / sides, radius = point.x * (1 - pleat * (i % 2));
            const float sine = std::sin(angle), cosine = std::cos(angle);
            shape.AddPoint({radius * sine, point.y, radius * cosine}, {normal.x * sine, normal.y, normal.x * cosine});
        }
    };
    bool isSmooth = false;
    for (int32_t i = 0; i <= last; i++) {
        const Vector2 normal = normalOf(i), next = normalOf(std::min(i + 1, last));
        if (!isSmooth) addRing(profile[i], normal);
        isSmooth = Dot(normal, next) > 0.64f;
        addRing(profile[i + 1], isSmooth ? Normalize(normal + next) : normal);
        JoinRings(shape, sides);
    }
    return shape;
}

Shape MakeBall(Vector3 size, int32_t sides) {
    std::vector<Vector2> profile;
    const int32_t rings = std::max(3, sides * 5 / 8);
    for (int32_t i = 0; i <= rings; i++) {
        const float angle = FullTurn / 2 * i / rings;
        profile.push_back({i % rings ? std::sin(angle) : 0, -std::cos(angle)});
    }
    Shape shape = MakeLathe(profile, sides, 0, false);
    shape.normals = shape.points;
    return shape.Transformed(Matrix::Place({}, {}, size / 2));
}

// A tube with blunt tips through points that each have a radius.
Shape MakeLimb(const Statement& line, int32_t sides) {
    if (line.numbers.size() % 4) line.Fail("A limb needs x, y, z and a radius for each point.");
    const int32_t count = line.numbers.size() / 4;
    const auto pointAt = [&](int32_t i) { return line.Vector(std::clamp(i, 0, count - 1) * 4); };
    const auto alongAt = [&](int32_t i) { return Normalize(pointAt(i + 1) - pointAt(i - 1)); };
    Shape shape;
    Vector3 across;
    for (int32_t i = 0; i < count; i++) {
        const Vector3 along = alongAt(i);
        across = i ? Normalize(across - along * Dot(across, along)) : Perpendicular(along);
        for (int32_t side = 0; side < sides; side++) {
            const float angle = side * FullTurn / sides;
            const Vector3 normal = across * std::cos(angle) + Cross(along, across) * std::sin(angle);
            shape.AddPoint(pointAt(i) + normal * line.numbers[i * 4 + 3], normal);
        }
        if (i) JoinRings(shape, sides);
    }
    for (const int32_t end : {0, count - 1}) {
        const Vector3 out = end ? alongAt(end) : -alongAt(end);
        const uint32_t tip = shape.AddPoint(pointAt(end) + out * (line.numbers[end * 4 + 3] * 0.6f), out);
        for (int32_t side = 0; side < sides; side++)
            shape.AddTriangle(tip, end * sides + side, end * sides + (side + 1) % sides);
    }
    return shape;
}

float LeftTurn(Vector2 a, Vector2 b, Vector2 c) { return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x); }

// Triangulates a counter-clockwise outline by clipping ears. Its points are those of the shape from `first` on.
void FillOutline(Shape& shape, const std::vector<Vector2>& outline, uint32_t first) {
    const auto turn = [&](int32_t a, int32_t b, int32_t c) { return LeftTurn(outline[a], outline[b], outline[c]); };
    std::vector<int32_t> rest(outline.size());
    std::iota(rest.begin(), rest.end(), 0);
    for (size_t i = 0; rest.size() > 2 && i < outline.size() * outline.size(); i++) {
        const int32_t a = rest[i % rest.size()], b = rest[(i + 1) % rest.size()], c = rest[(i + 2) % rest.size()];
        const auto isInside = [&](int32_t p) {
            return p != a && p != c && turn(a, b, p) > 0 && turn(b, c, p) > 0 && turn(c, a, p) >= 0;
        };
        if (turn(a, b, c) < 0 || std::ranges::any_of(rest, isInside)) continue;
        shape.AddTriangle(first + a, first + b, first + c);
        std::erase(rest, b);
    }
}

// An outline in x and y, convex or not, with a thickness.
Shape MakeSlab(std::vector<Vector2> outline, float thickness, float bevel) {
    const uint32_t count = outline.size();
    float area = 0;
    for (uint32_t i = 0; i < count; i++) area += LeftTurn({}, outline[i], outline[(i + 1) % count]);
    if (area < 0) std::ranges::reverse(outline);
    const auto pointAt = [&](uint32_t i, float z) { return Vector3{outline[i % count].x, outline[i % count].y, z}; };
    const auto outAt = [&](uint32_t i) { return Normalize(Cross(pointAt(i + 1, 0) - pointAt(i, 0), {0, 0, 1})); };
    Shape shape;
    for (const float side : {-1.0f, 1.0f}) {
        const uint32_t first = shape.points.size();
        for (uint32_t i = 0; i < count; i++)
            shape.AddPoint(
                pointAt(i, side * thickness / 2) - Normalize(outAt(i) + outAt(i + count - 1)) * bevel, {0, 0, side});
        FillOutline(shape, outline, first);
    }
    for (uint32_t i = 0; i < count; i++)
        for (const float side : {-1.0f, 1.0f})
            for (const uint32_t point : {i, i + 1})
                shape.AddPoint(pointAt(point, side * (thickness / 2 - bevel)), outAt(i));
    for (uint32_t i = 0; i < count; i++) {
        const uint32_t j = (i + 1) % count, edge = 2 * count + 4 * i, nextEdge = 2 * count + 4 * j;
        shape.AddQuad(edge, edge + 1, edge + 3, edge + 2);
        shape.AddQuad(i, j, edge + 1, edge);
        shape.AddQuad(count + i, count + j, edge + 3, edge + 2);
        shape.AddTriangle(j, edge + 1, nextEdge);
        shape.AddTriangle(count + j, edge + 3, nextEdge + 2);
    }
    return shape;
}

std::vector<Vector2> ReadPairs(const Statement& line, size_t first) {
    if ((line.numbers.size() - first) % 2) line.Fail("The outline needs pairs of numbers.");
    std::vector<Vector2> pairs;
    for (size_t i = first; i < line.numbers.size(); i += 2) pairs.push_back({line.numbers[i], line.numbers[i + 1]});
    return pairs;
}

// Returns the number of sides with which a ball, lathe or limb deviates from a circle by about the tolerance,
// which is about a pixel at the distance where rooms lose detail.
int32_t SidesForRoundness(const Statement& line) {
    constexpr float tolerance = 0.04f; // in metres
    // A ball has three diameters from the fourth number on, a lathe pairs of radius and height, and each point of a
    // limb ends with its radius.
    const bool isBall = line.verb == "ball";
    const size_t step = isBall ? 1 : line.verb == "lathe" ? 2 : 4;
    float radius = 0;
    for (size_t i = 3; i < line.numbers.size(); i += step)
        radius = std::max(radius, line.numbers[i] * (isBall ? 0.5f : 1));
    return std::min(FullTurn / 2 / std::sqrt(2 * tolerance / std::max(radius, tolerance)), 64.0f);
}

int32_t SidesOf(const Statement& line, int32_t detail) {
    constexpr float parts[DetailCount] = {1, 0.67f, 0.5f};
    const bool isLimb = line.verb == "limb";
    const float wanted = line.Number("sides", isLimb ? 6 : 8);
    if (wanted < 3 || wanted > 64) line.Fail("A shape has 3 to 64 sides.");
    const int32_t fewest = std::max((isLimb ? 4 : 6) - detail / 2, detail ? SidesForRoundness(line) : 0);
    const int32_t sides = std::min<int32_t>(wanted, std::max<int32_t>(fewest, wanted * parts[detail]));
    return line.Has("pleat") ? std::max(sides & ~1, 4) : sides;
}

Shape MakeUntapered(const Statement& line, Tessellation tessellation) {
    const int32_t sides = SidesOf(line, tessellation.detail);
    const float cell = line.Number("cell", 1.7f) * tessellation.cellScale, wantedBevel = line.Number("bevel", 0);
    const float bevel = wantedBevel >= tessellation.detail * 0.045f ? wantedBevel : 0;
    if (line.verb == "box")
        return bevel > 0 ? MakeBevelledBox(line.Vector(3), bevel) : MakePlainBox(line.Vector(3), cell);
    if (line.verb == "ball") return MakeBall(line.Vector(3), sides);
    if (line.verb == "limb") return MakeLimb(line, sides);
    if (line.verb == "lathe") return MakeLathe(ReadPairs(line, 3), sides, line.Number("pleat", 0), line.Has("open"));
    if (line.verb == "panel") {
        Shape shape;
        AddGrid(shape, {}, {line.numbers[3], 0, 0}, {0, line.numbers[4], 0}, {0, 0, -1}, cell);
        return shape;
    }
    const Shape slab = MakeSlab(ReadPairs(line, 4), line.numbers[3], bevel);
    return line.verb == "side" ? slab.Transformed(Matrix::Place({}, Quaternion::Euler({0, -90, 0}), {1, 1, 1})) : slab;
}

} // namespace

Shape MakeShape(const Statement& line, Tessellation tessellation) {
    Shape shape = MakeUntapered(line, tessellation);
    if (line.Has("taper")) {
        const Aabb bounds = shape.Bounds();
        const Vector3 growth = {line.Number("taper", 1) - 1, 0, line.Number("taper", 1, 1) - 1};
        for (Vector3& point : shape.points)
            point += point * growth * ((point.y - bounds.min.y) / std::max(bounds.size().y, 1e-5f));
    }
    return line.Has("flat") || line.Has("pleat") ? shape.Faceted() : shape;
}

} // namespace Engine::Modelling
