#pragma once
#include "Fonts/TextLayout.h"

namespace Engine {

// A run of text with one style.
struct TextRun {
    std::string_view text;
    float size;
    Color32 color;
    bool isBold;
    int32_t link;                 // index of the link; -1 outside links
    const Sprite* icon = nullptr; // shown in place of the text, which is then one character
};

// Parses the tags that TextLayout documents. The runs are views into the text.
std::vector<TextRun> ReadRichText(std::string_view text, const TextStyle& style, List<String>& links);

} // namespace Engine
