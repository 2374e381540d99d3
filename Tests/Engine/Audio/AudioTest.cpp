#include "Audio/AudioDevice.h"
#include "Audio/AudioFilter.h"
#include "Audio/AudioListener.h"
#include "Audio/AudioOutput.h"
#include "Audio/AudioReverb.h"
#include "Audio/AudioSource.h"
#include "Files/Folders.h"
#include "Scene/Application.h"
#include "Support/TempFolder.h"

#include <gtest/gtest.h>

#include <numbers>
#include <random>

namespace {

// The loudest of each side.
struct Heard {
    float left = 0, right = 0;
};

struct AudioTest : testing::Test {
    AudioTest() {
        Folders::SetCurrent({"", "", "", folder.Path()});
        Hear(0.1f); // what another test has left
    }

    // Lets time pass and tells what is heard at its end.
    static Heard Hear(float seconds) {
        std::vector<float> samples(2 * std::lround(seconds * AudioOutput::Rate));
        AudioOutput::Render(samples);
        Heard heard;
        for (size_t i = samples.size() / 2 / 2 * 2; i < samples.size(); i += 2) {
            heard.left = std::max(heard.left, std::abs(samples[i]));
            heard.right = std::max(heard.right, std::abs(samples[i + 1]));
        }
        return heard;
    }
    // Renders the sum of both sides, and runs a frame every 10 ms.
    std::vector<float> Record(float seconds, const std::function<void(float time)>& onFrame = {}) {
        constexpr float frame = 0.01f;
        std::vector<float> heard;
        for (float time = 0; time < seconds; time += frame) {
            if (onFrame) onFrame(time);
            application.RunFrame(frame);
            std::vector<float> samples(2 * std::lround(frame * AudioOutput::Rate));
            AudioOutput::Render(samples);
            for (size_t i = 0; i < samples.size(); i += 2) heard.push_back(samples[i] + samples[i + 1]);
        }
        return heard;
    }
    static double EnergyOf(std::span<const float> samples, float from, float to) {
        double energy = 0;
        for (size_t i = from * AudioOutput::Rate; i < to * AudioOutput::Rate; i++) energy += samples[i] * samples[i];
        return energy;
    }
    // The largest curvature; a click of the size x adds x to it.
    static float SharpestBend(std::span<const float> samples) {
        float sharpest = 0;
        for (size_t i = 2; i < samples.size(); i++)
            sharpest = std::max(sharpest, std::abs(samples[i] - 2 * samples[i - 1] + samples[i - 2]));
        return sharpest;
    }
    AudioMixerGroup& GroupWithReverb() {
        Files::Write(folder / "Hall.json", R"({ "groups": [{ "name": "World", "reverb": true }] })");
        return application.GetAssets().Get<AudioMixerGroup>("Hall/World");
    }

    // After a frame, in which the sources pass on what has changed.
    Heard HearNext() {
        application.RunFrame(0.02);
        return Hear(0.05f);
    }

    static AudioClip Tone(float hertz, float seconds, float loudness = 1) {
        AudioSamples samples{.rate = 24000};
        for (int32_t i = 0; i < seconds * samples.rate; i++)
            samples.values.push_back(
                std::lround(32767 * loudness * std::sin(i * hertz / samples.rate * 2 * std::numbers::pi)));
        return AudioClip(std::move(samples));
    }

    AudioSource& Source(AudioClip& clip) {
        AudioSource& source = application.ActiveScene().Add("Source").AddComponent<AudioSource>();
        source.clip = &clip;
        return source;
    }

    const Tests::TempFolder folder;
    Application application;
};

} // namespace

