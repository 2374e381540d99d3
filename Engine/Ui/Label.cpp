#include "Ui/Label.h"

#include "Fonts/GlyphAtlas.h"
#include "Render/Sprite.h"
#include "Types/Describe.h"
#include "Types/Numbers.h"

namespace Engine {

namespace {

// Returns the colour as CanvasDraw says.
float PackOutline(const Color& color) {
    int32_t packed = 0;
    for (const float channel : {color.r, color.g, color.b, color.a})
        packed = packed << 6 | static_cast<int32_t>(Clamp01(channel) * 63 + 0.5f);
    return static_cast<float>(packed);
}

// Cuts the outline of a glyph where it would cover the glyph before it, which ends at `before`. Returns its own end.
float KeepOff(TextLayout::Quad& quad, float before) {
    const float scale = (quad.max.x - quad.min.x) / (quad.uvMax.x - quad.uvMin.x);
    const float margin = GlyphPage::Range / 2 / GlyphPage::Size * scale;
    if (before > quad.min.x && before <= quad.min.x + margin) {
        quad.uvMin.x += (before - quad.min.x) / scale;
        quad.min.x = before;
    }
    return quad.max.x - margin;
}

} // namespace

DESCRIBE(TextOverflow, VALUES(Overflow, Shrink, Ellipsis))
DESCRIBE(Label, BASE(Graphic) PROPERTIES(text, font, fontSize, isBold, isUpperCase, letterSpacing, outlineColor,
                    shadowColor, overflow, isRich, wraps, alignment))

TextStyle Label::GetStyle() const {
    TextStyle style = _style;
    style.font = _font.Get();
    style.color = color();
    return style;
}

LayoutSize Label::GetLayoutSize(Axis axis) const {
    if (axis == Axis::Horizontal) {
        if (!_unwrapped) _unwrapped = TextLayout::Measure(_text, GetStyle()).x;
        return {0, *_unwrapped};
    }
    const float width = GetRect().Size().x;
    if (!_wrapped || _wrapped->first != width) _wrapped = {width, TextLayout::Measure(_text, GetStyle(), width).y};
    return {0, _wrapped->second};
}

bool Label::Fits(const TextLayout& layout) const {
    constexpr float tolerance = 0.5f;
    const Vector2 room = GetRect().Size();
    return layout.characters.IsEmpty() ||
           (!layout.breaksWord && layout.size.x <= room.x + tolerance && layout.size.y <= room.y + tolerance);
}

void Label::Shrink(TextStyle& style) {
    constexpr int32_t steps = 6;
    constexpr float step = 0.05f;
    for (int32_t i = 1; i <= steps && !Fits(_layout); i++) {
        style.size = _style.size * (1 - step * i);
        _layout = TextLayout(_text, style, GetRect().Size());
    }
}

void Label::Cut(const TextStyle& style) {
    const List<TextLayout::Character> whole = _layout.characters.Clone();
    const auto cutAt = [&](int32_t character) {
        return TextLayout(_text.Substring(0, whole[character].index).Trim() + "…", style, GetRect().Size());
    };
    int32_t fitting = 0, tooLong = whole.Count();
    while (tooLong - fitting > 1) {
        const int32_t middle = (fitting + tooLong) / 2;
        (Fits(cutAt(middle)) ? fitting : tooLong) = middle;
    }
    _layout = cutAt(fitting);
}

void Label::BuildMesh(GraphicMesh& mesh) {
    const Rect rect = GetRect().rect();
    TextStyle style = GetStyle();
    _layout = TextLayout(_text, style, rect.Size());
    if (_overflow == TextOverflow::Shrink) Shrink(style);
    if (_overflow == TextOverflow::Ellipsis && !Fits(_layout)) Cut(style);

    constexpr float shadowDrop = 0.08f; // a fraction of the font size
    const Vector2 corner = {rect.x, rect.YMax()};
    if (_shadowColor.a > 0) AddGlyphs(mesh, corner - Vector2{0, shadowDrop * style.size}, _shadowColor);
    AddGlyphs(mesh, corner);
    for (const TextLayout::Icon& icon : _layout.icons) {
        mesh.Begin(icon.sprite->texture);
        mesh.AddQuad(
            Rect::FromCorners(corner + icon.min, corner + icon.max), icon.sprite->OuterUv(), Color{1, 1, 1, color().a});
    }
}

void Label::AddGlyphs(GraphicMesh& mesh, Vector2 corner, std::optional<Color> solid) const {
    const bool hasOutline = _outlineColor.a > 0;
    const float outline = hasOutline ? PackOutline(solid.value_or(_outlineColor)) : 0;
    if (solid) solid->a *= color().a;
    const size_t first = mesh.vertices.size();
    int32_t page = -1;
    float drawnTo = -std::numeric_limits<float>::infinity();
    for (TextLayout::Quad quad : _layout.quads) {
        if (std::exchange(page, quad.page) != quad.page) mesh.Begin(&GlyphAtlas::Pages()[page]->texture, true);
        if (hasOutline) drawnTo = KeepOff(quad, drawnTo);
        mesh.AddQuad(Rect::FromCorners(corner + quad.min, corner + quad.max), Rect::FromCorners(quad.uvMin, quad.uvMax),
            solid ? Color32(*solid) : quad.color);
    }
    for (size_t i = first; i < mesh.vertices.size(); i++) mesh.vertices[i].normal.z = outline;
}

const TextLayout& Label::GetTextLayout() {
    GetMesh();
    return _layout;
}

String Label::LinkAt(Vector2 screenPoint) {
    const Vector3 point = Object().transform.WorldToLocal().TransformPoint({screenPoint.x, screenPoint.y});
    const Rect rect = GetRect().rect();
    return GetTextLayout().LinkAt({point.x - rect.x, point.y - rect.YMax()});
}

} // namespace Engine
