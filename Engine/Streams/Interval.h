#pragma once
#include "Streams/Observable.h"

namespace Engine {

// Counts 0, 1, 2 ... every so many seconds. The frames bring their length in seconds; one that is long brings one count
// and the rhythm stays. With Take(1) it is a timer.
Observable<int64_t> Interval(const Observable<float>& frames, double seconds);

} // namespace Engine
