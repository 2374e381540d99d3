#include "Scene/Application.h"

#include "Streams/Interval.h"

#include <gtest/gtest.h>

using namespace Engine;

TEST(Application, KeepsItsTimesApart) {
    Application application;
    int steps = 0, frames = 0;
    application.AddStep(Phase::FixedUpdate, [&] { steps++; });
    application.AddStep(Phase::Draw, [&] { frames++; });
    for (int i = 0; i < 10; i++) application.RunFrame(0.05);
    EXPECT_EQ(steps, 25);
    EXPECT_EQ(frames, 10);

    application.SetTimeScale(0);
    application.RunFrame(0.5);
    const Time& time = application.GetTime();
    EXPECT_EQ(steps, 25);
    EXPECT_EQ(time.delta, 0);
    EXPECT_NEAR(time.unscaled, 1, 1e-9);
    EXPECT_NEAR(time.scaled, 0.5, 1e-9);
    EXPECT_EQ(time.frame, 11);

    application.SetTimeScale(2);
    application.RunFrame(60);
    EXPECT_NEAR(time.scaled, 0.5 + 2 * time.longestDelta, 1e-9) << "a halt is no jump";
}

TEST(Application, WaitsForFramesAndTimes) {
    String order = "";
    {
        Application application;
        CancellationSource stop;
        auto note = [](String& order, Async<> wait, String name) -> Async<> {
            co_await wait;
            order = order + name;
        };
        note(order, application.Delay(0.25), "scaled ").Detach();
        note(order, application.DelayUnscaled(0.15), "unscaled ").Detach();
        note(order, application.EndOfFrame(), "end ").Detach();
        note(order, application.NextFrame(), "next ").Detach();
        note(order, application.NextFrame(stop.Token()), "never ").Detach();
        note(order, application.NextFixedUpdate(), "fixed ").Detach();
        note(order, application.Delay(1000), "never ").Detach();
        stop.Cancel();
        application.SetTimeScale(0.5);
        for (int i = 0; i < 6; i++) application.RunFrame(0.1);
    }
    EXPECT_EQ(order, "fixed next end unscaled scaled ");
}

TEST(Application, FeedsStreamsWithItsFrames) {
    auto application = std::make_unique<Application>();
    String calls = "";
    const auto seconds = Interval(application->frames, 1).Subscribe([&] { calls = calls + "scaled "; });
    const auto unscaled = Interval(application->unscaledFrames, 1).Subscribe([&] { calls = calls + "unscaled "; });
    const auto late = application->lateFrames.Take(1).Subscribe([&] { calls = calls + "late "; });
    const auto quit = application->quitting.Subscribe([&] { calls = calls + "quit"; });
    application->SetTimeScale(0.5);
    for (int i = 0; i < 8; i++) application->RunFrame(0.25);
    application.reset();
    EXPECT_EQ(calls, "late unscaled scaled unscaled quit");
}
