#include "Render/Mesh.h"

#include "Types/Describe.h"

namespace Engine {

DESCRIBE(Mesh)

void Mesh::Swap(MeshData& data, std::vector<uint32_t> partStarts) {
    if (partStarts.empty()) partStarts = {0};
    if (partStarts[0] != 0 || !std::ranges::is_sorted(partStarts) || partStarts.back() > data.indices.size())
        throw ArgumentOutOfRangeException("partStarts");
    for (const uint32_t index : data.indices)
        if (index >= data.vertices.size()) throw ArgumentOutOfRangeException("indices");
    std::swap(_data, data);
    _partStarts = std::move(partStarts);
    _skin = {};
    _version++;
}

void Mesh::SwapVertices(std::vector<Vertex>& vertices) {
    if (vertices.size() != _data.vertices.size()) throw ArgumentOutOfRangeException("vertices");
    std::swap(_data.vertices, vertices);
    _version++;
}

void Mesh::Copy(const Mesh& other) {
    MeshData data = other._data;
    Swap(data, other._partStarts);
}

void Mesh::Skin(MeshSkin skin) {
    if (!skin.weights.empty() && skin.weights.size() != _data.vertices.size())
        throw ArgumentOutOfRangeException("weights");
    for (const auto& weights : skin.weights)
        for (const auto& [bone, part] : weights)
            if (bone >= skin.bindPoses.size()) throw ArgumentOutOfRangeException("bone");
    _skin = std::move(skin);
    _version++;
}

std::pair<uint32_t, uint32_t> Mesh::Part(int32_t part) const {
    if (part < 0 || part >= PartCount()) throw ArgumentOutOfRangeException("part");
    const uint32_t start = _partStarts[part];
    return {start, (part + 1 < PartCount() ? _partStarts[part + 1] : _data.indices.size()) - start};
}

} // namespace Engine
