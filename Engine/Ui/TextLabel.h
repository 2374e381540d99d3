#pragma once
#include "Fonts/Font.h"
#include "Fonts/TextLayout.h"
#include "Ui/Graphic.h"
#include "Ui/Layout.h"

namespace Engine {

// Text in its rectangle; what has no room there goes on outside.
class TextLabel final : public Graphic, public ILayoutElement {
public:
    const String& text() const { return _text; }
    void text(const String& value) { Set(_text, value); }
    // None is the standard one.
    const Handle<Font>& font() const { return _font; }
    void font(const Handle<Font>& value) { Set(_font, value); }
    float fontSize() const { return _style.size; }
    void fontSize(float value) { Set(_style.size, value); }
    bool isBold() const { return _style.isBold; }
    void isBold(bool value) { Set(_style.isBold, value); }
    // Does it understand tags?
    bool isRich() const { return _style.isRich; }
    void isRich(bool value) { Set(_style.isRich, value); }
    bool wraps() const { return _style.wraps; }
    void wraps(bool value) { Set(_style.wraps, value); }
    // In the rectangle: 0 is left and bottom, 1 is right and top.
    Vector2 alignment() const { return _style.alignment; }
    void alignment(Vector2 value) { Set(_style.alignment, value); }

    // Where every character stands, from the upper left corner of the rectangle.
    TextLayout GetLayout() const;
    // The link at this place of the world; absent when there is none.
    String LinkAt(Vector2 worldPoint) const;

    // It prefers the width of its longest line, and the height that it has when wrapped at its present width.
    LayoutSize GetLayoutSize(Axis axis) const override;

private:
    template<class T> void Set(T& member, const T& value) {
        if (member == value) return;
        member = value;
        MarkChanged();
        Layout::MarkForRebuild(*this);
    }
    TextStyle Style() const;
    void BuildMesh(GraphicMesh& mesh) override;

    String _text;
    Handle<Font> _font;
    TextStyle _style; // but for font and colour
};
DESCRIBED(TextLabel)

} // namespace Engine
