#include "Fonts/Font.h"

#include "Files/ContentFile.h"
#include "Files/Files.h"
#include "Scene/Assets.h"
#include "Types/Describe.h"
#include "Types/Utf8.h"

#include <harfbuzz/hb.h>

namespace Engine {

DESCRIBE(Font)
static const AssetKind fontKind{Tag<Font>()};

Handle<Font> Font::standard;
const ReactiveProperty<std::vector<Handle<Font>>> Font::fallbacks;

namespace {

// How often the fallback fonts have changed: text that was shaped before that has to be shaped again.
uint32_t fallbackTurn = 0;
const Disposable countingFallbacks = Font::fallbacks.Subscribe([] { fallbackTurn++; });

// It is drawn together with the character before it.
bool JoinsPrevious(char32_t character) {
    const hb_unicode_general_category_t category =
        hb_unicode_general_category(hb_unicode_funcs_get_default(), character);
    return category == HB_UNICODE_GENERAL_CATEGORY_NON_SPACING_MARK || category == HB_UNICODE_GENERAL_CATEGORY_FORMAT;
}

std::u32string Decode(std::string_view text) {
    std::u32string characters;
    for (const char *at = text.data(), *end = at + text.size(); at != end;) characters += Utf8::Next(at, end);
    return characters;
}

String PathOf(const String& path, const char* cut) { return ContentFile(path + cut + ".ttf"); }

} // namespace

Font::Font(const String& path) : _regular(PathOf(path, "-Regular")) {
    if (const String bold = PathOf(path, "-Bold"); Files::Exists(bold)) _bold.emplace(bold);
}

const ShapedText& Font::Shape(std::string_view text, bool isBold) const {
    Map<String, ShapedText>& known = _shaped[isBold];
    // Texts that change all the time must not fill the memory.
    constexpr int32_t mostKnown = 20000;
    if (_fallbackTurn != fallbackTurn || known.Count() > mostKnown) {
        for (auto& shaped : _shaped) shaped.Clear();
        _fallbackTurn = fallbackTurn;
    }
    if (const ShapedText* shaped = known.Find(text)) return *shaped;

    ShapedText shaped;
    const std::u32string characters = Decode(text);
    for (size_t from = 0, to = 0; from < characters.size(); from = to) {
        const FontFace& face = FindFace(characters[from], isBold);
        do to++;
        while (to < characters.size() && (JoinsPrevious(characters[to]) || &FindFace(characters[to], isBold) == &face));
        face.Shape(std::u32string_view(characters).substr(from, to - from), shaped);
    }
    return known.Add(text, std::move(shaped));
}

const FontFace& Font::FindFace(char32_t character, bool isBold) const {
    const FontFace& face = Face(isBold);
    if (face.Has(character)) return face;
    for (const Handle<Font>& font : fallbacks.value())
        if (font && font->Face(isBold).Has(character)) return font->Face(isBold);
    // A title's font may lack the letters of a key or of a player's name.
    return standard && standard->Face(isBold).Has(character) ? standard->Face(isBold) : face;
}

} // namespace Engine
