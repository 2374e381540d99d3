#include "Settings/PersistentSettings.h"

#include "Support/TempFolder.h"

#include <gtest/gtest.h>

namespace Kvd::Ibo::UI::Root {
namespace {

struct PersistentSettingsTest : testing::Test {
    std::shared_ptr<IPersistentSettings> Make() {
        return std::make_shared<PersistentSettings>(preferences, std::make_shared<CorePersistentSettings>(preferences),
            std::make_shared<QualityPersistentSettings>(
                preferences, [this] { return presets; }, [] { return String("High"); }),
            &config);
    }

    Tests::TempFolder folder;
    std::shared_ptr<Preferences> preferences = std::make_shared<Preferences>(folder / "preferences");
    GameConfigRef config;
    int32_t presets = 5;
};

TEST_F(PersistentSettingsTest, LastFromTheFirstStartOn) {
    config.isAimAssistanceEnabledByDefault = true;
    Make();
    EXPECT_EQ(preferences->GetInt("fps"), 60);
    config.isAimAssistanceEnabledByDefault = false; // for new players
    EXPECT_TRUE(Make()->aimAssistance().value());
    Make()->music().value(0.25f);
    Make()->skipRepeatingCutscenes().value(false);
    EXPECT_EQ(Make()->music().value(), 0.25f);
    EXPECT_FALSE(Make()->skipRepeatingCutscenes().value());
}

TEST_F(PersistentSettingsTest, TheChosenQualityIsOneThatThereIs) {
    preferences->SetInt("QualityPresetSelectedIndex", 7);
    presets = 0;
    const auto settings = Make();
    EXPECT_EQ(settings->selectedQualityPresetIndex().value(), 7) << "nobody knows yet";
    presets = 5;
    settings->UpdateQualitySettings();
    EXPECT_EQ(preferences->GetInt("QualityPresetSelectedIndex"), 4);
    presets = 3;
    EXPECT_EQ(Make()->selectedQualityPresetIndex().value(), 2);
}

} // namespace
} // namespace Kvd::Ibo::UI::Root
