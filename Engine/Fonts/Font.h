#pragma once
#include "Fonts/FontFace.h"
#include "Streams/ReactiveProperty.h"
#include "Types/Handle.h"
#include "Types/Map.h"

namespace Engine {

// A typeface in a regular and a bold cut.
class Font : public EngineObject {
public:
    // From the content folder: "Fonts/Text" is Fonts/Text-Regular.ttf and, if there is one, Fonts/Text-Bold.ttf.
    explicit Font(const String& path);
    // What stands in for one that can't be read: it lacks all characters.
    Font() = default;

    // For text that names no font; the program sets it when it starts.
    static Handle<Font> standard;

    // Where all fonts look, in this order, for characters that they lack. Text that is laid out already stays as it is.
    static const ReactiveProperty<std::vector<Handle<Font>>> fallbacks;

    const FontFace& Face(bool isBold) const { return isBold && _bold ? *_bold : _regular; }

    // Text in one style. The same again costs next to nothing. The answer holds until the next call.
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
