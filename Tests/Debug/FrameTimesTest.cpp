#include "Overlays/FrameTimeStats.h"
#include "Overlays/FrametimeFiller.h"
#include "Scene/Application.h"

#include <gtest/gtest.h>

using Kvd::FrametimeAnalyzer::Internal::FrametimeFiller;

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

TEST(FrametimeFillerTest, KeepsTheLastFramesOfASample) {
    Application application;
    FrametimeFiller& filler = FrametimeFiller::Create(10);
    int overflows = 0;
    const Disposable listening = filler.onOverflow.Subscribe([&] { overflows++; });
    application.RunFrame(0.125);
    EXPECT_EQ(filler.frameCount(), 0);
    filler.BeginSample();
    application.RunFrame(0.25);
    EXPECT_EQ(filler.GetSample(), (std::vector<float>{0.25f}));
    application.RunFrame(0.5);
    EXPECT_EQ(overflows, 0);
    for (const double seconds : {1, 2, 3}) application.RunFrame(seconds);
    filler.EndSample();
    application.RunFrame(4);
    EXPECT_EQ(overflows, 1);
    EXPECT_EQ(filler.GetSample(), (std::vector<float>{3, 2}));

    FrametimeFiller& none = FrametimeFiller::Create(3);
    none.BeginSample();
    application.RunFrame(1);
    EXPECT_EQ(none.frameCount(), 0);
}
