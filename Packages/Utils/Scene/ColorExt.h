#pragma once
#include "Types/Color.h"

namespace ColorExt {

// As on web pages; all zero when it is no colour.
Color FromString(const String& text);
// A tag of rich text around the text. The colour's opacity does not count.
String ToColoredRichText(const Color& color, const String& text);

} // namespace ColorExt
