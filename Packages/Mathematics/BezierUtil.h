#pragma once
#include "Types/Vector.h"

namespace UI::Utils::BezierUtil {

// The points between the ends, which bend a curve. Not used by the game.
struct CubicMiddlePoints {
    Vector3 p1, p2;
};

// A point of the curve that leaves p0 towards p1 and comes to p3 from p2; t goes from 0 to 1.
inline Vector3 Cubic(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float t) {
    t = std::clamp(t, 0.0f, 1.0f);
    const float u = 1 - t;
    return p0 * (u * u * u) + p1 * (3 * u * u * t) + p2 * (3 * u * t * t) + p3 * (t * t * t);
}

} // namespace UI::Utils::BezierUtil

namespace BezierUtil = UI::Utils::BezierUtil;
