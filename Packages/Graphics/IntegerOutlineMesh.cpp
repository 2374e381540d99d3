#include "Graphics/IntegerOutlineMesh.h"

#include "Types/Describe.h"

namespace Kvd::Qel::Graphics {

DESCRIBE(IntegerOutlineMesh,
    BASE(Component) FIELDS(modifiedSkinnedMeshRenderer, modifiedMeshFilter, _meshVertices, _meshNormals, _meshIndexes))

void IntegerOutlineMesh::CheckAndReconstructMesh() {
    if (_runtimeMesh || !(modifiedSkinnedMeshRenderer || modifiedMeshFilter)) return;
    if (_meshIndexes.IsEmpty() || _meshVertices.IsEmpty() || _meshNormals.IsEmpty()) return;
    MeshData data{{}, {_meshIndexes.begin(), _meshIndexes.end()}};
    for (int32_t i = 0; i < _meshVertices.Count(); i++)
        data.vertices.push_back({.position = _meshVertices[i], .normal = _meshNormals[i]});
    auto mesh = std::make_unique<Mesh>("Smooth");
    mesh->Swap(data);
    if (!skin.weights.empty()) mesh->Skin(skin);
    (modifiedSkinnedMeshRenderer ? modifiedSkinnedMeshRenderer->mesh : modifiedMeshFilter->mesh) = mesh.get();
    _runtimeMesh = std::move(mesh);
}

} // namespace Kvd::Qel::Graphics
