#include "Render/SkinnedMeshRenderer.h"

#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(SkinnedMeshRenderer, BASE(Renderer) FIELDS(mesh, bones, rootBone, blendShapeWeights))

Mesh* SkinnedMeshRenderer::GetMesh() {
    if (!mesh) return nullptr;
    const int64_t frame = Application::Get().GetTime().frame;
    if (std::exchange(_frame, frame) != frame) Bend();
    return &_bent;
}

void SkinnedMeshRenderer::Bend() {
    const std::pair original(mesh, mesh->Version());
    if (std::exchange(_original, original) != original) _bent.Copy(*mesh);

    const MeshSkin& skin = mesh->Skin();
    const Matrix& toWorld = Object().transform.LocalToWorld();
    _boneMatrices.assign(std::max<size_t>(skin.bindPoses.size(), 1), toWorld);
    const size_t count = std::min<size_t>(skin.bindPoses.size(), bones.Count());
    for (size_t i = 0; i < count; i++)
        if (bones[i]) _boneMatrices[i] = bones[i]->transform.LocalToWorld() * skin.bindPoses[i];

    _vertices = mesh->Data().vertices;
    for (const auto& [name, offsets] : skin.blendShapes)
        if (const float* weight = blendShapeWeights.Find(std::string_view(name)))
            for (size_t i = 0; i < std::min(offsets.size(), _vertices.size()); i++)
                _vertices[i].position += offsets[i] * (*weight / 100);
    for (size_t i = 0; i < _vertices.size(); i++) {
        Vertex& vertex = _vertices[i];
        Matrix blended = toWorld;
        if (!skin.weights.empty()) {
            blended.values.fill(0);
            for (const auto& [bone, weight] : skin.weights[i])
                for (int number = 0; number < 16 && weight > 0; number++)
                    blended.values[number] += _boneMatrices[bone].values[number] * weight;
        }
        vertex.position = blended.TransformPoint(vertex.position);
        vertex.normal = blended.TransformDirection(vertex.normal);
    }
    _bent.SwapVertices(_vertices);
}

} // namespace Engine
