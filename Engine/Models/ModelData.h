#pragma once
#include "Models/Palette.h"
#include "Models/Shape.h"

namespace Engine {

// What the text of a model says, with every "put" and every copy expanded. Places are those of the rest pose.
struct ModelData {
    static constexpr int32_t MostBones = 48, MostBlendShapes = 4; // Shaders/Skin.glsl has as many

    // What a piece is when a blend shape has its full weight.
    struct Blend {
        String name; // of the blend shape
        std::shared_ptr<const Statement> line;
        Matrix place;
    };
    // One shape line, or one copy of it.
    struct Piece {
        std::shared_ptr<const Statement> line;
        Matrix place;
        String lowerPaint, upperPaint; // names; the colour fades upwards from one to the other
        int32_t bone = 0;
        std::vector<Blend> blends;
    };
    struct Joint {
        String name;
        int32_t parent = -1;
        Vector3 position;
    };
    // A named child object: a "mark", or a collider.
    struct Anchor {
        String name;
        int32_t bone = 0;
        Vector3 position;
        Quaternion rotation;
        float scale = 1; // of a mark, from its own line
    };
    struct Solid : Anchor {
        Vector3 size; // of the core, as in Collider
        float radius = 0;
        std::optional<int32_t> layer;
    };

    std::vector<Piece> shapes, lights, halos, beams, crystals;
    std::vector<Joint> bones = {{"root"}}; // parents first
    std::vector<String> blendShapes;       // names
    std::vector<Anchor> marks;
    std::vector<Solid> solids;
    Aabb bounds = Aabb::Empty();

    // Returns the bone that a point of a shape follows: that of the shape or, if it bends, the nearest one below that.
    int32_t BoneAt(const Piece& shape, Vector3 point) const;

    // Gives the model these looks. Throws a FormatException with file and line. The library must outlive the result.
    static ModelData Read(const BlockLibrary& library, const Block& block, std::span<const String> looks = {});
};

} // namespace Engine
