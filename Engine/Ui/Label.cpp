#include "Ui/Label.h"

#include "Fonts/GlyphAtlas.h"
#include "Render/Sprite.h"
#include "Types/Describe.h"

namespace Engine {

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
    const Rect place = GetRect().rect();
    TextStyle style = GetStyle();
    _layout = TextLayout(_text, style, place.Size());
    if (_overflow == TextOverflow::Shrink) Shrink(style);
    if (_overflow == TextOverflow::Ellipsis && !Fits(_layout)) Cut(style);

    constexpr float outlineSwell = 0.36f, shadowDrop = 0.08f; // fractions of the distance range and of the font size
    const Vector2 corner = {place.x, place.YMax()};
    const float swell = _outlineColor.a > 0 ? outlineSwell : 0;
    if (_shadowColor.a > 0) AddGlyphs(mesh, corner - Vector2{0, shadowDrop * style.size}, _shadowColor, swell);
    if (_outlineColor.a > 0) AddGlyphs(mesh, corner, _outlineColor, swell);
    AddGlyphs(mesh, corner);
    for (const TextLayout::Icon& icon : _layout.icons) {
        mesh.Begin(icon.sprite->texture);
        mesh.AddQuad(
            Rect::FromCorners(corner + icon.min, corner + icon.max), icon.sprite->OuterUv(), Color{1, 1, 1, color().a});
    }
}

void Label::AddGlyphs(GraphicMesh& mesh, Vector2 corner, std::optional<Color> solid, float swell) const {
    if (solid) solid->a *= color().a;
    const size_t first = mesh.vertices.size();
    int32_t page = -1;
    for (const TextLayout::Quad& quad : _layout.quads) {
        if (std::exchange(page, quad.page) != quad.page) mesh.Begin(&GlyphAtlas::Pages()[page]->texture, true);
        mesh.AddQuad(Rect::FromCorners(corner + quad.min, corner + quad.max), Rect::FromCorners(quad.uvMin, quad.uvMax),
            solid ? Color32(*solid) : quad.color);
    }
    for (size_t i = first; i < mesh.vertices.size(); i++) mesh.vertices[i].normal.z = swell;
}

const TextLayout& Label::GetTextLayout() {
    GetMesh();
    return _layout;
}

String Label::LinkAt(Vector2 screenPoint) {
    const Vector3 point = Object().transform.WorldToLocal().TransformPoint({screenPoint.x, screenPoint.y});
    const Rect place = GetRect().rect();
    return GetTextLayout().LinkAt({point.x - place.x, point.y - place.YMax()});
}

} // namespace Engine
