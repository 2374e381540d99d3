#pragma once
#include "Types/List.h"
#include "Types/Type.h"

namespace Engine {

// A point of a curve, and how steep the curve comes to it and leaves it. An infinite slope makes a step.
struct CurveKey {
    float time = 0, value = 0;
    float inSlope = 0, outSlope = 0;
};
DESCRIBED(CurveKey)

// A smooth line through its keys, which are in order of time. Outside of them it keeps the nearest one's value.
struct Curve {
    List<CurveKey> keys;

    // Returns 0 when there are no keys.
    float Evaluate(float time) const;
};
DESCRIBED(Curve)

} // namespace Engine
