#include "Render/MipMaps.h"

namespace Engine {

namespace {

// Known sizes let the compiler use vector instructions.
template<int32_t PixelSize> void HalveRow(const uint8_t* low, const uint8_t* high, int32_t width, uint8_t* to) {
    for (int32_t x = 0; x < width; x++)
        for (int32_t i = 0; i < PixelSize; i++) {
            const int32_t left = x * 2 * PixelSize + i, right = left + PixelSize;
            to[x * PixelSize + i] = (low[left] + low[right] + high[left] + high[right] + 2) / 4;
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
            HalveRow<4>(low, high, halfWidth, to);
        else
            HalveRow<1>(low, high, halfWidth, to);
    }
    return half;
}

} // namespace Engine
