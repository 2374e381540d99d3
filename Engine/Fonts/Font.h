#pragma once
#include "Fonts/FontFace.h"
#include "Streams/ReactiveProperty.h"
#include "Types/Handle.h"
#include "Types/Map.h"

namespace Engine {

// A typeface in a regular and a bold cut.
class Font : public EngineObject {
public:
    // Loads a font from the content folder: "Fonts/Text" is Fonts/Text-Regular.ttf and, if there is one,
    // Fonts/Text-Bold.ttf.
    explicit Font(const String& path);
    // The fallback for a font that can't be read: it has no glyphs.
    Font() = default;

    // The font of text that names none; the program sets it when it starts.
    static Handle<Font> standard;

    // The fonts that are searched, in order, for glyphs that a font lacks. Text that is already laid out doesn't
    // change.
    static const ReactiveProperty<std::vector<Handle<Font>>> fallbacks;

    const FontFace& Face(bool isBold) const { return isBold && _bold ? *_bold : _regular; }

    // Shapes text in one style, with a cache. The result is valid until the next call.
    const ShapedText& Shape(std::string_view text, bool isBold) const;

private:
    const FontFace& FindFace(char32_t character, bool isBold) const;

    FontFace _regular;
    std::optional<FontFace> _bold;
    mutable std::array<Map<String, ShapedText>, 2> _shaped; // regular and bold
    mutable uint32_t _fallbackTurn = 0;
};
DESCRIBED(Font)

} // namespace Engine