TEST_F(AudioTest, PlaysToTheEndWithPauses) {
    AudioClip clip = Tone(440, 1), other = Tone(440, 1);
    AudioSource& source = Source(clip);
    EXPECT_FALSE(source.IsPlaying());
    source.Play();
    EXPECT_NEAR(Hear(0.25f).left, 1, 0.01f);
    EXPECT_TRUE(source.IsPlaying());
    EXPECT_NEAR(source.time(), 0.25f, 0.001f);

    source.Pause();
    Hear(0.1f);
    EXPECT_EQ(Hear(0.1f).left, 0);
    EXPECT_FALSE(source.IsPlaying());
    EXPECT_NEAR(source.time(), 0.25f, 0.001f);
    source.clip = &clip; // the same one does not start again
    source.Play();
    Hear(0.5f);
    EXPECT_NEAR(source.time(), 0.75f, 0.001f);
    Hear(0.3f);
    EXPECT_FALSE(source.IsPlaying());

    source.Play();
    source.time(0.999f);
    source.Pause();
    Hear(0.1f);
    source.Play();
    Hear(0.1f);
    EXPECT_FALSE(source.IsPlaying()) << "it doesn't start again";

    source.Play();
    source.pitch = 2;
    HearNext();
    EXPECT_NEAR(source.time(), 0.1f, 0.001f);
    source.time(0.9f);
    Hear(0.1f);
    EXPECT_FALSE(source.IsPlaying());

    source.loops = true;
    source.Play();
    Hear(0.7f);
    EXPECT_TRUE(source.IsPlaying());
    EXPECT_NEAR(source.time(), 0.4f, 0.001f);
    source.clip = &other;
    EXPECT_FALSE(source.IsPlaying());
    HearNext();
    EXPECT_EQ(HearNext().left, 0);
}

TEST_F(AudioTest, SoundsGoTogether) {
    AudioClip clip = Tone(440, 2, 0.5f);
    AudioSource& source = Source(clip);
    source.PlayOneShot(clip, 0.5f);
    EXPECT_NEAR(HearNext().left, 0.25f, 0.01f);
    source.Play();
    source.time(Tone(440, 0.07f).Length()); // where the other one is
    EXPECT_GT(HearNext().left, 0.3f);
    source.isMuted = true;
    EXPECT_EQ(HearNext().left, 0);
    source.isMuted = false;
    source.volume = NAN;
    source.Play();
    EXPECT_EQ(HearNext().left, 0);
    source.volume = 1;
    EXPECT_GT(HearNext().left, 0.3f);
    source.Object().activeSelf(false);
    Hear(0.1f);
    EXPECT_EQ(Hear(0.1f).left, 0);
}

TEST_F(AudioTest, DistanceAndSideAreHeard) {
    AudioClip clip = Tone(440, 10);
    AudioSource& source = Source(clip);
    source.Play();
    source.pan = -0.5f;
    EXPECT_NEAR(HearNext().left, 1, 0.01f);
    EXPECT_NEAR(HearNext().right, 0.5f, 0.01f);

    source.pan = 0;
    source.spatialBlend = 1;
    source.minDistance = 2;
    source.maxDistance = 10;
    source.customRolloff.keys = {{0, 0.5f}, {100, 0.5f}};
    EXPECT_NEAR(HearNext().right, 1, 0.01f); // nobody listens from anywhere
    AudioListener& listener = application.ActiveScene().Add("Ears").AddComponent<AudioListener>();
    const struct {
        Rolloff rolloff;
        float distance, volume;
    } cases[] = {{Rolloff::Logarithmic, 1, 1}, {Rolloff::Logarithmic, 4, 0.5f}, {Rolloff::Logarithmic, 50, 0.2f},
        {Rolloff::Linear, 6, 0.5f}, {Rolloff::Linear, 50, 0}, {Rolloff::Custom, 50, 0.5f}};
    for (const auto& [rolloff, distance, volume] : cases) {
        source.rolloff = rolloff;
        source.Object().transform.position({0, 0, distance});
        EXPECT_NEAR(HearNext().left, volume, 0.01f) << distance;
    }
    // The listener turns to the left.
    listener.Object().transform.localRotation(Quaternion::Euler({0, -90, 0}));
    const Heard heard = HearNext();
    EXPECT_NEAR(heard.left, 0, 0.01f);
    EXPECT_NEAR(heard.right, 0.5f, 0.01f);
}

TEST_F(AudioTest, FiltersHoldBackTones) {
    AudioClip low = Tone(100, 10), high = Tone(6000, 10);
    for (AudioClip* clip : {&low, &high}) {
        AudioSource& source = Source(*clip);
        source.Play();
        AudioFilter& filter = source.Object().AddComponent<AudioFilter>();
        filter.cutoff = 1000;
        const bool isLow = clip == &low;
        EXPECT_NEAR(HearNext().left, isLow ? 1 : 0, 0.05f);
        filter.kind = AudioFilterKind::HighPass;
        EXPECT_NEAR(HearNext().left, isLow ? 0 : 1, 0.1f);
        filter.cutoff = std::numeric_limits<float>::quiet_NaN();
        source.bypassesFilters = true;
        EXPECT_NEAR(HearNext().left, 1, 0.1f);
        source.Stop();
        Hear(0.1f);
    }
}

