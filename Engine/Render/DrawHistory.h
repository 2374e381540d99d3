#pragma once
#include "Render/Areas.h"
#include "Render/CommandBuffer.h"
#include "Types/Aabb.h"

namespace Engine {

// Compares the commands that draw a picture with those that drew it the last time, so that only what looks different
// has to be drawn again.
class DrawHistory {
public:
    // Returns the areas of the target, in pixels, that look different; null when all of it may, as after a movement of
    // the camera. The casters of shadows are those that a picture's shadow map was drawn with before.
    std::optional<Areas> Compare(
        const CommandBuffer& commands, Vector2 targetSize, const CommandBuffer& shadowCasters = {});

    // What a draw, by its number in the buffer, has changed in the last comparison.
    struct Change {
        size_t draw;
        Areas areas;
    };
    const std::vector<Change>& Changes() const { return _changes; }
    // Returns how many draws from the first on had the same number the last time.
    size_t NumberedAlike() const { return _numberedAlike; }

private:
    class Extent;
    // A mesh as it was drawn: its triangles or, for a figure, what hangs on each of its bones.
    struct Shape {
        uint32_t version = 0;
        MeshData data;
        std::vector<Aabb> boxes;
    };
    struct Draw {
        const CommandBuffer::DrawMesh* command; // during the comparison
        int32_t mesh;
        uint32_t version;
        uint32_t look; // a hash of all that the mesh does not say
        std::optional<Rect> clip;
        std::optional<Vector3> light; // the direction in which it casts a shadow, if it is drawn as a caster
        Matrix toClipSpace;
        uint32_t start = 0, count = 0; // of the indices
        std::shared_ptr<const Shape> shape;
        Rect area;

        bool IsSame(const Draw& other) const {
            return mesh == other.mesh && version == other.version && look == other.look && clip == other.clip;
        }
    };

    // Compares the settings, and returns the draws between them: none until the settings have stayed the same for some
    // calls.
    std::vector<Draw> ReadDraws(const CommandBuffer& commands, const CommandBuffer& shadowCasters);
    // Returns false when another setting stood here the last time.
    bool FollowSetting(uint32_t setting);
    void Measure(Draw& draw);
    static void AddShadow(const Aabb& figure, Vector3 light, Extent& extent);
    std::shared_ptr<const Shape> FindShape(const Mesh& mesh, bool isFigure);
    void CompareDraws(std::vector<Draw>& draws);
    void CompareTriangles(const Draw& before, const Draw& now, Areas& changed) const;

    Vector2 _size;
    std::vector<uint32_t> _settings; // hashes of the commands that draw nothing, in order
    size_t _known = 0;               // so many of them are the same in this call
    int32_t _stillCalls = 0;         // since one of them has changed
    std::vector<Draw> _draws;
    std::vector<Change> _changes;
    size_t _numberedAlike = 0;
    Map<int32_t, std::shared_ptr<const Shape>> _shapes; // by the ids of their meshes
};

} // namespace Engine
