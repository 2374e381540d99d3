#include "Audio/AudioListener.h"
#include "Audio/AudioOutput.h"
#include "Files/Folders.h"
#include "Scene/Application.h"
#include "SoundManager/Configuration/SoundManagerConfiguration.h"
#include "SoundManager/ContentSoundLoader.h"
#include "SoundManager/SoundManagerImplementation.h"
#include "Support/ExpectedLog.h"
#include "Support/TempFolder.h"
#include "Tasks/Workers.h"

#include <gtest/gtest.h>

using namespace Kvd::SoundManager;

namespace {

// Holds asynchronous loads back while it has a gate.
struct GatedLoader final : Internals::ISoundManagerLoader {
    Internals::ContentSoundLoader content;
    std::optional<Completion<>> gate;
    int32_t loads = 0;

    void* Load(const Type& type, const String& path) override {
        loads++;
        return content.Load(type, path);
    }
    Async<void*> LoadAsync(const Type& type, String path, CancellationToken) override { return LoadLater(&type, path); }
    Async<void*> LoadLater(const Type* type, String path) {
        if (gate) co_await gate->Task();
        co_return Load(*type, path);
    }
};

struct SoundManagerTest : testing::Test {
    SoundManagerTest() {
        Folders::SetCurrent({"", "", folder.Path(), folder.Path()});
        for (const int32_t seconds : {1, 2, 3})
            AudioClip(AudioSamples{8000, 1, std::vector<int16_t>(seconds * 8000, 16384)})
                .SaveWave(folder / ("Clip" + std::to_string(seconds) + ".wav"));
        SoundManagerConfigurationData settings;
        settings.globalDuckingSettings = {true, 0.5f, 0.4f, 1, 0.5f};
        sounds.emplace(std::make_shared<SoundManagerConfiguration>(settings), loader);
    }

    // Registers a sound with these settings; its clips last 1, 2 or 3 seconds.
    void Define(const String& id, const String& settings, const String& clip = R"("clips": ["Clip3"])") {
        Files::Write(folder / (id + ".json"), "{ \"clip\": {" + clip + "}, " + settings + "}");
        sounds->configuration().AddAssetSource(id, {{id, id}});
    }
    std::shared_ptr<ISoundEffectInstance> Start(const char* id) {
        const auto instance = sounds->GetEffectInstance(id);
        instance->Play();
        return instance;
    }
    // Runs frames, and returns what is heard then, as a part of one clip at full volume.
    float Hear(float seconds) {
        constexpr float frame = 0.02f;
        std::vector<float> samples(2 * frame * AudioOutput::Rate);
        for (int32_t i = 0; i < std::lround(seconds / frame); i++) {
            application.RunFrame(frame);
            AudioOutput::Render(samples);
        }
        return samples.back() * 2;
    }
    // The length of the longest clip that is playing.
    float PlayingLength() const {
        float length = 0;
        for (const AudioSource* source : application.FindComponents<AudioSource>())
            if (source->IsPlaying()) length = std::max(length, source->clip->Length());
        return length;
    }

