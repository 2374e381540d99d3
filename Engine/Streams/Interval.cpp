#include "Streams/Interval.h"

namespace Engine {

Observable<int64_t> Interval(const Observable<float>& frames, double seconds) {
    if (!(seconds > 0)) throw ArgumentOutOfRangeException("seconds");
    const auto isDue = [seconds, elapsed = 0.0](float frame) mutable {
        elapsed += frame;
        if (elapsed < seconds) return false;
        elapsed = std::fmod(elapsed, seconds);
        return true;
    };
    return frames.Where(isDue).Select([count = int64_t{0}]() mutable { return count++; });
}

} // namespace Engine
