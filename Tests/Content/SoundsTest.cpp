#include "Files/Folders.h"
#include "Scene/Application.h"
#include "Scene/BlockLibrary.h"
#include "SoundManager/Effects/SampleEffectConfigurationData.h"
#include "Synthesis/Mixdown.h"

#include <gtest/gtest.h>

namespace {

TEST(SoundsTest, EveryRecipeGoesThroughTheMixerAndNeitherClipsNorClicks) {
    Folders::SetCurrent({"", "", "", Folders::FindContent()});
    Application application;
    for (const String& id : BlockLibrary::Sounds().Names("sound")) {
        SCOPED_TRACE(id.View());
        const Kvd::SoundManager::SampleEffectConfigurationData sound("Sounds/" + id);
        EXPECT_TRUE(sound.output && sound.output->bus);
        const auto figures = Synthesis::SoundFigures::Measure(*AudioClip(sound.clip.clips.Last()).samples, sound.loop);
        EXPECT_LE(figures.peak, 0.9f);
        EXPECT_GT(figures.loudness, 0.004f);
        EXPECT_LT(figures.edge, sound.loop ? 0.06f : 0.03f);
    }
}

} // namespace
