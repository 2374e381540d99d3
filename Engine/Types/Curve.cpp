#include "Types/Curve.h"

#include "Types/Describe.h"

namespace Engine {

DESCRIBE(CurveKey, FIELDS(time, value, inSlope, outSlope))
DESCRIBE(Curve, FIELDS(keys))

float Curve::Evaluate(float time) const {
    const CurveKey* next = std::ranges::upper_bound(keys, time, {}, &CurveKey::time);
    if (next == keys.begin()) return keys.Count() > 0 ? next->value : 0;
    const CurveKey& from = next[-1];
    if (next == keys.end() || std::isinf(from.outSlope) || std::isinf(next->inSlope)) return from.value;

    // Exact where nothing changes.
    const float length = next->time - from.time, t = (time - from.time) / length, s = 1 - t;
    return from.value + t * t * (3 - 2 * t) * (next->value - from.value) +
           t * s * length * (s * from.outSlope - t * next->inSlope);
}

} // namespace Engine
