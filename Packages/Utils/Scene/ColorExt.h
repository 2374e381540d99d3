#pragma once
#include "Types/Color.h"

namespace ColorExt {

// Parses a colour written as on web pages ("#RRGGBB"); returns all zeros when the text is no colour.
Color FromString(const String& text);
// A tag of rich text around the text. The colour's opacity does not count.
String ToColoredRichText(const Color& color, const String& text);

} // namespace ColorExt
