#include "Render/Sprite.h"

#include "Files/ContentFile.h"
#include "Files/Files.h"
#include "Scene/Application.h"
#include "Scene/AssetReader.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(Sprite, FIELDS(texture, rect, pivot, border, padding, pixelsPerUnit))
static const AssetKind spriteKind{Tag<Sprite>()};

Sprite::Sprite(Texture& texture, Rect rect) : texture(&texture), rect(rect) {
    if (rect.IsEmpty()) this->rect = {0, 0, float(texture.width), float(texture.height)};
}

Sprite::Sprite(const String& path) {
    const auto isWritten = [](const String& name) { return Files::Exists(ContentFile(name + ".json")); };
    if (const String written = isWritten(path) ? path : Texture::DrawnFolder + path; isWritten(written)) {
        const AuthoredFile file = ReadContent(written);
        AssetReader(file).ReadInto(file.Root(), TypeOf<Sprite>(), this);
        if (!texture) file.Fail(file.Root(), "A sprite needs a texture.");
    } else {
        texture = static_cast<Texture*>(Application::Get().GetAssets().Load(TypeOf<Texture>(), path));
    }
    if (rect.IsEmpty()) rect = {0, 0, float(texture->width), float(texture->height)};
}

Sprite::Sprite() : Sprite(Application::Get().GetAssets().Get<Texture>(nullptr)) {}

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
