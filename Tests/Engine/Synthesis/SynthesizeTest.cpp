#include "Synthesis/Synthesize.h"

#include "Files/Folders.h"
#include "Support/TempFolder.h"
#include "Synthesis/Mixdown.h"

#include <gtest/gtest.h>

namespace {

using Synthesis::SoundFigures;

AudioSamples SynthesizeText(std::string_view text, int32_t variant = 0) {
    const Tests::TempFolder content;
    Folders::SetCurrent({"", "", "", content.Path()});
    Files::CreateFolder(content / "Sounds");
    Files::Write(content / "Sounds/Test.sound", text);
    const BlockLibrary library("Sounds/*.sound");
    return Synthesis::Synthesize(library, SoundRecipe(library.Get("sound", "Test")), variant);
}

TEST(SynthesizeTest, NoteHasItsPitchAndASustainedSoundIsLevelledByLoudness) {
    const auto figures = SoundFigures::Measure(SynthesizeText(R"(
instrument Flute
sine 1 attack .01 sustain decay .05
sound Test ui tempo 120 peak .5
notes Flute 0 1  r A4 2 up 12)"),
        false);
    EXPECT_NEAR(figures.brightness, 880, 10);
    EXPECT_NEAR(figures.seconds, 1.45f, 0.02f);
    EXPECT_NEAR(figures.loudness, 0.18f, 0.005f);
    EXPECT_LT(figures.edge, 0.002f);
}

TEST(SynthesizeTest, LoopWrapsItsEndRoundAndVariantsDifferButRepeat) {
    constexpr std::string_view text = "sound Test hero loop .5 variants 2\nsine 100 at .4 decay .3";
    const AudioSamples samples = SynthesizeText(text);
    EXPECT_EQ(samples.Frames(), samples.rate / 2);
    EXPECT_GT(samples.values[samples.rate / 400], 1000);
    EXPECT_LT(SoundFigures::Measure(samples, true).edge, 0.005f);
    EXPECT_NE(SynthesizeText(text, 1).values, samples.values);
    EXPECT_EQ(SynthesizeText(text, 1).values, SynthesizeText(text, 1).values);
}

TEST(SynthesizeTest, PhraseSoundsFromEachOfItsBeatsOn) {
    const std::string band = "instrument Flute\nsine 1 sustain\nphrase Call\nnotes Flute 1 .5  A4 C5 gain .5\n"
                             "sound Test music tempo 240 swing .2 bar 3\n";
    EXPECT_EQ(SynthesizeText(band + "cue Call 0 3 up 2 gain .5").values,
        SynthesizeText(band + "notes Flute 1 .5  B4 D5 r 2 | r 2 B4 D5 gain .25").values);
}

TEST(SynthesizeTest, WrongLineIsAnErrorWithFileAndLine) {
    for (const std::string line : {"sine 0", "sine 100 decoy 1", "put Test", "put Other", "notes Flute 0 1 H4",
             "notes Flute 0 1 A4 3 | B4", "cue Other 0", "play loud"}) {
        try {
            SynthesizeText("sound Test ui\n" + line + "\ninstrument Flute\nsine 1");
            ADD_FAILURE() << line;
        } catch (const FormatException& error) {
            EXPECT_TRUE(error.Message().StartsWith("Sounds/Test.sound:2: ")) << error.what();
        }
    }
}

} // namespace
