#include "Overlays/FrameTimeStats.h"

#include <gtest/gtest.h>

TEST(FrameTimeStatsTest, AveragesEachSecondAndEachRange) {
    Hux::Tools::FrameTimeStats stats;
    const auto &all = stats.AddFpsRange(0, INFINITY), &slow = stats.AddFpsRange(0.25f, INFINITY);
    EXPECT_EQ(stats.instantFrameTime(), 0);
    stats.Update(0, 0.5f);
    EXPECT_EQ(stats.instantFrameTime(), 0.5f) << "the first frame is shown at once";
    stats.Update(0.75, 0.75f);
    stats.Update(1, 0.25f);
    EXPECT_EQ(stats.instantFrameTime(), 0.5f);
    stats.Update(1.125, 0.125f);
    EXPECT_EQ(stats.instantFrameTime(), 0.375f);
    EXPECT_EQ(all.count(), 4);
    EXPECT_EQ(all.avg(), 0.40625f);
    EXPECT_EQ(slow.count(), 3);
    EXPECT_EQ(slow.avg(), 0.5f);
    EXPECT_EQ(slow.max(), 0.75f);

    stats.Reset();
    EXPECT_EQ(slow.avg() + slow.max(), 0);
    stats.Update(1.25, 0.125f);
    EXPECT_EQ(stats.instantFrameTime(), 0.125f);
    EXPECT_EQ(slow.count(), 0);
}
