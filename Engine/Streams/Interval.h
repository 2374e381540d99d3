#pragma once
#include "Streams/Observable.h"

namespace Engine {

// Emits 0, 1, 2 ... at a period in seconds, measured by a stream of frame lengths. A long frame emits once and keeps
// the rhythm. With Take(1) it is a timer.
Observable<int64_t> Interval(const Observable<float>& frames, double seconds);

} // namespace Engine
