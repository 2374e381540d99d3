#pragma once
#include "Types/Color.h"
#include "Types/List.h"

namespace Engine {

struct GradientColorKey {
    Color color;
    float time = 0;
};
DESCRIBED(GradientColorKey)

struct GradientAlphaKey {
    float alpha = 1, time = 0;
};
DESCRIBED(GradientAlphaKey)

// A colour that changes from time 0 to 1, evenly from key to key; the keys are in order of time. Outside of them it
// keeps the nearest one's. Opacity has keys of its own; without any it is that of the colours.
struct Gradient {
    List<GradientColorKey> colorKeys;
    List<GradientAlphaKey> alphaKeys;

    Gradient Clone() const { return {colorKeys.Clone(), alphaKeys.Clone()}; }

    // Returns white when there are no keys.
    Color Evaluate(float time) const;
};
DESCRIBED(Gradient)

} // namespace Engine
