#include "Types/Color.h"

#include "Types/Describe.h"

#include <charconv>

namespace Engine {

DESCRIBE(Color, FIELDS(r, g, b, a))

static uint8_t ToByte(float channel) {
    return channel > 0 ? std::min(channel, 1.0f) * 255 + 0.5f : 0; // also for what is no number
}

Color32::Color32(const Color& color) : Color32(ToByte(color.r), ToByte(color.g), ToByte(color.b), ToByte(color.a)) {}

namespace {

struct NamedColor {
    std::string_view name;
    std::string_view digits;
};
constexpr NamedColor NamedColors[] = {{"aqua", "00ffff"}, {"black", "000000"}, {"blue", "0000ff"}, {"brown", "a52a2a"},
    {"cyan", "00ffff"}, {"darkblue", "0000a0"}, {"fuchsia", "ff00ff"}, {"gray", "808080"}, {"green", "008000"},
    {"grey", "808080"}, {"lightblue", "add8e6"}, {"lime", "00ff00"}, {"magenta", "ff00ff"}, {"maroon", "800000"},
    {"navy", "000080"}, {"olive", "808000"}, {"orange", "ffa500"}, {"purple", "800080"}, {"red", "ff0000"},
    {"silver", "c0c0c0"}, {"teal", "008080"}, {"white", "ffffff"}, {"yellow", "ffff00"}};

bool EqualsInAnyCase(std::string_view text, std::string_view small) {
    return std::ranges::equal(text, small, {}, [](char c) { return c >= 'A' && c <= 'Z' ? c + 32 : c; });
}

} // namespace

std::errc FromText(std::string_view text, Color& color) {
    std::string_view digits;
    if (text.starts_with('#')) digits = text.substr(1);
    for (const NamedColor& named : NamedColors)
        if (EqualsInAnyCase(text, named.name)) digits = named.digits;

    uint32_t bits = 0;
    const char* const end = digits.data() + digits.size();
    const bool isNumber = std::from_chars(digits.data(), end, bits, 16).ptr == end;
    const bool isShort = digits.size() == 3 || digits.size() == 4;
    if (!isNumber || (!isShort && digits.size() != 6 && digits.size() != 8)) return std::errc::invalid_argument;

    const uint32_t width = isShort ? 4 : 8, largest = (1 << width) - 1;
    if (digits.size() % 4 != 0) bits = bits << width | largest;
    const auto part = [&](uint32_t index) { return (bits >> index * width & largest) / static_cast<float>(largest); };
    color = {part(3), part(2), part(1), part(0)};
    return {};
}

} // namespace Engine
