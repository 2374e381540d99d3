#pragma once

namespace Kvd::Meta {

struct MathUtility {
    // Where a value of one range stands in another, rounded up. It may lie outside of both.
    static int32_t ConvertRangedValueCeil(int64_t value, int64_t inputLowerBound, int64_t inputUpperBound,
        int64_t targetLowerBound, int64_t targetUpperBound);
    // A part or a multiple of a count, rounded down.
    static int64_t MultiplyFloor(int64_t count, float by);
};

} // namespace Kvd::Meta

using Kvd::Meta::MathUtility;
