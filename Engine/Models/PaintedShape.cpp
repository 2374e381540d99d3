#include "Models/PaintedShape.h"

namespace Engine::Modelling {

void AddPaintedShapes(std::vector<PaintedShape>& shapes, const ModelData& model, const Matrix& toWorld,
    const Palette& palette, Tessellation tessellation) {
    // In metres, and as parts of a small model, which is not seen from afar at all.
    constexpr float smallestSizes[DetailCount] = {0, 0.16f, 0.3f}, smallestInked = 0.2f;
    const float smallest = smallestSizes[tessellation.detail] * std::min(Length(model.bounds.size()) / 2, 1.0f);

    for (const ModelData::Piece& piece : model.shapes) {
        const Statement& line = *piece.line;
        Paint paint = palette.Find(piece.lowerPaint).value_or(Paint());
        paint.glows |= line.Has("glow");
        paint.gloss = line.Number("gloss", paint.gloss);

        const Shape shape = MakeShape(line, tessellation);
        const Aabb bounds = shape.Bounds();
        const float size = Length(piece.place.TransformDirection(bounds.size()));
        if (!paint.glows && size < smallest) continue;

        const bool hasInk = line.Has("ink") || (!paint.glows && !line.Has("noink") && size > smallestInked);
        PaintedShape& painted = shapes.emplace_back(PaintedShape{shape.Transformed(toWorld * piece.place), {}, paint,
            &piece, hasInk, !paint.glows && !line.Has("noshadow")});
        const Vector3 upper = palette.ColorOf(piece.upperPaint);
        for (const Vector3 point : shape.points)
            painted.colors.push_back(
                Blend(paint.color, upper, (point.y - bounds.min.y) / std::max(bounds.size().y, 1e-5f)));
    }
}

} // namespace Engine::Modelling