    const Tests::TempFolder folder;
    Application application;
    const std::shared_ptr<GatedLoader> loader = std::make_shared<GatedLoader>();
    std::optional<Internals::SoundManagerImplementation> sounds;
};

TEST_F(SoundManagerTest, TheOldestVoiceGivesWayUnlessThePoolForbidsIt) {
    const Tests::ExpectedLog log{"Not prefetched sound"};
    Define("Shot", R"("concurrencySettings": { "uniquePoolSize": 2 })");
    Define("Voice", R"("concurrencySettings": { "isInterruptable": false })");
    const auto first = Start("Shot"), second = Start("Shot"), third = Start("Shot");
    EXPECT_FALSE(first->IsPlaying());
    EXPECT_TRUE(second->IsPlaying());
    EXPECT_TRUE(third->IsPlaying());
    first->Stop(); // its source is the third one's now
    first->volume(0.1f);
    EXPECT_TRUE(third->IsPlaying());
    EXPECT_EQ(third->volume(), 1);

    const auto line = Start("Voice"), other = Start("Voice");
    EXPECT_TRUE(line->IsPlaying() && !other->IsPlaying());
}

TEST_F(SoundManagerTest, ChoosesAmongClips) {
    const Tests::ExpectedLog log{"Not prefetched sound"};
    Define("Line", "\"loop\": false", R"("clips": ["Clip1", "Clip2"], "hasMultipleClips": true)");
    Define("Steps", "\"loop\": false", R"("clips": ["Clip1", "Clip2"], "random": "TryNotPlaySameInRow")");
    const auto line = sounds->GetEffectInstance("Line");
    for (const auto& [index, length] : {std::pair(-5, 1), {1, 2}, {99, 0}}) {
        line->Play(index);
        EXPECT_EQ(PlayingLength(), length);
        line->Stop();
    }
    float last = 0;
    for (int i = 0; i < 9; i++) {
        if (i > 4) sounds->UnloadUnusedAssets();
        const auto step = Start("Steps");
        EXPECT_NE(std::exchange(last, PlayingLength()), PlayingLength());
        step->Stop();
    }
}

TEST_F(SoundManagerTest, VolumeIsTheProductOfLevelFadeAndTags) {
    const Tests::ExpectedLog log{"Not prefetched sound", "SoundManager config does not contain"};
    Define(
        "Tune", R"("tags": ["sound", "music", "misspelt"], "timingSettings": { "fadeInTime": 1, "fadeOutTime": 0.4 })");
    const auto tune = Start("Tune");
    tune->volume(0.8f);
    EXPECT_NEAR(Hear(0.5f), 0.4f, 0.01f);
    sounds->SetVolume(0.5f, "sound");
    sounds->SetVolume(7, "music");
    EXPECT_NEAR(Hear(0.6f), 0.4f, 0.01f);
    tune->RemoveTag("sound");
    tune->Stop();
    EXPECT_FALSE(tune->IsPlaying());
    EXPECT_NEAR(Hear(0.2f), 0.4f, 0.01f);
    EXPECT_EQ(Hear(0.3f), 0);
    EXPECT_THROW(sounds->GetVolume("misspelt"), KeyNotFoundException);
}

TEST_F(SoundManagerTest, ResumesItsOwnClipOnceNoTagIsPaused) {
    const Tests::ExpectedLog log{"Not prefetched sound"};
    Define("Tune", R"("tags": ["sound", "music"])", R"("clips": ["Clip3", "Clip1"], "hasMultipleClips": true)");
    const auto tune = sounds->GetEffectInstance("Tune");
    tune->Play(1);
    Hear(0.6f);
    sounds->PauseSoundSystem(0);
    sounds->ResumeSoundSystem("music", 0);
    EXPECT_EQ(Hear(2), 0);
    sounds->ResumeSoundSystem("sound", 0);
    EXPECT_NEAR(Hear(0.3f), 1, 0.01f);
    EXPECT_EQ(Hear(0.2f), 0);
}

TEST_F(SoundManagerTest, DelayedSenderDucksOthersUntilItsClipHasEnded) {
    const Tests::ExpectedLog log{"Not prefetched sound"};
    Define("Tune", R"("loop": true)");
    Define("Voice", R"("volume": [false, 0, 0], "duckingSettings": ["Sender", 0.2])", R"("clips": ["Clip1"])");
    const auto tune = Start("Tune"), voice = Start("Voice");
    EXPECT_NEAR(Hear(0.18f), 1, 0.01f);
    EXPECT_NEAR(Hear(0.6f), 0.5f, 0.01f);
    EXPECT_NEAR(Hear(0.6f), 0.5f, 0.01f);
    EXPECT_NEAR(Hear(1.4f), 1, 0.01f);

    Define("Late", R"("timingSettings": { "delayBeforePlay": 0.5 }, "duckingSettings": ["Sender", 0])");
    auto late = Start("Late");
    EXPECT_NEAR(Hear(0.42f), 0.5f, 0.01f);
    late = nullptr;
    sounds->UnloadUnusedAssets(); // it never starts
    EXPECT_NEAR(Hear(2), 1, 0.01f);
}

TEST_F(SoundManagerTest, FadeValueNeverPassesItsTargetAndRestsWhileThePlayerIsAway) {
    Internals::FadeValue value(0.5f);
    value.Fade(1, 1);
    application.RunFrame(0.05);
    application.paused.value(true);
    application.RunFrame(5);
    application.paused.value(false);
    EXPECT_LT(value.value(), 0.6f);
    application.RunFrame(0.92);
    EXPECT_EQ(value.value(), 1);
}

TEST_F(SoundManagerTest, DelayAndIntervalGateTheStart) {
    const Tests::ExpectedLog log{"Not prefetched sound"};
    Define("Late", R"("timingSettings": { "delayBeforePlay": 0.2 })", R"("clips": ["Clip1"])");
    Define("Rare", R"("timingSettings": { "minInterval": 0.2 }, "concurrencySettings": { "uniquePoolSize": 3 })");
    Start("Late")->Stop();
    EXPECT_EQ(Hear(0.3f), 0);
    const auto late = Start("Late");
    EXPECT_FALSE(late->IsOver());
    Hear(0.1f);
    late->Stop();
    EXPECT_TRUE(late->IsOver());
    sounds->GetEffect("Late")->Play({}); // disposed before it starts
    EXPECT_EQ(Hear(0.1f), 0);
    EXPECT_NEAR(Hear(0.2f), 1, 0.01f);

    EXPECT_TRUE(Start("Rare")->IsPlaying());
    Hear(0.1f);
    EXPECT_FALSE(Start("Rare")->IsPlaying());
    Hear(0.14f);
    EXPECT_TRUE(Start("Rare")->IsPlaying());
}

TEST_F(SoundManagerTest, RandomLoopGoesOnAndEndsWithItsTail) {
    const Tests::ExpectedLog log{"Not prefetched sound"};
    Define("Engine", R"("loop": true, "loopType": "RandomClip")",
        R"("clips": ["Clip1", "Clip1"], "random": "Regular", "tail": "Clip2")");
    const auto engine = Start("Engine");
    EXPECT_NEAR(Hear(2.5f), 1, 0.01f);
    engine->Stop();
    EXPECT_FALSE(engine->IsPlaying());
    EXPECT_EQ(PlayingLength(), 2);
    EXPECT_EQ(Hear(2.2f), 0);
}

// The pieces last 61, 62 and 63 seconds.
TEST_F(SoundManagerTest, PlaylistGoesOnWithTheNextPiece) {
    for (const int32_t seconds : {61, 62, 63})
        AudioClip(AudioSamples{1000, 1, std::vector<int16_t>(seconds * 1000, 16384)})
            .SaveWave(folder / ("Piece" + std::to_string(seconds) + ".wav"));
    Define("Band", R"("loop": true, "loopType": "RandomClip")",
        R"("clips": ["Piece61", "Piece62", "Piece63"], "random": "Sequentially", "isPlaylist": true)");
    const auto prefetch = sounds->PrefetchAsync("Band");
    Workers::Finish();
    MainThread::RunPosted();
    EXPECT_TRUE(prefetch.IsCompleted());

    const auto band = Start("Band");
    const float first = PlayingLength();
    std::weak_ptr<const AudioSamples> played;
    for (AudioSource* source : application.FindComponents<AudioSource>())
        if (source->IsPlaying()) {
            played = source->clip->samples();
            source->time(first - 0.5f);
        }
    Hear(0.2f);
    Workers::Finish();
    for (int32_t i = 0; i < 50; i++) {
        Hear(0.02f);
        EXPECT_TRUE(band->IsPlaying() && !band->IsOver());
    }
    EXPECT_EQ(PlayingLength(), first == 63 ? 61 : first + 1);
    EXPECT_TRUE(played.expired());
    EXPECT_NEAR(Hear(0.1f), 1, 0.01f);
}

TEST_F(SoundManagerTest, SharedSourceForgetsTheFiltersAndLoopOfTheSoundBefore) {
    const Tests::ExpectedLog log{"Not prefetched sound"};
    const String shared =
        R"("sound3DSettings": { "spatialBlend": 0 }, "concurrencySettings": { "useUniquePool": false })";
    Define("Far", shared + R"(, "loop": true, "filters": [{ "@type": "LowPassFilterConfiguration",
        "freq": { "isConstant": false, "valueCurve": { "keys": [[1, 22000], [30, 1000]] } } },
        { "@type": "HighPassFilterConfiguration" }])");
    Define("Plain", shared, R"("clips": ["Clip1"])");
    Define("Lost", R"("concurrencySettings": { "useUniquePool": false, "sharedPoolID": "Nowhere" })");
    application.ActiveScene().Add("Ear").AddComponent<AudioListener>();
    Start("Far")->position({30, 0, 0});
    EXPECT_NEAR(Hear(0.1f), 0, 0.01f);
    EXPECT_EQ(application.FindComponents<AudioFilter>()[0]->cutoff, 1000);
    Start("Plain");
    EXPECT_NEAR(Hear(0.1f), 1, 0.01f);
    EXPECT_EQ(Hear(1), 0);
    EXPECT_THROW(sounds->GetEffect("Lost"), Exception);
}

