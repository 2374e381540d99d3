#pragma once
#include "Types/List.h"
#include "Types/Vector.h"

struct hb_font_t;

namespace Engine {

// A glyph on a page of the atlas. Its place is in ems, from where it stands on the baseline.
struct GlyphPicture {
    int32_t page = -1; // when there is nothing to see
    Vector2 min, max;
    Vector2 uvMin, uvMax; // of the lower left and the upper right corner
};

// Text whose glyphs are chosen and set side by side, in ems.
struct ShapedText {
    struct Character {
        float width = 0;
        int32_t glyphs = 0; // that belong to it
    };

    std::vector<Character> characters;
    std::vector<GlyphPicture> glyphs; // from where their character starts
};

// One font file. A character that it lacks is shown as a hollow box.
class FontFace {
public:
    // A face without glyphs.
    FontFace();
    // Throws when the file is not a font.
    explicit FontFace(const String& path);

    // The room of a line above and below the baseline, in ems; down is negative.
    float ascender = 0.9f, descender = -0.3f;

    bool Has(char32_t character) const;
    void Shape(std::u32string_view text, ShapedText& shaped) const;

private:
    const GlyphPicture& Picture(uint32_t glyph) const;

    std::unique_ptr<hb_font_t, void (*)(hb_font_t*)> _font;
    mutable std::vector<std::optional<GlyphPicture>> _pictures; // by the glyph's number
};

} // namespace Engine
