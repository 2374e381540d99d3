#pragma once
#include <deque>

namespace Hux::Tools {

// How long frames take: all of them, and those of a given length. All times are in seconds.
class FrameTimeStats {
public:
    // Frames from one length to another, both included.
    class FrameTimeRangeStats {
    public:
        int32_t count() const { return _count; }
        float avg() const { return _count ? _total / _count : 0; }
        float max() const { return _max; }

    private:
        friend class FrameTimeStats;

        void Update(float frameTime);

        float _from = 0, _to = INFINITY;
        int32_t _count = 0;
        double _total = 0;
        float _max = 0;
    };

    const FrameTimeRangeStats& AddFpsRange(float timeFrom, float timeTo);

    void Update(double currentTime, float frameTime);
    // Ranges stay, and count from the start.
    void Reset();

    // The average of the last full second.
    float instantFrameTime() const { return _instantFrameTime; }

private:
    std::deque<FrameTimeRangeStats> _ranges;
    float _instantFrameTime = 0;
    FrameTimeRangeStats _second; // that is not full yet
    double _secondStart = -INFINITY;
};

} // namespace Hux::Tools
