#pragma once
#include "Render/Renderer.h"
#include "Types/List.h"

namespace Engine {

class SceneObject;

// Draws a mesh that is deformed by bones.
class SkinnedMeshRenderer final : public Renderer {
public:
    Handle<Mesh> mesh; // must have skin weights
    // The bone objects, in the order of the mesh's skin. Vertices of a missing bone follow the renderer's own
    // object.
    List<Handle<SceneObject>> bones;
    Handle<SceneObject> rootBone;         // the topmost bone, which identifies the skeleton
    Map<String, float> blendShapeWeights; // in percent, by the name of the shape

    Mesh* GetMesh() override;

private:
    void Bend();

    Mesh _bent;
    std::pair<Handle<Mesh>, uint32_t> _original; // the source mesh and its version
    std::vector<Vertex> _vertices;               // the previous frame's buffer, reused to avoid allocations
    std::vector<Matrix> _boneMatrices;           // skinning matrix of each bone
    int64_t _frame = -1;
};
DESCRIBED(SkinnedMeshRenderer)

} // namespace Engine
