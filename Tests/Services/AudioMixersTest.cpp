#include "AudioMixers/AudioMixerSnapshotSwitcherView.h"
#include "AudioMixers/AudioMixersController.h"
#include "AudioMixers/PauseMenuAudioeffectController.h"
#include "Files/Files.h"
#include "Files/Folders.h"
#include "Scene/Application.h"
#include "Support/TempFolder.h"
#include "Utils/Audio/AudioSourcesCollection.h"
#include "Utils/Audio/EnvironmentAudioSource.h"

#include <gtest/gtest.h>

using namespace Kvd;
using namespace Kvd::Ibo::Game::Audio;

namespace {

struct Settings : Ibo::UI::Root::ICorePersistentSettings {
    const ReactiveProperty<float>& sound() const override { return volumes[0]; }
    const ReactiveProperty<float>& music() const override { return volumes[1]; }
    const ReactiveProperty<float>& voiceover() const override { return volumes[2]; }
    const ReactiveProperty<int32_t>& fps() const override { return frames; }

    std::array<ReactiveProperty<float>, 3> volumes;
    ReactiveProperty<int32_t> frames;
};

struct Provider : Features::DLC::Providers::IResourceAssetProvider {
    void* LoadAsset(const Type& type, const String& path) override {
        return path == this->path ? Application::Get().GetAssets().Get(type, file) : nullptr;
    }

    String path, file;
};

struct AudioMixersTest : testing::Test {
    AudioMixer& ReadMixer() const {
        Folders::SetCurrent({"", "", "", folder.Path()});
        Files::Write(folder / "Mixer.json", R"({
            "parameters": { "Sound": 1, "Steps": 1, "Music": 1, "Voice": 1, "World": 1 },
            "snapshots": { "Paused": { "World": 0 }, "Played": { "World": 7 } }
        })");
        return Application::Get().GetAssets().Get<AudioMixer>("Mixer");
    }

    const Tests::TempFolder folder;
    Application application;
    AudioMixer& mixer = ReadMixer();
};

} // namespace

TEST_F(AudioMixersTest, FollowTheSettings) {
    Files::Write(folder / "Bundles.json", R"({
        "SoundVolumeMixerParams": [["Mixer", "Sound"], ["Mixer", "Unknown"], ["Mixer", "Steps"]],
        "MusicVolumeMixerParams": [["Mixer", "Music"]],
        "_dependenceVolumeOfSettings": { "keys": [[0, -80, 80, 80], [1, 0, 80, 80]] }
    })");
    Files::Write(folder / "BuiltIn.json", R"({
        "SoundVolumeMixerParams": [["Mixer", "Steps"]],
        "_dependenceVolumeOfSettings": { "keys": [[0, -20, 20, 20], [1, 0, 20, 20]] }
    })");
    const auto bundles = std::make_shared<Provider>(), builtIn = std::make_shared<Provider>();
    bundles->path = "Assets/Content/BuildAssets/AudioMixer/AudioMixersConfigurationBundles.asset";
    bundles->file = "Bundles";
    builtIn->path = "AudioMixersConfigurationBuiltIn";
    builtIn->file = "BuiltIn";
    const auto settings = std::make_shared<Settings>();
    settings->volumes[0].value(0.5f);
    settings->volumes[1].value(-0.2f);

    int32_t errors = 0;
    const auto handler = SetUnhandledErrorHandler([&](const std::exception_ptr&) { errors++; });
    AudioMixersController controller(bundles, builtIn, settings);
    SetUnhandledErrorHandler(handler);
    EXPECT_EQ(errors, 1); // the unknown parameter
    EXPECT_FLOAT_EQ(mixer.Get("Sound"), -40);
    EXPECT_FLOAT_EQ(mixer.Get("Steps"), -10);
    EXPECT_FLOAT_EQ(mixer.Get("Music"), -80);
    EXPECT_FLOAT_EQ(mixer.Get("Voice"), 1);
    settings->volumes[1].value(1.7f);
    EXPECT_FLOAT_EQ(mixer.Get("Music"), 0);
    EXPECT_EQ(settings->music().value(), 1.7f);

    controller.Dispose();
    settings->volumes[1].value(0);
    EXPECT_FLOAT_EQ(mixer.Get("Music"), 0);

    builtIn->path = "";
    EXPECT_THROW(AudioMixersController(bundles, builtIn, settings), IOException);
}

