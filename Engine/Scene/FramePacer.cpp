#include "Scene/FramePacer.h"

namespace Engine {

double FramePacer::EndFrame(double now, double limit, double screenRate) {
    double length = 1 / limit;
    if (screenRate > 0 && screenRate <= limit * Tolerance) {
        if (_earlyFrames < MostEarlyFrames) {
            // The loop's own clock would drift against that of the screen, and miss a picture now and then.
            length = 1 / (screenRate * Tolerance);
            _earlyFrames = now < _start + length ? _earlyFrames + 1 : 0;
        } else if (++_earlyFrames > FramesUntilNextTry) {
            _earlyFrames = 0;
        }
    }
    // Counts from when the frame was due, not from when the system woke the loop. Lost time is not made up for.
    return _start = std::max(_start + length, now);
}

} // namespace Engine
