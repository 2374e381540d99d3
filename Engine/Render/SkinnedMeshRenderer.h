#pragma once
#include "Render/Renderer.h"
#include "Types/List.h"

namespace Engine {

class SceneObject;

// Shows a mesh that bends with bones.
class SkinnedMeshRenderer final : public Renderer {
public:
    Handle<Mesh> mesh; // with a skin
    // The objects that it follows, in the order of the skin. What follows one that is missing stays with its own
    // object.
    List<Handle<SceneObject>> bones;
    Handle<SceneObject> rootBone;         // the topmost of them, by which others know the skeleton
    Map<String, float> blendShapeWeights; // in percent, by the name of the shape

    Mesh* GetMesh() override;

private:
    void Bend();

    Mesh _bent;
    std::pair<Handle<Mesh>, uint32_t> _original; // that it was made from, with its version
    std::vector<Vertex> _vertices;               // of the frame before, for their memory
    std::vector<Matrix> _places;                 // from the mesh to where each bone has it
    int64_t _frame = -1;
};
DESCRIBED(SkinnedMeshRenderer)

} // namespace Engine
