#include "Audio/SoundRecipe.h"
#include "Files/Files.h"
#include "Files/Folders.h"
#include "Scene/Application.h"
#include "Scene/BlockLibrary.h"
#include "SoundManager/Effects/SampleEffectConfigurationData.h"
#include "Synthesis/Mixdown.h"

#include <gtest/gtest.h>

#include <regex>

namespace {

TEST(SoundsTest, EveryRecipeGoesThroughTheMixerAndNeitherClipsNorClicks) {
    Folders::SetCurrent({"", "", "", Folders::FindContent()});
    Application application;
    for (const String& id : BlockLibrary::Sounds().Names("sound")) {
        SCOPED_TRACE(id.View());
        const Kvd::SoundManager::SampleEffectConfigurationData sound("Sounds/" + id);
        EXPECT_TRUE(sound.output && sound.output->bus);
        const auto figures =
            Synthesis::SoundFigures::Measure(*AudioClip(sound.clip.clips.Last()).samples(), sound.loop);
        EXPECT_LE(figures.peak, 0.9f);
        EXPECT_GT(figures.loudness, 0.004f);
        EXPECT_LT(figures.edge, sound.loop ? 0.06f : 0.03f);
    }
}

// Views and cutscenes play their sounds without a place: one of the world would come from the middle of the map.
TEST(SoundsTest, OnlyWhatHasAPlaceIsHeardFromThere) {
    const String content = Folders::FindContent();
    Folders::SetCurrent({"", "", "", content});
    const Application application;
    const std::regex member("\"sfxId\": \"(\\w+)\"");
    for (const String& file : Files::Below(content)) {
        if (!file.EndsWith(".json")) continue;
        const std::string text(Files::Read(file));
        for (std::sregex_iterator found(text.begin(), text.end(), member), end; found != end; ++found)
            EXPECT_NE(
                SoundRecipe(BlockLibrary::Sounds().Get("sound", String((*found)[1].str()))).kind, SoundKind::World)
                << file.View() << ": " << (*found)[1];
    }
}

// Each is played by a record, a view or a clip, or it is a part of another one.
TEST(SoundsTest, EveryRecipeIsHeard) {
    const String content = Folders::FindContent();
    std::string uses;
    for (const String& file : Files::Below(content)) {
        if (!std::ranges::any_of(std::array{".json", ".model", ".sound"}, [&](auto end) { return file.EndsWith(end); }))
            continue;
        std::istringstream text(Files::Read(file));
        for (std::string line; std::getline(text, line);)
            if (std::regex_search(
                    line, std::regex("sfx|music|buffParamString|\"sound|sound\"|Sound\"|Recordings/|^(put|pieces) ",
                              std::regex::icase)))
                uses += line + "\n";
    }
    Folders::SetCurrent({"", "", "", content});
    Application application;
    for (const String& id : BlockLibrary::Sounds().Names("sound"))
        EXPECT_TRUE(std::regex_search(uses, std::regex("[\" /]" + std::string(id.View()) + "[\"\\s]"))) << id.View();
}

} // namespace
