#include "Fonts/TextLayout.h"

#include "Fonts/Font.h"
#include "Fonts/RichText.h"
#include "Render/Sprite.h"
#include "Types/Utf8.h"

#include <linebreak.h>

namespace Engine {

namespace {

const Font& FontOf(const TextStyle& style) {
    static const Font standIn;
    if (style.font) return *style.font;
    return Font::standard ? *Font::standard : standIn;
}

// Fills a layout in three steps: the glyphs of each character, the lines, and then the place of everything.
class Composer {
public:
    Composer(TextLayout& layout, const TextStyle& style, Vector2 box)
        : _layout(layout), _style(style), _font(FontOf(style)), _box(box) {}

    void Compose(std::string_view text) {
        const std::vector<TextRun> runs = ReadRichText(text, _style, _layout.links);
        ReadCharacters(text, runs);
        for (const TextRun& run : runs) run.icon ? AddIcon(run) : AddGlyphs(run);
        KeepLastWords();
        BreakLines();
        Place();
    }

private:
    void ReadCharacters(std::string_view text, const std::vector<TextRun>& runs);
    void KeepUnits();
    void AddGlyphs(const TextRun& run);
    void AddGlyphs(std::string_view word, const TextRun& run);
    void AddIcon(const TextRun& run);
    void KeepLastWords();
    void BreakLines();
    void AddLine(int32_t first, int32_t end);
    void Place();

    TextLayout& _layout;
    const TextStyle& _style;
    const Font& _font;
    const Vector2 _box;

