#pragma once
#include "Models/ModelData.h"
#include "Render/Mesh.h"

namespace Engine::Modelling {

// A piece of a model as triangles in their place, with its colours.
struct PaintedShape {
    Shape shape;
    std::vector<Vector3> colors; // of each point
    Paint paint;
    const ModelData::Piece* piece = nullptr; // of the model
    bool hasInk = false, castsShadow = false;
};

// Adds the model's shapes, without those too small to be seen at this detail. Workers may call it.
void AddPaintedShapes(std::vector<PaintedShape>& shapes, const ModelData& model, const Matrix& toWorld,
    const Palette& palette, Tessellation tessellation);

// Appends the shape's triangles and those of its points that they use, as makeVertex(index) gives them.
template<class F> void AppendShape(MeshData& mesh, const Shape& shape, F&& makeVertex) {
    std::vector<int32_t> appended(shape.points.size(), -1);
    for (const uint32_t index : shape.indices) {
        if (appended[index] < 0) {
            appended[index] = mesh.vertices.size();
            mesh.vertices.push_back(makeVertex(index));
        }
        mesh.indices.push_back(appended[index]);
    }
}

constexpr Vector3 Blend(Vector3 from, Vector3 to, float t) { return from + (to - from) * t; }
inline Color32 ToVertexColor(Vector3 color, float alpha) { return Color{color.x, color.y, color.z, alpha}; }

} // namespace Engine::Modelling
