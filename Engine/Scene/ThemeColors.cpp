#include "Scene/ThemeColors.h"

#include "Scene/Application.h"
#include "Scene/AssetReader.h"
#include "Text/Parse.h"
#include "Types/Describe.h"

namespace Engine {

DESCRIBE(ThemeColors, FIELDS(colors))
static const AssetKind themeColorsKind{Tag<ThemeColors>()};

ThemeColors::ThemeColors(const String& path) {
    const AuthoredFile file = ReadContent(path);
    AuthoredReader(file).ReadInto(file.Root(), TypeOf<ThemeColors>(), this);
}

static std::optional<Color> FindInTheme(std::string_view name) {
    if (name.starts_with('#') || !Application::IsThere()) return {};
    const Color* color = Application::Get().GetAssets().Get<ThemeColors>(ThemeColors::Path).colors.Find(name);
    return color ? std::optional(*color) : std::nullopt;
}

std::optional<Color> ThemeColors::TryParseColor(std::string_view text) {
    const std::string_view name = text.substr(0, text.find(' '));
    std::optional<Color> color = TryParse<Color>(name);
    if (!color) color = FindInTheme(name);
    if (!color || name == text) return color;
    if (!text.ends_with('%')) return {};
    const std::optional<float> percent = TryParse<float>(text.substr(name.size() + 1, text.size() - name.size() - 2));
    if (!percent) return {};
    color->a *= *percent / 100;
    return color;
}

} // namespace Engine
