#include "Audio/AudioOutput.h"
#include "Files/Folders.h"
#include "Scene/Application.h"
#include "SoundManager/SampleEffectConfigurationData.h"
#include "SoundManager/SoundManagerImplementation.h"
#include "Support/TempFolder.h"

#include <gtest/gtest.h>
#include <sndfile.h>

using namespace Kvd::SoundManager;

namespace {

struct SoundManagerTest : testing::Test {
    SoundManagerTest() {
        Folders::SetCurrent({"", "", "", folder.Path()});
        WriteSound("Long.wav", 1);
        WriteSound("Longer.wav", 2);
        Write("Shot.json", R"({"clips": ["Long"], "spatialBlend": 0, "voices": 2})");
        Write("Voice.json", R"({"clips": ["Long", "Longer"], "hasMultipleClips": true, "isInterruptable": false})");
        Write("Steps.json", R"({"clips": ["Long", "Longer"], "random": "TryNotPlaySameInRow"})");
        Write("Broken.json", R"({"clips": ["Long"], "voices": 1000000000})");
    }
    void Write(std::string_view name, std::string_view text) { Files::Write(folder / name, text); }
    void WriteSound(std::string_view name, int32_t seconds) {
        SF_INFO info{.samplerate = 8000, .channels = 1, .format = SF_FORMAT_WAV | SF_FORMAT_PCM_16};
        SNDFILE* file = sf_open((folder / name).CString(), SFM_WRITE, &info);
        const std::vector<int16_t> samples(seconds * info.samplerate, 20000);
        sf_write_short(file, samples.data(), samples.size());
        sf_close(file);
    }

    std::shared_ptr<ISoundEffectInstance> Make(const char* id) {
        return sounds.GetEffectInstanceAsync(id, {}).Result();
    }
    // The longest that sounds now, in seconds of the recording.
    float Length() const {
        float length = 0;
        for (const AudioSource* source : application.FindComponents<AudioSource>())
            if (source->IsPlaying()) length = std::max(length, source->clip->Length());
        return length;
    }
    static float Hear(float seconds) {
        std::vector<float> samples(2 * std::lround(seconds * AudioOutput::Rate));
        AudioOutput::Render(samples);
        return samples.back();
    }

    const Tests::TempFolder folder;
    Application application;
    Internals::SoundManagerImplementation sounds{
        {{"Shot", "Shot"}, {"Voice", "Voice"}, {"Steps", "Steps"}, {"Broken", "Broken"}}};
};

} // namespace

TEST_F(SoundManagerTest, TheOldestVoiceGivesWay) {
    const auto first = Make("Shot"), second = Make("Shot"), third = Make("Shot");
    first->volume(0.5f);
    first->Play();
    EXPECT_NEAR(Hear(0.1f), 0.5f * 20000 / 32768, 0.01f);
    second->Play();
    third->Play();
    EXPECT_TRUE(!first->IsPlaying() && second->IsPlaying() && third->IsPlaying());
    first->Stop(); // not the third one's
    EXPECT_TRUE(third->IsPlaying());
    second->Stop();
    first->Play();
    EXPECT_TRUE(first->IsPlaying() && third->IsPlaying());

    const auto line = Make("Voice"), other = Make("Voice");
    line->Play(7);
    other->Play();
    EXPECT_TRUE(line->IsPlaying() && !other->IsPlaying());
}

TEST_F(SoundManagerTest, EndsWithItsOwnerUnlessItWasForgotten) {
    Make("Shot")->Play();
    EXPECT_EQ(Length(), 0);
    sounds.GetEffect("Shot")->Play({});
    EXPECT_EQ(Length(), 1);
}

TEST_F(SoundManagerTest, ChoosesAmongRecordings) {
    const auto line = Make("Voice"), steps = Make("Steps");
    for (const auto& [index, length] : {std::pair(-5, 1), {1, 2}, {99, 2}}) {
        line->Play(index);
        EXPECT_EQ(Length(), length);
        line->Stop();
    }
    float last = 0;
    for (int i = 0; i < 5; i++) {
        steps->Play(0);
        EXPECT_NE(Length(), last);
        last = Length();
        steps->Stop();
    }
}

TEST_F(SoundManagerTest, UnknownAndDamagedSoundsAreSilent) {
    EXPECT_FALSE(sounds.GetEffect("Unknown"));
    EXPECT_FALSE(Make("Unknown"));
    const auto broken = Make("Broken");
    broken->Play();
    EXPECT_FALSE(broken->IsPlaying());
}
