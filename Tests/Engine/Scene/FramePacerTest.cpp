#include "Scene/FramePacer.h"

#include <gtest/gtest.h>

namespace {

// Runs the frame loop on a clock of its own, on a system that wakes it a little late.
struct PacedLoop {
    // Each frame takes `work` seconds. When it presents, a screen with vsync makes it wait for its next picture.
    void Run(int32_t frames, double work, double screenRate = 0, double vsync = 0) {
        for (int32_t i = 0; i < frames; i++) {
            starts.push_back(now);
            now += work;
            if (vsync > 0) now = std::ceil(now * vsync) / vsync + 1e-5;
            const double next = pacer.EndFrame(now, 60, screenRate);
            if (next > now) now = next + 1e-4;
        }
    }
    double Shortest() const {
        double shortest = 1;
        for (size_t i = 1; i < starts.size(); i++) shortest = std::min(shortest, starts[i] - starts[i - 1]);
        return shortest;
    }

    double now = 0;
    FramePacer pacer{0};
    std::vector<double> starts;
};

constexpr double usualLength = 1.0 / 60;

} // namespace

TEST(FramePacer, KeepsTheRateByItselfAndMakesUpForNoHalt) {
    PacedLoop loop;
    loop.Run(601, 0.005);
    EXPECT_NEAR(loop.starts.back(), 10, 1e-3) << "late wake-ups add up to nothing";
    loop.Run(1, 0.5);
    loop.Run(60, 0.005);
    EXPECT_GT(loop.Shortest(), usualLength - 2e-4);
}

TEST(FramePacer, FollowsAScreenOfNearlyTheSameRate) {
    for (const double rate : {50.0, 59.94, 60.05}) {
        PacedLoop loop;
        loop.Run(6000, 0.012, std::round(rate), rate);
        EXPECT_NEAR(loop.starts.back(), 5999 / rate, 0.01) << rate << ": shows each picture once";
    }
}

TEST(FramePacer, KeepsTheRateWhereTheScreenDoesNot) {
    PacedLoop fast; // the limit of the player
    fast.Run(601, 0.001, 144, 144);
    EXPECT_NEAR(fast.starts.back(), 10, 0.02);
    PacedLoop silent; // accepts to set the pace, and lets everything through
    silent.Run(601, 0.001, 60);
    EXPECT_NEAR(silent.starts.back(), 10, 0.01);
}
