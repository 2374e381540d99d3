#pragma once
#include "Render/MeshRenderer.h"
#include "Render/SkinnedMeshRenderer.h"

namespace Kvd::Qel::Graphics {

// Gives a second renderer of a model, which draws its outline, a mesh with smooth normals from baked data. It is for
// plain meshes: a Figure has its ink. Not used by the game.
class IntegerOutlineMesh final : public Component {
public:
    // The skinned renderer gets the mesh if both are set.
    Handle<SkinnedMeshRenderer> modifiedSkinnedMeshRenderer;
    Handle<MeshRenderer> modifiedMeshFilter;
    List<Vector3> _meshVertices, _meshNormals;
    List<int32_t> _meshIndexes; // three for each triangle
    MeshSkin skin;              // empty for a rigid mesh

    // Builds the mesh unless it has one, or lacks a renderer or data.
    void CheckAndReconstructMesh();
    void CleanMesh() { _runtimeMesh = nullptr; }

private:
    void Awake() override { CheckAndReconstructMesh(); }
    void OnDestroy() override { CleanMesh(); }

    std::unique_ptr<Mesh> _runtimeMesh;
};
DESCRIBED(IntegerOutlineMesh)

} // namespace Kvd::Qel::Graphics