TEST_F(SoundManagerTest, RequestsShareOneLoadThatNoneOfThemCancels) {
    Define("Shot", "\"loop\": false");
    loader->gate.emplace();
    CancellationSource impatient;
    const auto first = sounds->GetEffectInstanceAsync("Shot", impatient.Token());
    const auto second = sounds->GetEffectInstanceAsync("Shot", {});
    impatient.Cancel();
    loader->gate->SetResult();
    EXPECT_TRUE(first.IsCanceled());
    second.Result()->Play();
    EXPECT_EQ(PlayingLength(), 3);
    EXPECT_EQ(loader->loads, 2); // the settings and the clip
    EXPECT_FALSE(sounds->GetEffect("Unknown"));
    EXPECT_FALSE(sounds->GetEffectInstanceAsync("Unknown", {}).Result());
}

TEST_F(SoundManagerTest, AMissingClipIsReplacedAsTheContentSays) {
    const Tests::ExpectedLog log{"Not prefetched sound"};
    Files::Write(folder / "SoundManagerFallback.json", R"({ "Lost": "Clip2" })");
    Define("Shot", "\"loop\": false", R"("clips": ["Weapons/Lost"])");
    Start("Shot");
    EXPECT_NEAR(Hear(1.9f), 1, 0.01f);
    EXPECT_EQ(Hear(0.2f), 0);
}

