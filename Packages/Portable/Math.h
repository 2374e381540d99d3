#pragma once
#include "Types/Numbers.h"

// How the rules round. A number that no int32_t can hold gives the nearest one that can be held.
namespace Jub::Mirel::Core::Math {

inline int32_t CeilToInt(float number) { return CastToInteger<int32_t>(std::ceil(number)); }
inline int32_t FloorToInt(float number) { return CastToInteger<int32_t>(std::floor(number)); }
// Halves away from zero.
inline int32_t RoundToInt(float number) { return CastToInteger<int32_t>(std::round(number)); }

// Equal but for the last digits.
inline bool Approximately(float a, float b) {
    constexpr float least = 8 * std::numeric_limits<float>::denorm_min();
    return std::abs(b - a) < std::max(1e-6f * std::max(std::abs(a), std::abs(b)), least);
}

} // namespace Jub::Mirel::Core::Math

namespace Math = Jub::Mirel::Core::Math;