TEST_F(AudioTest, ManyLoudSoundsAreNotCutFlat) {
    AudioClip clip = Tone(1000, 10);
    AudioSource& source = Source(clip);
    for (int32_t i = 0; i < 3; i++) source.PlayOneShot(clip);
    const std::vector<float> heard = Record(0.1f);
    EXPECT_NEAR(std::ranges::max(heard), 2, 0.01f); // of both sides
    const auto isFlat = [](float sample, float next) { return sample == next && std::abs(sample) > 1.9f; };
    EXPECT_TRUE(std::ranges::adjacent_find(heard, isFlat) == heard.end());
}

TEST_F(AudioTest, MixersBringGroupsToSnapshots) {
    Files::Write(folder / "Mixer.json", R"({
        "parameters": { "All": 0, "Music": -6.0206, "Cutoff": 22000 },
        "groups": [{ "name": "All", "volume": "All" },
                   { "name": "Music", "output": "All", "volume": "Music", "lowPass": "Cutoff" }],
        "snapshots": { "Normal": {}, "Quiet": { "Music": -26.0206, "All": -80 } }
    })");
    Assets& assets = application.GetAssets();
    AudioMixer& mixer = assets.Get<AudioMixer>("Mixer");
    AudioClip clip = Tone(440, 10);
    AudioSource& source = Source(clip);
    source.output = &assets.Get<AudioMixerGroup>("Mixer/Music");
    source.Play();
    EXPECT_NEAR(HearNext().left, 0.5f, 0.01f);

    mixer.Set("All", -6.0206f);
    EXPECT_NEAR(HearNext().left, 0.25f, 0.01f);
    assets.Get<AudioMixerSnapshot>("Mixer/Quiet").TransitionTo(1);
    Hear(0.5f);
    EXPECT_NEAR(mixer.Get("Music"), -16.0206f, 0.1f);
    Hear(0.5f);
    EXPECT_NEAR(HearNext().left, 0.025f, 0.001f);
    EXPECT_FLOAT_EQ(mixer.Get("All"), -6.0206f); // the program's own
    assets.Get<AudioMixerSnapshot>("Mixer/Normal").TransitionTo(0);
    EXPECT_FLOAT_EQ(mixer.Get("Music"), -6.0206f);

    mixer.Set("Cutoff", 20);
    Hear(0.1f);
    EXPECT_LT(HearNext().left, 0.01f);
    EXPECT_THROW(mixer.Set("Nothing", 0), KeyNotFoundException);
    EXPECT_THROW(AudioMixerGroup("Mixer/Nothing"), InvalidDataException);
    EXPECT_THROW(AudioMixerSnapshot("Mixer/Nothing"), InvalidDataException);
}

TEST_F(AudioTest, FiltersStartAndEndWithoutAClick) {
    AudioClip clip = Tone(200, 10, 0.5f);
    AudioSource& source = Source(clip);
    source.Play();
    const float smooth = SharpestBend(Record(0.2f));
    AudioFilter* filter = nullptr;
    const std::vector<float> heard = Record(0.4f, [&](float time) {
        if (!filter && time > 0.1f) {
            filter = &source.Object().AddComponent<AudioFilter>();
            filter->cutoff = 150;
        } else if (filter && time > 0.3f)
            filter->enabled(false);
        else if (filter && time > 0.2f)
            filter->cutoff = 400;
    });
    EXPECT_LT(SharpestBend(heard), smooth + 0.005f);
}

TEST_F(AudioTest, ARoomThrowsSoundsBackAsLongAsItDecays) {
    AudioClip clip = Tone(500, 0.02f);
    AudioSource& source = Source(clip);
    source.output = &GroupWithReverb();
    for (const float decay : {0.6f, 2.4f}) {
        auto zone = std::make_unique<AudioReverbZone>();
        zone->reverb.decay = decay;
        SceneObject& room = application.ActiveScene().Add("Room");
        room.AddComponent(std::move(zone));
        source.Play();
        const std::vector<float> heard = Record(1.5f);
        // 60 dB in the whole decay are so many in 0.4 s.
        const double fall = 10 * std::log10(EnergyOf(heard, 0.1f, 0.3f) / EnergyOf(heard, 0.5f, 0.7f));
        EXPECT_NEAR(fall, 60 * 0.4f / decay, 8 / decay) << decay;
        room.Destroy();
        EXPECT_LT(SharpestBend(Record(0.2f)), 0.002f);
    }
    source.Play();
    EXPECT_EQ(EnergyOf(Record(0.5f), 0.1f, 0.5f), 0);
}