TEST_F(SoundManagerTest, EndOfASceneFreesUnusedSoundsAndCleanupStopsAll) {
    const Tests::ExpectedLog log{"Not prefetched sound"};
    Define("Kept", "\"loop\": true");
    Define("Dropped", "\"loop\": true");
    Files::Write(folder / "Scene.json", "[]");
    application.LoadScene("Scene");
    const auto kept = Start("Kept");
    Start("Dropped");
    const size_t before = application.FindComponents<AudioSource>().size();
    application.LoadScene("Scene");
    EXPECT_EQ(application.FindComponents<AudioSource>().size(), before - 1);
    EXPECT_NEAR(Hear(0.1f), 1, 0.01f);

    sounds->Cleanup();
    EXPECT_EQ(Hear(0.1f), 0);
    kept->Play();
    EXPECT_NEAR(Hear(0.1f), 1, 0.01f);
    sounds.reset();
    kept->Stop();
    EXPECT_TRUE(application.LastingScene().Roots().empty());
}

TEST_F(SoundManagerTest, GroupWithARepeatedIdIsRefusedWhole) {
    ISoundManagerConfiguration& configuration = sounds->configuration();
    configuration.AddAssetSource("root", {{"A", "Root/A"}});
    EXPECT_ANY_THROW(configuration.AddAssetSource("meta", {{"B", "Meta/B"}, {"A", "Meta/A"}}));
    EXPECT_EQ(configuration.GetConfigurationAssetPath("B"), nullptr);
    configuration.AddAssetSource("meta", {{"B", "Meta/B"}});
    configuration.RemoveAssetSource("root");
    EXPECT_EQ(configuration.GetConfigurationAssetPath("A"), nullptr);
    EXPECT_EQ(configuration.GetConfigurationAssetPath("B"), "Meta/B");
}

} // namespace
