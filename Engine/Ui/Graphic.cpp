#include "Ui/Graphic.h"

#include "Fonts/GlyphAtlas.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(Graphic, BASE(Component) PROPERTIES(color, material, glows) FIELDS(catchesPointer))

namespace {

Vector2 Flat(Vector3 point) { return {point.x, point.y}; }

} // namespace

void GraphicMesh::Begin(const Handle<Texture>& texture, bool isText) {
    parts.push_back({static_cast<uint32_t>(indices.size()), texture, isText});
}

void GraphicMesh::AddQuad(const Rect& rect, const Rect& uv, Color32 color) {
    const uint32_t first = vertices.size();
    const bool isText = !parts.empty() && parts.back().isText;
    const Vector3 kind = {
        isText ? GlyphPage::Range / GlyphPage::Size * rect.width / uv.width : 0}; // as CanvasDraw says
    vertices.push_back({{rect.x, rect.y}, uv.Min(), color, kind});
    vertices.push_back({{rect.x, rect.YMax()}, {uv.x, uv.YMax()}, color, kind});
    vertices.push_back({{rect.XMax(), rect.YMax()}, uv.Max(), color, kind});
    vertices.push_back({{rect.XMax(), rect.y}, {uv.XMax(), uv.y}, color, kind});
    AddTriangle(first, first + 1, first + 2);
    AddTriangle(first + 2, first + 3, first);
}

RectTransform& Graphic::GetRect() const {
    if (auto* rect = Object().GetComponent<RectTransform>()) return *rect;
    throw InvalidOperationException("What is shown needs a rectangle: " + Object().Path());
}

void Graphic::color(const Color& value) {
    if (_color == value) return;
    _color = value;
    MarkChanged();
}

void Graphic::material(const Handle<Material>& value) {
    if (_material == value) return;
    _material = value;
    MarkCanvas();
}

void Graphic::glows(bool value) {
    if (std::exchange(_glows, value) != value) MarkCanvas();
}

void Graphic::MarkChanged() {
    _isMeshOld = true;
    MarkCanvas();
}

void Graphic::OnEnable() {
    GetRect()._graphic = this;
    _isMeshOld |= GetRect().rect() != _shape; // it got no notice while it was disabled
    CanvasElement::OnEnable();
}

void Graphic::OnDisable() {
    if (auto* rect = Object().GetComponent<RectTransform>()) rect->_graphic = nullptr;
    _seen = {};
    CanvasElement::OnDisable();
}

void Graphic::SetTint(const Color& tint) {
    _tint = tint;
    MarkCanvas();
}

void Graphic::CrossFadeColor(const Color& target, float duration, bool ignoresTimeScale, bool withOpacity) {
    Fade({target.r, target.g, target.b, withOpacity ? target.a : _tint.a}, duration, ignoresTimeScale).Detach();
}

void Graphic::CrossFadeAlpha(float opacity, float duration, bool ignoresTimeScale) {
    Fade({_tint.r, _tint.g, _tint.b, opacity}, duration, ignoresTimeScale).Detach();
}

Async<> Graphic::Fade(Color target, float duration, bool ignoresTimeScale) {
    const int32_t turn = ++_fades;
    const Color start = _tint;
    for (float passed = 0; passed < duration && start != target;) {
        co_await Application::Get().NextFrame();
        if (turn != _fades) co_return;
        const Time& time = Application::Get().GetTime();
        passed += ignoresTimeScale ? time.unscaledDelta : time.delta;
        SetTint(Lerp(start, target, std::min(passed / duration, 1.0f)));
    }
    if (_tint != target) SetTint(target);
}

void Graphic::BuildMesh(GraphicMesh& mesh) {
    mesh.Begin({});
    mesh.AddQuad(GetRect().rect(), {0, 0, 1, 1}, _color);
}

const GraphicMesh& Graphic::GetMesh() {
    if (!std::exchange(_isMeshOld, false)) return _mesh;
    _mesh.Clear();
    _shape = GetRect().rect();
    bool isWhole = false;
    Guard([&] {
        BuildMesh(_mesh);
        for (const auto& component : Object().Components())
            if (auto* effect = component->IsActive() ? component->As<IMeshEffect>() : nullptr)
                effect->ModifyMesh(_mesh);
        isWhole = true;
    });
    if (!isWhole) _mesh.Clear(); // the other graphics stay visible

    Vector2 min, max;
    if (!_mesh.vertices.empty()) max = min = Flat(_mesh.vertices[0].position);
    for (const Vertex& vertex : _mesh.vertices) {
        min = Min(min, Flat(vertex.position));
        max = Max(max, Flat(vertex.position));
    }
    _extent = Rect::FromCorners(min, max);
    return _mesh;
}

} // namespace Engine
