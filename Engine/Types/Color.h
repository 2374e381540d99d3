#pragma once
#include "Types/Type.h"

namespace Engine {

// Red, green, blue and opacity, from 0 to 1.
struct Color {
    float r = 0, g = 0, b = 0, a = 1;

    friend bool operator==(const Color&, const Color&) = default;
};
DESCRIBED(Color)

// Interpolates linearly between two colours.
constexpr Color Lerp(const Color& from, const Color& to, float t) {
    const auto between = [t](float a, float b) { return a + (b - a) * t; };
    return {between(from.r, to.r), between(from.g, to.g), between(from.b, to.b), between(from.a, to.a)};
}

// Reads a colour as written on web pages, for TryParse<Color>: #RGB, #RGBA, #RRGGBB, #RRGGBBAA, or a name such as red.
std::errc FromText(std::string_view text, Color& color);

// A colour in four bytes, as vertices and pictures have it.
struct Color32 {
    uint8_t r = 0, g = 0, b = 0, a = 255;

    Color32() = default;
    constexpr Color32(uint8_t r, uint8_t g, uint8_t b, uint8_t a = 255) : r(r), g(g), b(b), a(a) {}
    // Clamps channels that are out of range.
    Color32(const Color& color);

    friend bool operator==(const Color32&, const Color32&) = default;
};

} // namespace Engine
