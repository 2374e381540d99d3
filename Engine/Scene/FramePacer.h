#pragma once

namespace Engine {

// Decides when the frame loop begins its next frame. Times are in seconds of one clock.
class FramePacer {
public:
    explicit FramePacer(double now) : _start(now) {}

    // Returns when the next frame may begin, which has passed if that is at once. `now` is the end of this frame,
    // `limit` the most frames a second, and `screenRate` that of the application.
    double EndFrame(double now, double limit, double screenRate);

private:
    // A rate that is this much above the limit is still the same one: clocks differ.
    static constexpr double Tolerance = 1.03;
    // A screen that has let so many frames through too early, one after the other, doesn't make the loop wait, and is
    // tried again later. A few always pass at once, while its queue fills.
    static constexpr int32_t MostEarlyFrames = 8, FramesUntilNextTry = 600;

    double _start; // of this frame
    int32_t _earlyFrames = 0;
};

} // namespace Engine