    // Of each character.
    std::vector<uint32_t> _codes;
    std::vector<char> _breaks; // after it: as linebreak.h has them
    std::vector<float> _widths, _sizes;
};

void Composer::ReadCharacters(std::string_view text, const std::vector<TextRun>& runs) {
    _codes.reserve(text.size());
    _layout.characters.Reserve(text.size());
    const char* read = text.data();
    int32_t index = 0;
    for (const TextRun& run : runs) {
        const char *at = run.text.data(), *const end = at + run.text.size();
        index += Utf8::Length({read, at});
        while (at != end) {
            const char32_t code = Utf8::Next(at, end);
            _codes.push_back(code);
            _sizes.push_back(run.size);
            _layout.characters.Add({.index = index, .link = run.link});
            index += code > 0xFFFF ? 2 : 1;
        }
        read = end;
    }
    static const bool isReady = (init_linebreak(), true);
    _breaks.resize(_codes.size());
    if (isReady) set_linebreaks_utf32(_codes.data(), _codes.size(), "", _breaks.data());
    KeepUnits();
}

// A number stays in the line of a unit of one letter, such as "2.5 m".
void Composer::KeepUnits() {
    const auto isLetter = [&](size_t i) { return i < _codes.size() && _codes[i] < 0x80 && std::isalpha(_codes[i]); };
    for (size_t i = 1; i < _codes.size(); i++)
        if (_codes[i] == ' ' && _codes[i - 1] < 0x80 && std::isdigit(_codes[i - 1]) && isLetter(i + 1) &&
            !isLetter(i + 2))
            _breaks[i] = LINEBREAK_NOBREAK;
}

void Composer::AddGlyphs(const TextRun& run) {
    const char *start = run.text.data(), *const end = start + run.text.size();
    size_t character = _widths.size();
    for (const char* at = start; at != end;) {
        Utf8::Next(at, end);
        if (_breaks[character++] == LINEBREAK_NOBREAK && at != end) continue;
        AddGlyphs({start, at}, run);
        start = at;
    }
}

void Composer::AddGlyphs(std::string_view word, const TextRun& run) {
    const String upper = _style.isUpperCase ? String(word).ToUpper() : String();
    const ShapedText& shaped = _font.Shape(_style.isUpperCase ? upper.View() : word, run.isBold);
    const GlyphPicture* glyph = shaped.glyphs.data();
    for (const ShapedText::Character& part : shaped.characters) {
        TextLayout::Character& character = _layout.characters[_widths.size()];
        character.firstQuad = _layout.quads.Count();
        character.quadCount = part.glyphs;
        _widths.push_back((part.width + (part.width > 0 ? _style.letterSpacing : 0)) * run.size);
        for (const GlyphPicture* end = glyph + part.glyphs; glyph != end; glyph++)
            _layout.quads.Add(
                {glyph->min * run.size, glyph->max * run.size, glyph->uvMin, glyph->uvMax, run.color, glyph->page});
    }
}

void Composer::AddIcon(const TextRun& run) {
    constexpr float height = 1.2f, descent = 0.25f; // in ems
    const Vector2 size = run.icon->rect.Size() * (height * run.size / run.icon->rect.height);
    const Vector2 min{0, -descent * run.size};
    _layout.icons.Add({run.icon, static_cast<int32_t>(_widths.size()), min, min + size});
    _widths.push_back(size.x);
}

// A short word doesn't stand alone in the last line of a paragraph if that one has room for the word before it, too,
// and no shorter one is left alone above.
void Composer::KeepLastWords() {
    const auto measure = [&](size_t first, size_t end) {
        return std::accumulate(_widths.begin() + first, _widths.begin() + end, 0.0f);
    };
    size_t start = 0, former = 0, last = 0; // where the paragraph and its last two words begin
    for (size_t i = 0; i < _codes.size(); i++) {
        if (_breaks[i] == LINEBREAK_MUSTBREAK || i + 1 == _codes.size()) {
            const float width = measure(last, i + 1);
            if (last > former && width < _box.x / 2 && width <= measure(start, former) &&
                measure(former, i + 1) <= _box.x)
                _breaks[last - 1] = LINEBREAK_NOBREAK;
            start = former = last = i + 1;
        } else if (_breaks[i] == LINEBREAK_ALLOWBREAK && _codes[i] == ' ') {
            former = std::exchange(last, i + 1);
        }
    }
}

void Composer::BreakLines() {
    // A box that was made as wide as the text may have lost a little on the way.
    constexpr float tolerance = 0.01f;
    const float limit = _style.wraps ? _box.x + tolerance : std::numeric_limits<float>::infinity();
    const int32_t count = _codes.size();
    int32_t first = 0, lastBreak = 0;
    float width = 0;
    for (int32_t i = 0; i < count; i++) {
        width += _widths[i];
        if (width > limit && i > first && _codes[i] > ' ') {
            const int32_t end = lastBreak > first ? lastBreak : i;
            _layout.breaksWord |= lastBreak <= first;
            AddLine(first, end);
            first = end;
            i = end - 1;
            width = 0;
        } else if (_breaks[i] == LINEBREAK_MUSTBREAK || i + 1 == count) { // not all versions break at the end
            AddLine(first, i + 1);
            first = i + 1;
            width = 0;
        } else if (_breaks[i] == LINEBREAK_ALLOWBREAK) {
            lastBreak = i + 1;
        }
    }
    if (count == 0 || _codes.back() == '\n') AddLine(count, count);
}

// Below the others, in a box that begins with the text.
void Composer::AddLine(int32_t first, int32_t end) {
    float width = 0, visible = 0, size = 0;
    for (int32_t i = first; i < end; i++) {
        width += _widths[i];
        if (_codes[i] > ' ') visible = width;
        size = std::max(size, _sizes[i]);
    }
    if (first == end) size = _sizes.empty() ? _style.size : _sizes.back();

    float x = std::isfinite(_box.x) ? (_box.x - visible) * _style.alignment.x : 0;
    for (int32_t i = first; i < end; i++) {
        TextLayout::Character& character = _layout.characters[i];
        character.line = _layout.lines.Count();
        character.left = x;
        x += _widths[i];
        character.right = x;
    }

    const FontFace& face = _font.Face(_style.isBold);
    const float top = -_layout.size.y, baseline = top - face.ascender * size, bottom = baseline + face.descender * size;
    _layout.lines.Add({first, end - first, top, baseline, bottom});
    _layout.size = {std::max(_layout.size.x, visible), -bottom};
}

void Composer::Place() {
    const float down = (_box.y - _layout.size.y) * (1 - _style.alignment.y);
    for (TextLayout::Line& line : _layout.lines) {
        line.top -= down;
        line.baseline -= down;
        line.bottom -= down;
        for (int32_t i = 0; i < line.characterCount; i++) {
            const TextLayout::Character& character = _layout.characters[line.firstCharacter + i];
            const Vector2 position{character.left, line.baseline};
            for (int32_t j = 0; j < character.quadCount; j++) {
                TextLayout::Quad& quad = _layout.quads[character.firstQuad + j];
                quad.min += position;
                quad.max += position;
            }
        }
    }
    for (TextLayout::Icon& icon : _layout.icons) {
        const TextLayout::Character& character = _layout.characters[icon.character];
        const Vector2 position{character.left, _layout.lines[character.line].baseline};
        icon.min += position;
        icon.max += position;
    }
}

} // namespace

TextLayout::TextLayout(const String& text, const TextStyle& style, Vector2 box) {
    Composer(*this, style, box).Compose(text);
}

Vector2 TextLayout::Measure(const String& text, const TextStyle& style, float width) {
    return TextLayout(text, style, {width, 0}).size;
}

String TextLayout::LinkAt(Vector2 point) const {
    for (const Character& character : characters) {
        const Line& line = lines[character.line];
        if (character.link >= 0 && point.x >= character.left && point.x < character.right && point.y <= line.top &&
            point.y > line.bottom)
            return links[character.link];
    }
    return nullptr;
}

} // namespace Engine
