#pragma once
#include "Fonts/Font.h"
#include "Fonts/TextLayout.h"
#include "Ui/Graphic.h"
#include "Ui/Layout.h"

namespace Engine {

// What a label does with a text that is too large for its rectangle.
enum class TextOverflow : int32_t {
    Overflow, // draws beyond the rectangle
    Shrink,   // reduces the font size, to 70 % at most
    Ellipsis, // cuts the text and ends it in "…"
};
DESCRIBED(TextOverflow)

// Text in a rectangle.
class Label final : public Graphic, public ILayoutElement {
public:
    const String& text() const { return _text; }
    void text(const String& value) { Set(_text, value); }
    // The label's font; none uses the program's standard one.
    const Handle<Font>& font() const { return _font; }
    void font(const Handle<Font>& value) { Set(_font, value); }
    float fontSize() const { return _style.size; }
    void fontSize(float value) { Set(_style.size, value); }
    bool isBold() const { return _style.isBold; }
    void isBold(bool value) { Set(_style.isBold, value); }
    bool isUpperCase() const { return _style.isUpperCase; }
    void isUpperCase(bool value) { Set(_style.isUpperCase, value); }
    // Extra space between letters, as a fraction of the font size.
    float letterSpacing() const { return _style.letterSpacing; }
    void letterSpacing(float value) { Set(_style.letterSpacing, value); }
    // A line around the glyphs, and a shadow below them. Transparent colours, the default, draw nothing.
    Color outlineColor() const { return _outlineColor; }
    void outlineColor(const Color& value) { Set(_outlineColor, value); }
    Color shadowColor() const { return _shadowColor; }
    void shadowColor(const Color& value) { Set(_shadowColor, value); }
    TextOverflow overflow() const { return _overflow; }
    void overflow(TextOverflow value) { Set(_overflow, value); }
    // Does the label understand the tags of TextLayout?
    bool isRich() const { return _style.isRich; }
    void isRich(bool value) { Set(_style.isRich, value); }
    bool wraps() const { return _style.wraps; }
    void wraps(bool value) { Set(_style.wraps, value); }
    // Where the text lies in the rectangle: 0 is left and bottom, 1 is right and top.
    Vector2 alignment() const { return _style.alignment; }
    void alignment(Vector2 value) { Set(_style.alignment, value); }

    // As wide as the text is without wrapping, as high as it is at the present width.
    LayoutSize GetLayoutSize(Axis axis) const override;

    // Returns each character's place, from the upper left corner of the rectangle.
    const TextLayout& GetTextLayout();
    // Returns false when the text leaves the rectangle, or a word had to be broken.
    bool Fits() { return Fits(GetTextLayout()); }
    // The name of the link at a pixel of the screen; absent when there is none.
    String LinkAt(Vector2 screenPoint);

private:
    template<class T> void Set(T& member, const T& value) {
        if (member == value) return;
        member = value;
        _unwrapped.reset();
        _wrapped.reset();
        MarkChanged();
        Layout::MarkForRebuild(*this);
    }
    TextStyle GetStyle() const;
    bool Fits(const TextLayout& layout) const;
    void Shrink(TextStyle& style);
    void Cut(const TextStyle& style);
    void BuildMesh(GraphicMesh& mesh) override;
    // Adds all glyphs with their outlines, in their own colours or all in the given one.
    void AddGlyphs(GraphicMesh& mesh, Vector2 corner, std::optional<Color> solid = {}) const;

    String _text = "";
    Handle<Font> _font;
    TextStyle _style;
    Color _outlineColor{0, 0, 0, 0}, _shadowColor{0, 0, 0, 0};
    TextOverflow _overflow = TextOverflow::Overflow;
    TextLayout _layout;
    // Measured: its width without wrapping, and its height at a width.
    mutable std::optional<float> _unwrapped;
    mutable std::optional<std::pair<float, float>> _wrapped;
};
DESCRIBED(Label)

} // namespace Engine
