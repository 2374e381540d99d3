#include "Scene/Application.h"

#include "Streams/Interval.h"
#include "Streams/Tasks.h"
#include "Tasks/Workers.h"

#include <gtest/gtest.h>

TEST(Application, KeepsItsTimesApart) {
    Application application;
    int steps = 0, frames = 0;
    const auto stepping = application.Frames(Phase::FixedUpdate).Subscribe([&] { steps++; });
    const auto drawing = application.Frames(Phase::Draw).Subscribe([&] { frames++; });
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

TEST(Application, KeepsTheOrderOfAFrame) {
    static String order;
    order = "";
    struct Worker : Component, IFixedUpdate, IUpdate, ILateUpdate {
        void FixedUpdate() override { order = order + "fixed "; }
        void Update() override { order = order + "update "; }
        void LateUpdate() override {
            order = order + "late ";
            Object().Destroy();
        }
        void OnDestroy() override { order = order + "destroyed "; }
    };
    Application application;
    application.ActiveScene().Add("worker").AddComponent<Worker>();
    auto note = [](Async<> wait, String name) -> Async<> {
        co_await wait;
        order = order + name;
    };
    note(application.EndOfFrame(), "end").Detach();
    note(application.NextFrame(), "next ").Detach();
    CompositeDisposable phases;
    for (int i = 0; i <= static_cast<int>(Phase::End); i++)
        application.Frames(static_cast<Phase>(i)).Subscribe([i] {
            order = order + std::to_string(i) + " ";
        }).AddTo(phases);
    application.RunFrame(0.02);
    EXPECT_EQ(order, "0 1 fixed 2 3 update next 4 5 6 7 late 8 destroyed 9 10 11 12 end");
}

TEST(Application, WaitsForFramesAndTimes) {
    static String order;
    order = "";
    auto note = [](Async<> wait, String name) -> Async<> {
        co_await wait;
        order = order + name + " ";
    };
    {
        Application application;
        CancellationSource stop;
        note(application.Delay(0.25), "scaled").Detach();
        note(application.DelayUnscaled(0.2), "second").Detach();
        note(application.DelayUnscaled(0.15), "first").Detach();
        note(application.NextFrame(stop.Token()), "never").Detach();
        note(application.Delay(1000), "never").Detach();
        stop.Cancel();
        const auto early = application.Frames(Phase::Input).Take(1).Subscribe([&] {
            note(application.NextFrame(), "next").Detach();
            note(application.Delay(0), "zero").Detach();
        });
        application.SetTimeScale(0.5);
        application.RunFrame(0.1);
        EXPECT_EQ(order, "") << "the next frame is not this one";
        application.RunFrame(0.2);
        application.RunFrame(0.2);
    }
    EXPECT_EQ(order, "next zero first second scaled ");
}

TEST(Application, FeedsStreamsWithItsFrames) {
    auto application = std::make_unique<Application>();
    String calls = "";
    const auto seconds = Interval(application->Frames(), 1).Subscribe([&] { calls = calls + "scaled "; });
    const auto unscaled = Interval(application->UnscaledFrames(), 1).Subscribe([&] { calls = calls + "unscaled "; });
    const auto late = application->Frames(Phase::LateUpdate).Take(1).Subscribe([&] { calls = calls + "late "; });
    const auto quit = application->quitting.Subscribe([&] { calls = calls + "quit"; });
    application->SetTimeScale(0.5);
    for (int i = 0; i < 8; i++) application->RunFrame(0.25);
    application.reset();
    EXPECT_EQ(calls, "late unscaled scaled unscaled quit");
}

TEST(Application, LeavesNothingPendingWhenItEnds) {
    auto application = std::make_unique<Application>();
    auto wait = [](Subject<> closed) -> Async<> { co_await First(closed); };
    const Async<> dialog = wait(Subject<>()), delay = application->Delay(1000);
    std::atomic<bool> isSaved = false;
    Workers::Run([&] { isSaved = true; }).Detach();
    application.reset();
    EXPECT_TRUE(dialog.IsCanceled()) << "nobody else has a hold on its stream";
    EXPECT_TRUE(delay.IsCanceled());
    EXPECT_TRUE(isSaved);
}