TEST_F(AudioTest, WhatFliesPastSoundsHigherBeforeAndLowerAfterwards) {
    AudioClip clip = Tone(1000, 10);
    AudioSource& source = Source(clip);
    application.ActiveScene().Add("Ears").AddComponent<AudioListener>();
    source.spatialBlend = 1;
    source.rolloff = Rolloff::Custom;
    source.customRolloff.keys = {{0, 1}};
    source.spread = 180;
    source.Play();
    constexpr float speed = 34.3f; // a tenth of that of sound
    const std::vector<float> heard =
        Record(2, [&](float time) { source.Object().transform.position({0.5f, 0, (1 - time) * speed}); });
    const auto pitch = [&](float from) {
        const std::span<const float> part = std::span(heard).subspan(from * AudioOutput::Rate, AudioOutput::Rate / 2);
        int32_t waves = 0;
        for (size_t i = 1; i < part.size(); i++) waves += part[i - 1] < 0 && part[i] >= 0;
        return waves * 2;
    };
    EXPECT_NEAR(pitch(0.3f), 1000 / 0.9f, 6);
    EXPECT_NEAR(pitch(1.3f), 1000 / 1.1f, 6);
    EXPECT_LT(SharpestBend(std::span(heard).subspan(100)), 0.08f); // without its sudden start
}

TEST_F(AudioTest, DamagedFilesAreErrors) {
    const auto load = [&](const char* ending, const Bytes& bytes) {
        Files::Write(folder / (String("Sound") + ending), bytes);
        return AudioClip("Sound").Length();
    };
    try {
        load(".wav", "no sound");
        ADD_FAILURE();
    } catch (const InvalidDataException& error) {
        EXPECT_TRUE(error.Message().Contains("Sound.wav"));
    }
    EXPECT_THROW(AudioClip("Missing"), Exception);

    Tone(440, 0.05f).SaveWave(folder / "Whole.wav");
    const Bytes whole = Files::Read(folder / "Whole.wav");
    EXPECT_NEAR(load(".wav", whole), 0.05f, 0.001f);
    std::mt19937 random(1);
    for (int32_t i = 0; i < 100; i++) {
        Bytes bytes = whole.substr(0, i % 4 ? whole.size() : random() % whole.size());
        for (int32_t j = 0; j < 5 && !bytes.empty(); j++)
            bytes[random() % std::min<size_t>(bytes.size(), 64)] = random();
        try {
            load(".wav", bytes);
        } catch (const InvalidDataException&) {
        }
    }
}

TEST_F(AudioTest, ARecordingMayBeTooLoud) {
    constexpr std::string_view heading( // of two floats
        "RIFF\x2C\0\0\0WAVEfmt \x10\0\0\0\3\0\1\0\x40\x1F\0\0\0\x7D\0\0\4\0\x20\0data\x8\0\0\0", 44);
    const float values[] = {0.25f, 1.5f};
    Files::Write(folder / "Sound.wav", Bytes(heading) + Bytes(reinterpret_cast<const char*>(values), sizeof values));
    EXPECT_EQ(AudioClip("Sound").samples()->values, (std::vector<int16_t>{8192, 32767}));
}

TEST_F(AudioTest, SoundsEndWithoutADevice) {
    setenv("SDL_AUDIODRIVER", "none", 1);
    AudioDevice device;
    AudioClip clip = Tone(440, 0.5f);
    AudioSource& source = Source(clip);
    source.Play();
    device.Update(0.4f);
    EXPECT_TRUE(source.IsPlaying());
    device.Update(0.2f);
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(AudioTest, TheSpectrumShowsWhatIsPlaying) {
    AudioClip clip = Tone(3000, 1, 0.8f); // a quarter of the way up to 12,000 hertz
    AudioSource& source = Source(clip);
    source.volume = 0.5f;
    source.Play();
    Hear(0.25f);
    std::array<float, 64> bins;
    source.GetSpectrumData(bins, 1, FFTWindow::Hanning);
    EXPECT_NEAR(bins[16], 0.4f, 0.01f);
    EXPECT_NEAR(bins[24], 0, 0.01f);

    source.Stop();
    source.GetSpectrumData(bins, 0, FFTWindow::Rectangular);
    EXPECT_EQ(bins[16], 0);
}
