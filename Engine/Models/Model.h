#pragma once
#include "Models/ModelData.h"
#include "Render/Mesh.h"

namespace Engine {

// A model of the text files in Content/Models; docs/models.md describes them. Figure and Scenery put one into a scene.
class Model final : public EngineObject {
public:
    // The asset path is the name of a "model" block, and may go on with looks: "HeldDoorman+BrunoKettle". Throws a
    // FormatException with file and line.
    explicit Model(const String& name);
    // Stands in for one that can't be read: a loud question mark.
    Model();

    const String name;
    const ModelData data;

    // A vertex has its gloss in u, its bone in v, and its glow in alpha. Occlusion is baked in the rest pose. Only near
    // detail has blend shapes.
    struct Meshes {
        Mesh body, ink;
        std::vector<Aabb> boxes; // around what hangs on each bone, in the rest pose
    };
    // Returns the meshes of a figure, which are built on first use.
    Meshes& GetMeshes(int32_t detail, const Palette& palette) const;

private:
    using Details = std::array<std::unique_ptr<Meshes>, Modelling::DetailCount>;

    bool LooksSame(const Palette& a, const Palette& b) const;

    mutable Map<const Palette*, std::shared_ptr<Details>> _meshes;
};
DESCRIBED(Model)

} // namespace Engine
