#pragma once
#include "Types/Type.h"

namespace Engine {

// Red, green, blue and opacity, from 0 to 1.
struct Color {
    float r = 0, g = 0, b = 0, a = 1;

    friend bool operator==(const Color&, const Color&) = default;
};
DESCRIBED(Color)

} // namespace Engine
