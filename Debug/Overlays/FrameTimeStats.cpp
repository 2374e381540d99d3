#include "Overlays/FrameTimeStats.h"

namespace Hux::Tools {

void FrameTimeStats::FrameTimeRangeStats::Update(float frameTime) {
    if (frameTime < _from || frameTime > _to) return;
    _count++;
    _total += frameTime;
    _max = std::max(_max, frameTime);
}

const FrameTimeStats::FrameTimeRangeStats& FrameTimeStats::AddFpsRange(float timeFrom, float timeTo) {
    FrameTimeRangeStats& range = _ranges.emplace_back();
    range._from = timeFrom;
    range._to = timeTo;
    return range;
}

void FrameTimeStats::Update(double currentTime, float frameTime) {
    for (FrameTimeRangeStats& range : _ranges) range.Update(frameTime);
    _second.Update(frameTime);
    if (currentTime - _secondStart <= 1) return;
    _instantFrameTime = _second.avg();
    _second = {};
    _secondStart = currentTime;
}

void FrameTimeStats::Reset() {
    for (FrameTimeRangeStats& range : _ranges) {
        range._count = 0;
        range._total = range._max = 0;
    }
    _second = {};
    _secondStart = -INFINITY;
}

} // namespace Hux::Tools
