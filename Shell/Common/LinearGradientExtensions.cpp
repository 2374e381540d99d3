#include "Shell/Common/LinearGradientExtensions.h"

#include "Text/Format.h"
#include "Text/Parse.h"

using Portable::Reference::ColorRef, Portable::Reference::GradientRef;

void SetGradientByRef(Kvd::UiExt::LinearGradient& target, const GradientRef& value) {
    Gradient gradient = target.gradient().Clone();
    if (gradient.colorKeys.Count() != 2) throw Exception("Invalid gradient colors points count");
    const auto parse = [&](const char* name, const Ref<ColorRef>& color) {
        if (const auto parsed = TryParse<Color>(color->codeHex)) return *parsed;
        throw Exception(Format("Invalid GradientRef.{0}.codeHex '{1}' of '{2}'", name, color->codeHex, value.id));
    };
    gradient.colorKeys[0].color = parse("firstColor", value.firstColor);
    gradient.colorKeys[1].color = parse("lastColor", value.lastColor);
    target.gradient(gradient);
}
