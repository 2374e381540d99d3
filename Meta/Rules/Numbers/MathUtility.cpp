#include "Rules/Numbers/MathUtility.h"

#include "Types/Decimal.h"

namespace Kvd::Meta {

namespace {

void CheckOrder(int64_t lower, int64_t upper, const char* name) {
    if (upper < lower)
        throw ArgumentException(String(name) + "UpperBound must be greater or equal to " + name + "LowerBound", name);
}

} // namespace

int32_t MathUtility::ConvertRangedValueCeil(int64_t value, int64_t inputLowerBound, int64_t inputUpperBound,
    int64_t targetLowerBound, int64_t targetUpperBound) {
    CheckOrder(targetLowerBound, targetUpperBound, "target");
    CheckOrder(inputLowerBound, inputUpperBound, "input");
    if (targetLowerBound == targetUpperBound) return targetUpperBound;

    __int128 added = 0;
    if (inputLowerBound != inputUpperBound) {
        const __int128 product = (__int128{value} - inputLowerBound) * (__int128{targetUpperBound} - targetLowerBound);
        const __int128 range = __int128{inputUpperBound} - inputLowerBound;
        // Only 16 binary digits behind the point count.
        added = product / range + (product % range * 65536 / range > 0);
    }
    using Limits = std::numeric_limits<int32_t>;
    return std::clamp<__int128>(targetLowerBound + added, Limits::min(), Limits::max());
}

int64_t MathUtility::MultiplyFloor(int64_t count, float by) {
    const float product = by * count;
    // From here on a float has no room for each whole number.
    if (std::abs(product) < 1 << 24) return std::floor(product);
    return (Decimal(by) * count).Floor().ToInteger<int64_t>();
}

} // namespace Kvd::Meta
