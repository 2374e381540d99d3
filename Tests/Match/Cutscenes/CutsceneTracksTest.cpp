#include "Cutscenes/Tracks/CutsceneTracks.h"

#include "Cutscenes/Tracks/VideoTrack.h"
#include "Hud/Tutorial/HudController.h"
#include "Scene/Application.h"
#include "Scene/AssetReader.h"
#include "Timeline/Director.h"

#include <gtest/gtest.h>

namespace {

using namespace Kvd::Features::Gameplay::Cutscenes::Timeline;

struct RecordingVideoPlayer final : VideoPlayer {
    void Prepare() override { state = "prepared"; }
    void Play() override { state = "playing"; }
    void Pause() override { state = "paused"; }
    void Stop() override { state = "stopped"; }
    bool isPrepared() const override { return state != "stopped"; }
    bool isPlaying() const override { return state == "playing"; }
    bool isPaused() const override { return state == "paused"; }
    void SetDirectAudioVolume(int32_t track, float volume) override { volumes.at(size_t(track)) = volume; }

    std::string state = "stopped";
    std::array<float, 2> volumes{};
};

struct CutsceneTracksTest : testing::Test {
    void Play(std::string_view text, EngineObject& output) {
        const AuthoredFile file("Track", text);
        auto track = AssetReader(file).Read<std::unique_ptr<Track>>(file.Root());
        track->bound = &output;
        director.AddTrack(std::move(track));
        director.Play();
    }
    void At(double time) {
        director.time(time);
        application.RunFrame(0);
    }

    Application application;
    Engine::Director& director = application.ActiveScene().Add("Cutscene").AddComponent<Engine::Director>();
};

} // namespace

TEST_F(CutsceneTracksTest, TimeDilationMixesItsClips) {
    TimeDilationBindingTarget target;
    Play(R"({"@type": "TimeDilationTrack", "clips": [{"start": 1, "duration": 3, "timeScale": 0.2, "blendIn": 1,
        "blendOut": 1}, {"start": 3, "duration": 2, "timeScale": 0.6, "blendIn": 1}]})",
        target);
    for (const auto& [time, scale] : {std::pair(0.5, 1.f), {1.5, 0.55f}, {2.5, 0.2f}, {3.5, 0.4f}}) {
        At(time);
        EXPECT_NEAR(*target.timeScale, scale, 1e-5) << time;
    }
    director.Stop();
    EXPECT_FALSE(target.timeScale);
}

TEST_F(CutsceneTracksTest, OfTwoEqualHudClipsTheFirstDecides) {
    HudControlBindingTarget target;
    Play(R"({"@type": "HudControlTrack", "clips": [{"duration": 2, "skippable": true}, {"start": 1, "duration": 2}]})",
        target);
    At(1.5);
    EXPECT_TRUE(target.skippable);
    EXPECT_EQ(target.currentClipEndTime, 2);
    At(2.5);
    EXPECT_FALSE(target.skippable);
    director.Stop();
    EXPECT_FALSE(target.requestHudInvisibility);
}

TEST_F(CutsceneTracksTest, AVideoIsPreparedFollowedAndStopped) {
    auto& player = director.Object().AddComponent<RecordingVideoPlayer>();
    Play(R"({"@type": "VideoTrack", "clips": [{"start": 5, "duration": 4, "clipIn": 1, "speed": 2, "blendIn": 1,
        "videoClip": {"path": "Night", "length": 6, "audioTrackCount": 2}}]})",
        player);
    At(4.6);
    EXPECT_EQ(player.state, "stopped");
    At(4.8);
    EXPECT_EQ(player.state, "prepared");
    EXPECT_EQ(player.time, 1);

    At(5.5);
    EXPECT_EQ(player.state, "playing");
    EXPECT_EQ(player.time, 2);
    EXPECT_EQ(player.externalReferenceTime, 1);
    EXPECT_EQ(player.targetCameraAlpha, 0.5f);
    EXPECT_EQ(player.volumes[1], 0.5f);

    At(8); // beyond the end of the video
    EXPECT_EQ(player.state, "paused");
    EXPECT_EQ(player.time, 6);
    director.Stop();
    EXPECT_EQ(player.state, "stopped");
}

TEST(HudController, DialogsSuspendHighlightsAndFreezesNest) {
    using namespace Kvd::Ibo::UI::Game;
    using enum TutorialHudElements;
    const Subject<bool> dialogs;
    HudController hud(dialogs);
    bool isVisible = false, isHighlighted = false;
    const Disposable visible =
        HUDModelExtensions::ObserveElementsVisible(hud, Coins | Ability).Subscribe([&](bool is) { isVisible = is; });
    const Disposable highlighted =
        HUDModelExtensions::ObserveElementsHighlighted(hud, Coins).Subscribe([&](bool is) { isHighlighted = is; });

    hud.SetElementsHidden(Coins | Settings, true);
    EXPECT_FALSE(isVisible);
    hud.SetElementsHidden(Coins, false);
    EXPECT_TRUE(isVisible);

    hud.SetElementsHighlighted(Coins, true);
    dialogs.OnNext(true);
    dialogs.OnNext(true);
    EXPECT_FALSE(isHighlighted);
    dialogs.OnNext(false);
    EXPECT_TRUE(isHighlighted);

    Disposable first = hud.FreezeTime(), second = hud.FreezeTime();
    first.Dispose();
    first.Dispose();
    EXPECT_TRUE(hud.isTimeFreezed());
    second.Dispose();
    EXPECT_FALSE(hud.isTimeFreezed());
}
