#include "App/CampaignTest.h"
#include "DamageCheck/DPSCheckingConfigWindowViewModel.h"
#include "DamageCheck/DamageCheckMatch.h"
#include "Equipment/EquipmentRules.h"
#include "Files/Files.h"
#include "Records/Damage.h"
#include "Records/Equipment.h"
#include "Records/Heroes.h"
#include "Session/GameplaySave.h"

namespace {

using namespace Kvd::Features::DPSChecking;
using namespace Kvd::Features::DPSChecking::Presentation;

struct DamageCheckTest : CampaignTest {
    void SetUp() override {
        CampaignTest::SetUp();
        config = Get<DPSCheckingConfig>();
        window.reset(Jub::DI::Construct<DPSCheckingConfigWindowViewModel>(*game->GetMetaScope()));
    }
    void TearDown() override { window = nullptr; }

    ChoiceSettingViewModel& HeroSetting(int32_t index) const {
        return dynamic_cast<ChoiceSettingViewModel&>(*window->heroSettings[index]);
    }
    static void Pick(const ChoiceSettingViewModel& choice, int32_t index) { choice.Select(choice.options()[index]); }
    void Save(const String& name) const {
        window->preset = name;
        window->savePreset->Execute();
    }

    std::shared_ptr<DPSCheckingConfig> config;
    std::shared_ptr<DPSCheckingConfigWindowViewModel> window;
};

} // namespace

TEST_F(DamageCheckTest, TotalsFollowTheBuild) {
    EXPECT_EQ(window->attackTotal(), config->hero->statsRef->attack);
    EXPECT_EQ(window->healthTotal(), config->hero->statsRef->hp);
    float power = window->totalPower();
    const auto grows = [&] { return std::exchange(power, window->totalPower()) < window->totalPower(); };
    Pick(HeroSetting(1), 5);
    EXPECT_TRUE(grows());
    Pick(*window->equipmentSlots[1]->item, 1);
    EXPECT_TRUE(grows());
    window->equipmentSlots[1]->level->text("9");
    EXPECT_TRUE(grows());
    for (const char* nonsense : {"nine", "-1", "1e30", "NaN"}) window->equipmentSlots[1]->level->text(nonsense);
    EXPECT_EQ(config->equipmentItems[1].upgradeLevel, 9);

    window->typedAttackTotal->text("5000");
    window->overrideAttackTotal(true);
    EXPECT_EQ(window->totalPower(), 5000 + window->healthTotal());

    Pick(HeroSetting(0), 0);
    EXPECT_EQ(config->heroLevel, config->hero->levelsRefs[5]);
    Pick(HeroSetting(0), 1);
    EXPECT_EQ(config->heroLevel, config->hero->levelsRefs[0]);
    EXPECT_TRUE(config->equipmentItems[1].item);
}

TEST_F(DamageCheckTest, APresetComesBackAndADamagedOneIsNamed) {
    Pick(*window->abilityLevels[3], 2);
    const auto ability = config->abilityLevels[3];
    Save("a.b");
    config->abilityLevels[3] = {};
    window.reset(Jub::DI::Construct<DPSCheckingConfigWindowViewModel>(*game->GetMetaScope()));
    window->loadPreset->Execute();
    EXPECT_EQ(config->abilityLevels[3], ability);

    Diagnostics::Logging::SetLogHandler("Test", nullptr);
    const String path = Folders::Current().data + "/dpschecking/a.b.json", sound = String(Files::Read(path));
    for (const String& damaged : {sound.Substring(0, 40), String("{}"), sound.Replace(config->hero->id.id, "nobody")}) {
        Files::Write(path, damaged);
        window->loadPreset->Execute();
        EXPECT_TRUE(window->presetError().Contains("a.b.json")) << damaged.View();
        EXPECT_EQ(config->abilityLevels[3], ability);
    }

    Save("../outside");
    EXPECT_FALSE(window->savePreset->CanExecute());
    EXPECT_EQ(window->presets->options().Count(), 1);
    window->presets->Select("a.b");
    window->deletePreset->Execute();
    EXPECT_FALSE(Files::Exists(path));
    EXPECT_FALSE(window->loadPreset->CanExecute());
}

TEST_F(DamageCheckTest, TheMatchHasTheBuildAndOneTargetAndIsNotSaved) {
    Pick(*window->equipmentSlots[4]->item, 1);
    Pick(*window->abilityLevels[0], 1);
    config->elementalShield = Get<IReference>()->GetAll<ElementalShieldRef>()[0];
    for (int i = 0; i < 2; i++) {
        (*Get<ShowDPSCheckingConfigWindow>())({}).Detach();
        ASSERT_TRUE(Shows("DPSChecking"));
        ClickOn("LoadLevel");
        ASSERT_TRUE(Enters()) << Shown().View();
        Play(2);
        EXPECT_EQ(Room().singleton.options().equipmentInfos.Count(), 1);
        EXPECT_EQ((Room().game.GetGroup<AllOf<PveBotCharacterComponent>>().Count()), 1);
        EXPECT_EQ((Room().game.GetGroup<AllOf<ElementalShieldComponent>>().Count()), 1);
        EXPECT_FALSE(Get<Meta::GameplaySave>()->Load());
        EndRoom(RoomEndReasonTypes::UserExit);
        ASSERT_TRUE(Shows("LandingScreen")) << Shown().View();
        ClosePopups();
    }
}
