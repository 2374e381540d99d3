#include "Ui/Image.h"

#include "Types/Describe.h"
#include "Ui/Canvas.h"

#include <numbers>

namespace Engine {

DESCRIBE(ImageType, VALUES(Simple, Sliced, Filled, Covering, Fitting, Radial, Rim, Rays))
DESCRIBE(Image, BASE(Graphic) PROPERTIES(sprite, type, fillAmount, fillOrigin))
DESCRIBE(RawImage, BASE(Graphic) PROPERTIES(texture, uvRect))

namespace {

// The direction after this part of a turn, clockwise from the top.
Vector2 DirectionAt(float turn) {
    constexpr float round = 2 * std::numbers::pi_v<float>;
    return {std::sin(turn * round), std::cos(turn * round)};
}

// Where a ray from the middle of a unit square leaves it.
Vector2 OnEdge(Vector2 direction) {
    return Vector2{0.5f, 0.5f} + direction / (2 * std::max(std::abs(direction.x), std::abs(direction.y)));
}

} // namespace

void Image::sprite(const Handle<Sprite>& value) {
    if (_sprite == value) return;
    _sprite = value;
    MarkChanged();
    Layout::MarkForRebuild(*this);
}

float Image::PixelsPerUnit() const {
    const Canvas* canvas = GetCanvas();
    return std::max(_sprite->pixelsPerUnit / (canvas ? canvas->RootCanvas().referencePixelsPerUnit() : 100), 0.001f);
}

LayoutSize Image::GetLayoutSize(Axis axis) const {
    if (!_sprite) return {0, 0};
    return {0, Along(axis, _sprite->rect.Size()) / PixelsPerUnit()};
}

void Image::BuildMesh(GraphicMesh& mesh) {
    if (!_sprite) {
        if (_type == ImageType::Fitting || _type == ImageType::Covering) return;
        mesh.Begin({});
    } else {
        mesh.Begin(_sprite->texture);
        if (_type == ImageType::Sliced) return AddSliced(mesh);
        if (_type == ImageType::Covering) return AddCovering(mesh);
        if (_type == ImageType::Fitting) return AddFitting(mesh);
    }
    if (_type == ImageType::Radial) return AddRadial(mesh);
    if (_type == ImageType::Rim) return AddRim(mesh);
    if (_type == ImageType::Rays) return AddRays(mesh);
    AddFilled(mesh);
}

void Image::AddFilled(GraphicMesh& mesh) const {
    const float fraction = _type == ImageType::Filled ? _fillAmount : 1;
    if (fraction == 0) return;
    const auto cut = [&](Rect whole) {
        const bool isWide = _fillOrigin == RectEdge::Left || _fillOrigin == RectEdge::Right;
        float& start = isWide ? whole.x : whole.y;
        float& length = isWide ? whole.width : whole.height;
        if (_fillOrigin == RectEdge::Right || _fillOrigin == RectEdge::Top) start += length * (1 - fraction);
        length *= fraction;
        return whole;
    };
    mesh.AddQuad(cut(GetRect().rect()), cut(_sprite ? _sprite->OuterUv() : Rect{0, 0, 1, 1}), color());
}

void Image::AddCovering(GraphicMesh& mesh) const {
    const Rect rect = GetRect().rect();
    const Vector2 scale = {rect.width / _sprite->rect.width, rect.height / _sprite->rect.height};
    const float larger = std::max(scale.x, scale.y);
    if (!(larger > 0)) return;
    const Rect uv = _sprite->OuterUv();
    const Vector2 seen = {uv.width * scale.x / larger, uv.height * scale.y / larger};
    mesh.AddQuad(rect, {uv.x + (uv.width - seen.x) / 2, uv.y + (uv.height - seen.y) / 2, seen.x, seen.y}, color());
}

void Image::AddFitting(GraphicMesh& mesh) const {
    const Rect rect = GetRect().rect();
    const float scale = std::min(rect.width / _sprite->rect.width, rect.height / _sprite->rect.height);
    const Vector2 half = _sprite->rect.Size() * (scale / 2);
    if (scale > 0)
        mesh.AddQuad(Rect::FromCorners(rect.Center() - half, rect.Center() + half), _sprite->OuterUv(), color());
}

void Image::AddVertex(GraphicMesh& mesh, Vector2 part) const {
    const Rect rect = GetRect().rect(), uv = _sprite ? _sprite->OuterUv() : Rect{0, 0, 1, 1};
    const Vector2 position = rect.Min() + rect.Size() * part;
    mesh.vertices.push_back({{position.x, position.y}, uv.Min() + uv.Size() * part, color(), {}});
}

// A fan around the middle, with a triangle for each eighth of a turn.
void Image::AddRadial(GraphicMesh& mesh) const {
    const uint32_t middle = mesh.vertices.size();
    AddVertex(mesh, {0.5f, 0.5f});
    AddVertex(mesh, OnEdge(DirectionAt(0)));
    for (uint32_t eighth = 0; eighth < _fillAmount * 8; eighth++) {
        AddVertex(mesh, OnEdge(DirectionAt(std::min((eighth + 1) / 8.0f, _fillAmount))));
        mesh.AddTriangle(middle, middle + eighth + 1, middle + eighth + 2);
    }
}

// A ring of pieces around a polygon that is nearly a circle, within which the picture is empty.
void Image::AddRim(GraphicMesh& mesh) const {
    constexpr float radius = 0.36f; // of the polygon's corners, as a fraction of the size
    constexpr uint32_t pieces = 16; // a multiple of 8: there are pieces that end in the corners of the picture
    const uint32_t first = mesh.vertices.size();
    for (uint32_t piece = 0; piece <= pieces; piece++) {
        const Vector2 direction = DirectionAt(float(piece) / pieces);
        AddVertex(mesh, Vector2{0.5f, 0.5f} + direction * radius);
        AddVertex(mesh, OnEdge(direction));
        if (piece == 0) continue;
        const uint32_t inner = first + piece * 2;
        mesh.AddTriangle(inner - 2, inner - 1, inner + 1);
        mesh.AddTriangle(inner + 1, inner, inner - 2);
    }
}

// A star with a narrow margin around each ray. It has half as many pixels as the whole rectangle.
void Image::AddRays(GraphicMesh& mesh) const {
    constexpr uint32_t rays = 12, corners = rays * 3;
    constexpr float notch = 0.08f, side = 0.07f; // from the middle, and from the end of a ray, as fractions of the size
    constexpr Vector2 center = {0.5f, 0.5f};
    const uint32_t middle = mesh.vertices.size();
    AddVertex(mesh, center);
    for (uint32_t ray = 0; ray < rays; ray++) {
        const Vector2 direction = DirectionAt(float(ray) / rays), end = center + direction / 2,
                      across = Vector2{direction.y, -direction.x} * side;
        AddVertex(mesh, center + DirectionAt((ray - 0.5f) / rays) * notch);
        AddVertex(mesh, end - across);
        AddVertex(mesh, end + across);
    }
    for (uint32_t corner = 0; corner < corners; corner++)
        mesh.AddTriangle(middle, middle + 1 + corner, middle + 1 + (corner + 1) % corners);
}

void Image::AddSliced(GraphicMesh& mesh) const {
    const Rect rect = GetRect().rect(), outer = _sprite->OuterUv(), inner = _sprite->InnerUv();
    // Where the four lines lie on one axis; borders that have no room shrink together.
    const auto lines = [](float start, float length, float first, float second) {
        const float fit = first + second > length ? length / (first + second) : 1;
        return std::array{start, start + first * fit, start + length - second * fit, start + length};
    };
    const Vector4 border = _sprite->border;
    const float unit = PixelsPerUnit();
    const std::array x = lines(rect.x, rect.width, border.x / unit, border.z / unit);
    const std::array y = lines(rect.y, rect.height, border.y / unit, border.w / unit);
    const std::array u = {outer.x, inner.x, inner.XMax(), outer.XMax()};
    const std::array v = {outer.y, inner.y, inner.YMax(), outer.YMax()};
    mesh.vertices.reserve(9 * 4);
    mesh.indices.reserve(9 * 6);
    for (int row = 0; row < 3; row++)
        for (int column = 0; column < 3; column++) {
            const Rect part = Rect::FromCorners({x[column], y[row]}, {x[column + 1], y[row + 1]});
            if (part.IsEmpty()) continue;
            mesh.AddQuad(part, Rect::FromCorners({u[column], v[row]}, {u[column + 1], v[row + 1]}), color());
        }
}

void RawImage::texture(const Handle<Texture>& value) {
    if (_texture == value) return;
    _texture = value;
    MarkChanged();
}

void RawImage::uvRect(const Rect& value) {
    if (_uvRect == value) return;
    _uvRect = value;
    MarkChanged();
}

void RawImage::BuildMesh(GraphicMesh& mesh) {
    mesh.Begin(_texture);
    mesh.AddQuad(GetRect().rect(), _uvRect, color());
}

} // namespace Engine
