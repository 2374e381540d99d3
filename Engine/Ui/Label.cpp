#include "Ui/Label.h"

#include "Fonts/GlyphAtlas.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(Label, BASE(Graphic) PROPERTIES(text, font, fontSize, isBold, isRich, wraps, alignment))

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

void Label::BuildMesh(GraphicMesh& mesh) {
    const Rect place = GetRect().rect();
    _layout = TextLayout(_text, GetStyle(), place.Size());
    const Vector2 corner = {place.x, place.YMax()};
    int32_t page = -1;
    for (const TextLayout::Quad& quad : _layout.quads) {
        if (std::exchange(page, quad.page) != quad.page) mesh.Begin(&GlyphAtlas::Pages()[page]->texture, true);
        mesh.AddQuad(Rect::FromCorners(corner + quad.min, corner + quad.max), Rect::FromCorners(quad.uvMin, quad.uvMax),
            quad.color);
    }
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
