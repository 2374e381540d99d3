#include "Timeline/Director.h"

#include "Files/Files.h"
#include "Files/Folders.h"
#include "Scene/Application.h"
#include "Support/TempFolder.h"
#include "Timeline/Tracks.h"
#include "Types/Describe.h"

#include <gtest/gtest.h>

namespace {

struct SignalCounter final : Component {
    int32_t count = 0;
    void Count() { count++; }
};
DESCRIBE(SignalCounter, BASE(Component) ACTIONS(Count))

struct DirectorTest : testing::Test {
    DirectorTest() {
        Folders::SetCurrent({folder.Path(), folder.Path(), folder.Path(), folder.Path()});
        application.GetAssets().onError = [this](
                                              const std::exception_ptr& error) { errors = errors + ErrorText(error); };
    }
    Director& Load(std::string_view tracks) {
        Files::Write(folder / "Show.json", tracks);
        auto made = std::make_unique<Director>();
        made->timeline = "Show";
        auto& director = static_cast<Director&>(stage.AddComponent(std::move(made)));
        stopping = director.stopped.Subscribe([this] { stops++; });
        return director;
    }
    void Frames(int32_t count) {
        while (count--) application.RunFrame(0.25);
    }

    Tests::TempFolder folder;
    Application application;
    SceneObject& stage = application.ActiveScene().Add("Stage");
    SceneObject& lamp = stage.AddChild("Lamp");
    String errors = "";
    int32_t stops = 0;
    Disposable stopping;
};

} // namespace

TEST_F(DirectorTest, RunsOnUnscaledTimeAndStandsStillWhileHeld) {
    Director& director = Load(R"([{"@type": "ActivationTrack", "target": "Lamp", "clips": [{"start": 0.5}]}])");
    application.SetTimeScale(0);
    director.Play();
    Frames(2);
    EXPECT_FALSE(lamp.activeSelf());
    Frames(1);
    EXPECT_TRUE(lamp.activeSelf());

    director.isHeld = [] { return true; };
    Frames(20);
    EXPECT_EQ(director.time(), 0.5);
    director.isHeld = nullptr;
    Frames(4);
    EXPECT_FALSE(lamp.activeSelf());
    EXPECT_EQ(stops, 1);
}

TEST_F(DirectorTest, ASkipLeavesWhatTheFullLengthLeaves) {
    Files::Write(folder / "Rise.json",
        R"({"tracks": [{"component": "Transform", "member": "localPosition.y", "curve": {"keys": [[0, 0], [1, 3]]}}]})");
    lamp.AddComponent<Animator>();
    const auto& counter = stage.AddComponent<SignalCounter>();
    Director& director = Load(R"([
        {"@type": "SignalTrack", "clips": [{"start": 0, "method": "Count"}, {"start": 4, "method": "Count"}]},
        {"@type": "AnimationClipTrack", "target": "Lamp", "clips": [{"clip": "Rise", "start": 2, "holds": true}]}])");
    director.Play();
    Frames(2);
    EXPECT_EQ(counter.count, 1);
    director.time(director.duration());
    Frames(3);
    EXPECT_EQ(counter.count, 2);
    EXPECT_EQ(lamp.transform.localPosition().y, 3);
    EXPECT_EQ(stops, 1);
}

TEST_F(DirectorTest, ShotsBlendAndADisabledDirectorGivesTheCameraBack) {
    const auto& a = stage.AddChild("A").AddComponent<VirtualCamera>();
    const auto& b = stage.AddChild("B").AddComponent<VirtualCamera>();
    const auto& brain = lamp.AddComponent<CameraBrain>();
    Director& director = Load(R"([{"@type": "CameraTrack", "target": "Lamp", "clips": [
        {"camera": "A", "blendOut": 1}, {"camera": "B", "duration": 2, "blendIn": 1}]}])");
    director.Play();
    Frames(3);
    ASSERT_TRUE(brain.blend);
    EXPECT_EQ(brain.blend->from.Get(), &a);
    EXPECT_EQ(brain.blend->to.Get(), &b);
    EXPECT_FLOAT_EQ(brain.blend->weight, 0.5f);
    director.enabled(false);
    EXPECT_FALSE(brain.blend);
    EXPECT_EQ(stops, 1);
}

TEST_F(DirectorTest, CanHoldItsLastFrame) {
    const auto& camera = stage.AddChild("A").AddComponent<VirtualCamera>();
    const auto& brain = lamp.AddComponent<CameraBrain>();
    Director& director = Load(R"([{"@type": "CameraTrack", "target": "Lamp", "clips": [{"camera": "A"}]}])");
    director.holdsEnd = true;
    director.Play();
    Frames(6);
    EXPECT_EQ(stops, 1);
    EXPECT_FALSE(director.IsPlaying());
    ASSERT_TRUE(brain.blend);
    EXPECT_EQ(brain.blend->to.Get(), &camera);
    director.enabled(false);
    EXPECT_FALSE(brain.blend);
    EXPECT_EQ(stops, 1);
}

TEST_F(DirectorTest, ABrokenTimelineIsNamedAndEndsAtOnce) {
    for (const char* tracks : {"[", "{}", R"(["Show"])", R"([{"@type": "NoTrack"}])",
             R"([{"@type": "ActivationTrack", "target": "Nothing"}])",
             R"([{"@type": "CameraTrack", "clips": [{"camera": "Lamp"}]}])",
             R"([{"@type": "SignalTrack", "clips": [{"start": -1}]}])"}) {
        errors = "";
        stops = 0;
        Load(tracks).Play();
        Frames(1);
        EXPECT_TRUE(errors.Contains("The timeline Show has failed")) << tracks;
        EXPECT_EQ(stops, 1) << tracks;
    }
}
