#pragma once
#include "Render/Texture.h"

namespace Engine {

// A square picture of many glyphs, as distances: a byte is 128 on the outline, more inside and less outside, and
// changes by 256 / Range with each pixel of the page. A shader finds how much of a screen pixel is covered by
//
//     clamp((texture(page, uv).a - 0.5) * Range / (pixels of the page that a screen pixel spans) + 0.5, 0, 1)
struct GlyphPage {
    static constexpr int32_t Size = 1024;
    static constexpr float Range = 16;

    Texture texture{"Glyphs", Size, Size, TextureFormat::Alpha};
};

// The pictures of all glyphs that were ever shown. It grows by pages; what is on a page stays in its place.
namespace GlyphAtlas {

std::vector<std::unique_ptr<GlyphPage>>& Pages();

struct Place {
    int32_t page, x, y;
};
// Adds a glyph picture that is no larger than a page, and returns its place.
Place Add(const std::vector<uint8_t>& pixels, int32_t width, int32_t height);

} // namespace GlyphAtlas

} // namespace Engine
