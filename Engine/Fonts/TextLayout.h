#pragma once
#include "Types/Color.h"
#include "Types/List.h"
#include "Types/Vector.h"

namespace Engine {

class Font;
class Sprite;

struct TextStyle {
    const Font* font = nullptr; // the standard one
    float size = 36;            // of the font, in units
    Color color{1, 1, 1};
    bool isBold = false, isUpperCase = false;
    float letterSpacing = 0; // added to each character, as a fraction of the size
    bool isRich = true;      // understands tags
    bool wraps = true;
    Vector2 alignment{0, 1}; // in the box: 0 is left and bottom, 1 is right and top

    friend bool operator==(const TextStyle&, const TextStyle&) = default;
};

// Text with every character in its place. X points right and Y up, from the upper left corner of the box.
//
// Rich text knows these tags, in small or capital letters, each with its end tag; others are shown as they stand:
//
//     <color=#RGB>, also #RRGGBB, #RRGGBBAA, web and palette names   <b>
//     <size=20>, also +5, -5 and 85% of the style's size             <link=ID>, also "ID"
//
// <sprite=Sprites/Brass> has no end tag: it is one character that shows the sprite.
struct TextLayout {
    // A picture of a glyph on a page of the atlas, or a part of one. The lower left corner and the upper right one.
    struct Quad {
        Vector2 min, max;
        Vector2 uvMin, uvMax;
        Color32 color;
        int32_t page;
    };
    // A sprite within the text.
    struct Icon {
        const Sprite* sprite;
        int32_t character;
        Vector2 min, max;
    };
    // A character that is not part of a tag.
    struct Character {
        int32_t index; // in the text, in UTF-16 units
        int32_t line;
        float left, right;
        int32_t firstQuad, quadCount; // none when there is nothing to see
        int32_t link;                 // -1 when it is in none
    };
    struct Line {
        int32_t firstCharacter, characterCount;
        float top, baseline, bottom;
    };

    TextLayout() = default;
    TextLayout(const String& text, const TextStyle& style, Vector2 box);

    // Returns the size of the text when it is wrapped at this width.
    static Vector2 Measure(
        const String& text, const TextStyle& style, float width = std::numeric_limits<float>::infinity());

    // Returns the name of the link at this point, or an absent string.
    String LinkAt(Vector2 point) const;

    List<Character> characters;
    List<Line> lines; // at least one
    List<Quad> quads;
    List<Icon> icons;
    List<String> links;
    bool breaksWord = false; // a word is wider than the box and continues on the next line
    Vector2 size;            // that the text takes
};

} // namespace Engine
