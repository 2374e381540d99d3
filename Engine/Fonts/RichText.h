#pragma once
#include "Fonts/TextLayout.h"

namespace Engine {

// A piece of a text that looks the same throughout.
struct TextRun {
    std::string_view text;
    float size;
    Color32 color;
    bool isBold;
    int32_t link;                 // -1 when it is in none
    const Sprite* icon = nullptr; // shown in place of the text, which is then one character
};

// Reads the tags that TextLayout lists. The runs are parts of the text.
std::vector<TextRun> ReadRichText(std::string_view text, const TextStyle& style, List<String>& links);

} // namespace Engine
