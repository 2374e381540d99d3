#include "Render/MipMaps.h"

namespace Engine {

namespace {

// A byte a pixel.
void HalveRow(const uint8_t* low, const uint8_t* high, int32_t width, uint8_t* to) {
    for (int32_t x = 0; x < width; x++) to[x] = (low[x * 2] + low[x * 2 + 1] + high[x * 2] + high[x * 2 + 1] + 2) / 4;
}

// Four bytes a pixel. Every other one is added at once, with room for the sum: the compiler then uses vector
// instructions, and takes a quarter of the time.
void HalveColorRow(const uint8_t* low, const uint8_t* high, int32_t width, uint8_t* to) {
    constexpr uint32_t everyOther = 0x00FF00FF, rounding = 0x00020002;
    const auto read = [](const uint8_t* pixel) {
        uint32_t color;
        memcpy(&color, pixel, sizeof color);
        return color;
    };
    for (int32_t x = 0; x < width; x++) {
        const std::array pixels = {
            read(low + x * 8), read(low + x * 8 + 4), read(high + x * 8), read(high + x * 8 + 4)};
        uint32_t even = rounding, odd = rounding;
        for (const uint32_t color : pixels) {
            even += color & everyOther;
            odd += color >> 8 & everyOther;
        }
        const uint32_t mean = (even >> 2 & everyOther) | (odd >> 2 & everyOther) << 8;
        memcpy(to + x * 4, &mean, sizeof mean);
    }
}

} // namespace

std::vector<uint8_t> HalvePicture(std::span<const uint8_t> pixels, int32_t width, int32_t height, int32_t pixelSize) {
    const int32_t halfWidth = std::max(width / 2, 1), halfHeight = std::max(height / 2, 1);
    std::vector<uint8_t> half(size_t(halfWidth) * halfHeight * pixelSize);
    const size_t row = size_t(width) * pixelSize;
    for (int32_t y = 0; y < halfHeight; y++) {
        const uint8_t *const low = &pixels[2 * y * row], *const high = height > 1 ? low + row : low;
        uint8_t* const to = &half[size_t(y) * halfWidth * pixelSize];
        if (width == 1)
            for (int32_t i = 0; i < pixelSize; i++) to[i] = (low[i] + high[i] + 1) / 2;
        else if (pixelSize == 4)
            HalveColorRow(low, high, halfWidth, to);
        else
            HalveRow(low, high, halfWidth, to);
    }
    return half;
}

} // namespace Engine
