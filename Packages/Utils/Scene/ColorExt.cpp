#include "Utils/Scene/ColorExt.h"

#include "Text/Format.h"
#include "Text/Parse.h"

namespace ColorExt {

Color FromString(const String& text) { return TryParse<Color>(text).value_or(Color{0, 0, 0, 0}); }

String ToColoredRichText(const Color& color, const String& text) {
    const Color32 bytes = color;
    return Format("<color=#{0:X2}{1:X2}{2:X2}>{3}</color>", bytes.r, bytes.g, bytes.b, text);
}

} // namespace ColorExt
