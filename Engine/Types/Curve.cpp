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

    const float length = next->time - from.time, t = (time - from.time) / length, s = 1 - t;
    return s * s * ((1 + 2 * t) * from.value + t * length * from.outSlope) +
           t * t * ((1 + 2 * s) * next->value - s * length * next->inSlope);
}

} // namespace Engine
