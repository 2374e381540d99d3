#include "Ui/TextLabel.h"

#include "Fonts/GlyphAtlas.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(TextLabel, BASE(Graphic) PROPERTIES(text, font, fontSize, isBold, isRich, wraps, alignment))

TextStyle TextLabel::Style() const {
    TextStyle style = _style;
    style.font = _font.Get();
    style.color = color();
    return style;
}

TextLayout TextLabel::GetLayout() const { return {_text, Style(), GetRect().Size()}; }

String TextLabel::LinkAt(Vector2 worldPoint) const {
    const Vector3 point = Object().transform.WorldToLocal().TransformPoint({worldPoint.x, worldPoint.y, 0});
    const Rect rect = GetRect().rect();
    return GetLayout().LinkAt({point.x - rect.x, point.y - rect.YMax()});
}

LayoutSize TextLabel::GetLayoutSize(Axis axis) const {
    if (axis == Axis::Horizontal) return {0, TextLayout::Measure(_text, Style()).x};
    return {0, TextLayout::Measure(_text, Style(), GetRect().Size().x).y};
}

void TextLabel::BuildMesh(GraphicMesh& mesh) {
    const TextLayout layout = GetLayout();
    const Vector2 start = {GetRect().rect().x, GetRect().rect().YMax()};
    int32_t page = -1;
    for (const TextLayout::Quad& quad : layout.quads) {
        if (std::exchange(page, quad.page) != quad.page) mesh.Begin(&GlyphAtlas::Pages()[page]->texture, true);
        mesh.AddQuad(Rect::FromCorners(start + quad.min, start + quad.max), Rect::FromCorners(quad.uvMin, quad.uvMax),
            quad.color);
    }
}

} // namespace Engine
