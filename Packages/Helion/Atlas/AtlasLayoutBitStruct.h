#pragma once
#include "Types/Vector.h"

namespace Kvd::Helion {

// Morton order: an index has the bits of y at its even positions, and those of x at its odd ones.
namespace ZOrderCurve {

constexpr uint32_t GetIndex(uint32_t x, uint32_t y) {
    uint32_t index = 0;
    for (int32_t bit = 0; bit < 16; bit++) index |= (y >> bit & 1) << 2 * bit | (x >> bit & 1) << (2 * bit + 1);
    return index;
}

// Packs the even bits of the low 16 bits.
constexpr int32_t CompactBits(uint32_t n) {
    n &= 0x5555;
    n = (n | n >> 1) & 0x3333;
    n |= n >> 2;
    return (n & 0xF) | (n >> 4 & 0xF0);
}

constexpr Vector2Int GetCoordsFromIndex(uint32_t index) { return {CompactBits(index >> 1), CompactBits(index)}; }

} // namespace ZOrderCurve

// Places square textures in an atlas of 8 by 8 cells, first fit along the Z-order curve. Sides are in pixels.
class AtlasLayoutBitStruct {
public:
    explicit AtlasLayoutBitStruct(int32_t maxSize) : _minSize(maxSize / 8) {}

    // Returns the texture's corner, or nothing if it does not fit. An atlas below 8 pixels fits nothing.
    std::optional<Vector2Int> Add(int32_t size) {
        if (_minSize < 1 || size > 8 * _minSize) return std::nullopt;
        const int32_t side = std::bit_ceil(uint32_t(std::max(size + _minSize - 1, 0) / _minSize)), cells = side * side;
        const uint64_t mask = ~uint64_t{0} >> (64 - cells);
        for (int32_t number = 0; number < 64; number += cells) {
            if (_occupied >> number & mask) continue;
            _occupied |= mask << number;
            const Vector2Int cell = ZOrderCurve::GetCoordsFromIndex(number);
            return Vector2Int{cell.x * _minSize, cell.y * _minSize};
        }
        return std::nullopt;
    }

    bool CanFit(std::span<const int32_t> sizes) const {
        AtlasLayoutBitStruct copy = *this;
        return std::ranges::all_of(sizes, [&](int32_t size) { return copy.Add(size).has_value(); });
    }

private:
    uint64_t _occupied = 0; // a bit for each cell
    int32_t _minSize;       // the side of a cell
};

} // namespace Kvd::Helion
