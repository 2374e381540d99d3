#include "Render/Sprite.h"

namespace Engine {

Sprite::Sprite(Texture& texture, std::optional<Rect> rect)
    : texture(&texture), rect(rect.value_or(Rect{0, 0, float(texture.width), float(texture.height)})) {}

Rect Sprite::OuterUv() const {
    const Vector2 size = {float(texture->width), float(texture->height)};
    return {rect.x / size.x, rect.y / size.y, rect.width / size.x, rect.height / size.y};
}

Rect Sprite::InnerUv() const {
    const Vector2 size = {float(texture->width), float(texture->height)};
    const Vector2 min = rect.Min() + Vector2{border.x, border.y}, max = rect.Max() - Vector2{border.z, border.w};
    return {min.x / size.x, min.y / size.y, (max.x - min.x) / size.x, (max.y - min.y) / size.y};
}

void Sprite::AddTo(MeshData& mesh, Color32 color) const {
    const Rect uv = OuterUv();
    const uint32_t first = mesh.vertices.size();
    for (const Vector2 corner : {Vector2{0, 0}, {0, 1}, {1, 1}, {1, 0}}) {
        const Vector2 position = (corner - pivot) * rect.Size() / pixelsPerUnit;
        mesh.vertices.push_back({{position.x, position.y, 0}, uv.Min() + uv.Size() * corner, color});
    }
    mesh.AddTriangle(first, first + 1, first + 2);
    mesh.AddTriangle(first + 2, first + 3, first);
}

} // namespace Engine
