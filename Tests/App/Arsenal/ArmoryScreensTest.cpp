#include "App/Arsenal/ArsenalTest.h"
#include "Armory/ArmoryPresetsModel.h"
#include "Armory/ArmoryRules.h"
#include "Armory/ArmoryUIModel.h"
#include "Core/Configurations/WeaponConfiguration.h"
#include "Records/Weapons.h"
#include "Text/Format.h"

struct ArmoryScreensTest : ArsenalTest {
    const ArmoryRules& Armory() { return Rules<ArmoryRules>(); }
    WeaponSkinId Skin(const char* id) { return Armory().GetSkinByRef(Record<WeaponSkinRef>(id)); }

    // The page opens on the Twin Valets, which are locked at first.
    void OpenNightPorter() {
        Open(MainPages::Armory);
        Push("Weapon", 1);
    }

    // Starts a run, and returns the sidearm that it was given.
    Ref<WeaponRef> TakeSidearmIntoARun() {
        Open(MainPages::Home);
        ClosePopups();
        PressPlay();
        return Enters() ? Room().singleton.options().weaponsData.sidearmRef : nullptr;
    }
};

TEST_F(ArmoryScreensTest, RaritiesAndPerksAreBoughtOneAfterTheOther) {
    StartWith({{"weapon_upgrade_token", 20}});
    const int64_t tokens = Amount("weapon_upgrade_token");
    OpenNightPorter();
    Push("Refine");
    Push("ChooseOffer"); // the first costs stamps, the other amber
    for (const char* rarity : {"weapon_rarity_2", "weapon_rarity_3"}) {
        Push("StoreBuyButton");
        EXPECT_EQ(Armory().GetSkinRarity(Skin("skin_mauser")), Record<WeaponRarityRef>(rarity));
        EXPECT_TRUE(Shown().Contains("RarityUpgradeFanfare")) << Shown().View();
        Push("Continue");
    }
    EXPECT_EQ(Amount("weapon_upgrade_token"), tokens - 3 - 5);
    PressBack();
    PressBack();

    Push("ShowPerks");
    for (int32_t index : {0, 1}) {
        Push("FitPerk");
        Push("StoreBuyButton");
        EXPECT_TRUE(Armory().isPerkUnlocked({Skin("skin_mauser"), index}));
        for (int i = 0; i < 5 && Shown().Contains("GenericReward"); i++) PressBack(), Play(1);
        EXPECT_TRUE(Shown().Contains("PerkList") && !Shown().Contains("PerkPurchase")) << Shown().View();
    }
    EXPECT_EQ(Amount("weapon_upgrade_token"), tokens - 3 - 5 - 1 - 2);
}

TEST_F(ArmoryScreensTest, AHiddenPerkIsNotListed) {
    StartWith({});
    const auto& perks = Record<WeaponSkinRef>("skin_mauser")->weaponPerkRefs;
    auto& hidden = const_cast<WeaponPerkRef&>(*perks[0]);
    hidden.hideInUI = true;
    const Disposable restoring([&] { hidden.hideInUI = false; });
    OpenNightPorter();
    Push("ShowPerks");
    EXPECT_EQ(std::ranges::count(application.FindComponents<Button>(), "FitPerk",
                  [](const Button* button) { return button->Object().name; }),
        perks.Count() - 1);
}

TEST_F(ArmoryScreensTest, EveryWeaponCanBeInspected) {
    StartWith({});
    Open(MainPages::Armory);
    Push("Category", 1);
    for (int32_t i = 0; i < 10; i++) Push("Weapon", i);
    Push("Inspect");
    EXPECT_TRUE(Shown().Contains("ArmoryGroupPreviewScreen"));
}

TEST_F(ArmoryScreensTest, AnotherSkinIsTakenIntoARun) {
    StartWith({{"skin_gilded_porter", 1}});
    OpenNightPorter();
    Push("Skin", 1);
    Push("Equip");
    const Ref<WeaponRef> sidearm = TakeSidearmIntoARun();
    ASSERT_TRUE(sidearm);
    EXPECT_EQ(sidearm->weaponSkinRef, Record<WeaponSkinRef>("skin_gilded_porter"));
}

TEST_F(ArmoryScreensTest, TheNextRunHasTheWeaponAndTheDamageThatThePageShows) {
    StartWith({{"skin_gilded_porter", 1}, {"id_equipmentInventory_item_signet_ring_rarity_common_0", 1}});
    Open(MainPages::Equipment);
    Push("EquipmentListItem");
    Push("Equip");
    OpenNightPorter();
    const auto labels = application.FindComponents<Label>();
    const auto firstStat =
        std::ranges::find_if(labels, [](Label* label) { return label->Object().Path().Contains("WeaponStat/Value"); });
    ASSERT_NE(firstStat, labels.end());
    const String shownDamage = (*firstStat)->text();

    const Ref<WeaponRef> sidearm = TakeSidearmIntoARun();
    ASSERT_TRUE(sidearm);
    EXPECT_EQ(sidearm->weaponSkinRef, Record<WeaponSkinRef>("skin_mauser")); // equipped, although it is the weaker
    const auto weapon = Gameplay::CreateWeaponConfiguration(Room().singleton, sidearm);
    EXPECT_GT(weapon->powerMultiplier, 1);
    const float damage = weapon->GetOverridedValue(WeaponStats::power);
    EXPECT_TRUE(shownDamage.Contains(Format(">{0:N0}<", damage))) << shownDamage.View() << " against " << damage;
}

TEST_F(ArmoryScreensTest, TheAutomaticChoiceTakesTheStrongestSkin) {
    StartWith({{"skin_gilded_porter", 1}});
    Get<ArmoryPresetsModel>()->SetAutoPresetEnabled(true);
    const Ref<WeaponRef> sidearm = TakeSidearmIntoARun();
    ASSERT_TRUE(sidearm);
    EXPECT_EQ(sidearm->weaponSkinRef, Record<WeaponSkinRef>("skin_gilded_porter"));
}

// The server would not know of an update, and what changes with the day would differ.
TEST_F(ArmoryScreensTest, SeeingASkinDoesNotUpdateTheRules) {
    const auto rules = Get<PlayRules>();
    const int32_t version = rules->version();
    now = now + TimeSpan::Day;
    Get<Meta::TimeManager>()->ResetValidTime();
    Get<ArmoryUIModel>()->SetSkinPresented(Record<WeaponSkinRef>("skin_mauser"));
    EXPECT_EQ(rules->version(), version);
}
