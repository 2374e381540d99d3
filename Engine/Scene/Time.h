#pragma once

namespace Engine {

// The times of a frame, in seconds. Scaled time stands still while the scale is 0; frames go on.
struct Time {
    int64_t frame = 0;
    double scale = 1;

    double scaled = 0, unscaled = 0;    // since the start
    float delta = 0, unscaledDelta = 0; // since the frame before
    float smoothDelta = 0;              // scaled, without jumps
    double sceneStart = 0;              // when the last scene was loaded, in scaled time

    // Physics steps: their length, and how far they have come. In a step, delta is its length.
    double fixedStep = 0.02;
    double fixed = 0;

    // The largest scaled frame time, so that the game doesn't jump after a stall.
    double longestDelta = 1.0 / 3;
};

} // namespace Engine