TEST_F(AudioMixersTest, OfTheGameAreSilentAtZeroAndFullAtOne) {
    Folders::SetCurrent({"", "", "", Folders::FindContent()});
    const AudioMixersConfiguration configuration("AudioMixersConfigurationBuiltIn");
    for (const auto* params : {&configuration.SoundVolumeMixerParams, &configuration.MusicVolumeMixerParams,
             &configuration.VoiceoverVolumeMixerParams})
        EXPECT_EQ((*params)[0].mixer->Get((*params)[0].paramName), configuration.GetVolume(1));
    EXPECT_EQ(configuration.GetVolume(0), -80);
    for (const char* snapshot : {"Playing", "Paused", "Silent"})
        EXPECT_NO_THROW(AudioMixerSnapshot(String("Sounds/Game/") + snapshot));
}

TEST_F(AudioMixersTest, SwitchToSnapshots) {
    auto& paused = application.GetAssets().Get<AudioMixerSnapshot>("Mixer/Paused");
    auto& played = application.GetAssets().Get<AudioMixerSnapshot>("Mixer/Played");
    const auto open = [&](const String& name) {
        SceneObject& object = application.ActiveScene().Add(name);
        object.activeSelf(false);
        auto& menu = object.AddComponent<PauseMenuAudioeffectController>();
        menu.snapshotPauseMenuActive = &paused;
        menu.snapshotPauseMenuInactive = &played;
        menu.transitionTime = 0;
        object.activeSelf(true);
        return &object;
    };
    SceneObject *const offer = open("Offer"), *const menuOverIt = open("Menu");
    for (const auto& [closed, volume] : {std::pair(menuOverIt, 0), std::pair(offer, 7)}) {
        EXPECT_EQ(mixer.Get("World"), 0);
        closed->Destroy();
        application.RunFrame(0.02);
        EXPECT_EQ(mixer.Get("World"), volume);
    }

    auto& switcher = application.ActiveScene().Add("Switcher").AddComponent<AudioMixerSnapshotSwitcherView>();
    switcher._onCallbackAudioMixerSnapshots = {&played, &paused};
    switcher._onDisableAudioMixerSnapshots = {&played};
    switcher.OnCallback();
    EXPECT_EQ(mixer.Get("World"), 0);
    switcher.enabled(false);
    EXPECT_EQ(mixer.Get("World"), 7);
}

TEST_F(AudioMixersTest, SourcesArePlayedByIndexAndWhenTheMatchStarts) {
    AudioClip clip;
    SceneObject& object = application.ActiveScene().Add("Fountain");
    object.activeSelf(false);
    auto& source = object.AddComponent<AudioSource>();
    source.clip = &clip;
    auto& environment = object.AddComponent<EnvironmentAudioSource>();
    object.activeSelf(true);
    EXPECT_FALSE(source.IsPlaying());
    environment.Play();
    EXPECT_TRUE(source.IsPlaying());
    source.Stop();

    auto& collection = application.ActiveScene().Add("Sounds").AddComponent<AudioSourcesCollection>();
    collection._audioSources = {&source};
    const auto errorOf = [&](int32_t index) {
        try {
            collection.PlayByIndex(index);
        } catch (const ArgumentException& error) {
            return error.Message();
        }
        return String();
    };
    EXPECT_EQ(errorOf(-1), "'-1' must be greater than zero");
    EXPECT_EQ(errorOf(1), "'index' = 1 is out of range, audio sources count = 1");
    collection.PlayByIndex(0);
    EXPECT_TRUE(source.IsPlaying());
    object.Destroy();
    application.RunFrame(0.02);
    EXPECT_EQ(errorOf(0), nullptr);
}
