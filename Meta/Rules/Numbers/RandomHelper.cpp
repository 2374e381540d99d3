#include "Rules/Numbers/RandomHelper.h"

#include "Diagnostics/Log.h"

namespace Kvd::Features::Arithmetics::Rules {

int64_t RandomHelper::Range(int64_t from, int64_t to, int64_t seed) {
    const int64_t difference = to - from;
    if (difference == 0) return to;
    if (difference < 0) LOG_AS(RandomHelper, Error, "Invalid range from {0} to {1}", from, to);

    const uint32_t low = seed == 0 ? 362436069 : seed % 127773 * 16807;
    if (seed == 0) seed = 521288629;
    const uint64_t high = seed + (seed & 0xFFFF) * 1179648000;
    const int64_t drawn = (high & ~0xFFFFull) | ((low * 30903 + (low >> 16)) & 0xFFFF);

    const int64_t rest = difference == -1 ? 0 : (drawn < 0 ? -drawn : drawn) % difference;
    return from + rest + (rest < 0 && difference > 0 ? difference : 0);
}

} // namespace Kvd::Features::Arithmetics::Rules
