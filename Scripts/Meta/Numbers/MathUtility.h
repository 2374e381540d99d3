#pragma once

namespace Kvd::Meta {

struct MathUtility {
    // Where a value of one range stands in another, rounded up. It may lie outside of both.
    static int32_t ConvertRangedValueCeil(int64_t value, int64_t inputLowerBound, int64_t inputUpperBound,
        int64_t targetLowerBound, int64_t targetUpperBound);
};

} // namespace Kvd::Meta

using Kvd::Meta::MathUtility;
