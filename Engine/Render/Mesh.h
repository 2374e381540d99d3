#pragma once
#include "Types/Color.h"
#include "Types/Handle.h"
#include "Types/Matrix.h"
#include "Types/Vector.h"

namespace Engine {

struct Vertex {
    Vector3 position;
    Vector2 uv; // in the texture, from 0, 0 at its lower left corner to 1, 1
    Color32 color = {255, 255, 255};
    Vector3 normal;
};

// Triangles to draw: each three indices are one, and its front is where they turn clockwise.
struct MeshData {
    std::vector<Vertex> vertices;
    std::vector<uint32_t> indices;

    void AddTriangle(uint32_t a, uint32_t b, uint32_t c) { indices.insert(indices.end(), {a, b, c}); }
    void Clear() {
        vertices.clear();
        indices.clear();
    }
};

// How a mesh follows bones.
struct MeshSkin {
    struct Weight {
        uint8_t bone = 0;
        float weight = 0;
    };

    std::vector<std::array<Weight, 4>> weights; // of each vertex; they add up to 1. Without any, no bone moves it
    std::vector<Matrix> bindPoses;              // for each bone, from the mesh to the bone as they belong together
    // Blend shapes by name: how far each vertex moves at a weight of 100.
    std::map<std::string, std::vector<Vector3>> blendShapes;
};

// Shared by all that draw it. It may be filled anew in any frame.
class Mesh final : public EngineObject {
public:
    explicit Mesh(String name = "") : name(std::move(name)) {}

    const String name;

    // Swaps the data with the caller's, so that the old memory can be reused. `partStarts` splits the indices into
    // parts, each with its own material; without it there is one part.
    void Swap(MeshData& data, std::vector<uint32_t> partStarts = {});

    // Swaps the vertices with as many of the caller's, and keeps the triangles.
    void SwapVertices(std::vector<Vertex>& vertices);
    // Copies another mesh without its skin.
    void Copy(const Mesh& other);

    // The skin is empty by default, and after Swap.
    const MeshSkin& Skin() const { return _skin; }
    void Skin(MeshSkin skin);

    const MeshData& Data() const { return _data; }
    // Returns the first index and the index count of a part; throws when there is no such part.
    std::pair<uint32_t, uint32_t> Part(int32_t part) const;
    int32_t PartCount() const { return _partStarts.size(); }

    // Increases with every change.
    uint32_t Version() const { return _version; }

private:
    MeshData _data;
    std::vector<uint32_t> _partStarts = {0};
    MeshSkin _skin;
    uint32_t _version = 0;
};
DESCRIBED(Mesh)

} // namespace Engine
