#include "Armory/ArmoryRules.h"
#include "BattlePass/BattlePassRules.h"
#include "Equipment/EquipmentRules.h"
#include "Features/PlayedGame.h"
#include "FormerSaves/RichSave.h"
#include "Heroes/HeroesRules.h"
#include "HordeEvent/HordeEventRules.h"
#include "PersistentToken/PersistentTokenRules.h"
#include "Records/Armory.h"
#include "Records/Equipment.h"
#include "Records/GameConfig.h"
#include "Regions/RegionsRules.h"
#include "Rules/Currencies/CurrencyRules.h"
#include "Saves/StateCodec.h"
#include "Store/StorePendingRewardsRules.h"
#include "Subscriptions/SubscriptionRules.h"
#include "TestGame/TestGame.h"

#include <gtest/gtest.h>

namespace Kvd::Test {

// With all features and the game's own static data.
TEST(FormerSaves, GoOnWithTodaysRules) {
    const std::shared_ptr<IReference> reference = BuiltInReference();
    // The first record of a class; none has the name of a class that is gone.
    const auto link = [&](const String& className) {
        for (const auto& known : Reference::RecordClasses())
            if (known.type->name == className)
                for (const Ref<EntityRef> record : reference->GetAll<EntityRef>())
                    if (TypeOf(*record).Is(*known.type)) return record->id.id;
        return className;
    };
    StateCodec codec(reference);
    for (const String& version : FormerVersions())
        for (const bool isLast : {false, true}) {
            SCOPED_TRACE(version.View());
            const std::shared_ptr<GameState> state = codec.Decode(SaveWriter(version, isLast, link).root.ToJson());
            PlayRules(state, reference, std::make_shared<TestClock>(), std::make_shared<IGameAnalytics>())
                .StartSession();
            const std::string json = codec.Encode(*state);
            EXPECT_EQ(codec.Encode(*codec.Decode(json)), json);
        }
}

TEST(FormerSaves, HaveWhatWasPaidForAndWon) {
    const std::shared_ptr<IReference> reference = BuiltInReference();
    const auto clock = std::make_shared<TestClock>();
    for (const String& version : FormerVersions())
        for (const bool areSideLinksGone : {false, true}) {
            SCOPED_TRACE(Format("{0} {1}", version, areSideLinksGone).View());
            const RichSave save(version, *reference, {.now = clock->now, .areSideLinksGone = areSideLinksGone});
            PlayRules rules(
                StateCodec(reference).Decode(save.root.ToJson()), reference, clock, std::make_shared<IGameAnalytics>());
            rules.StartSession();

            const auto isSince = [&](const char* first) {
                return FormerVersions().IndexOf(version) >= FormerVersions().IndexOf(first);
            };
            const auto& regions = rules.Get<RegionsRules>();
            for (const char* id : {"region_01", "region_02", "region_03", "region_04", "region_05", "region_06"}) {
                const Ref<RegionRef> region = reference->Get<RegionRef>(EntityRefId(id));
                EXPECT_TRUE(regions.IsUnlocked(region) && regions.IsComplete(region)) << id;
            }
            EXPECT_TRUE(regions.IsUnlocked(regions.GetSelectedRegionRef()->actRef));
            const auto& armory = rules.Get<ArmoryRules>();
            const Ref<WeaponsCategoryRef> mainWeapons = reference->Get<WeaponsCategoryRef>(EntityRefId("weapons_main"));
            int32_t sidearms = 0, others = 0;
            for (const auto& [skin, data] : armory.GetGameplayData(nullptr))
                ++(armory.IsSideArm(armory.GetSkinByRef(skin)) ? sidearms : others);
            EXPECT_EQ(sidearms, 1);
            EXPECT_EQ(others, isSince("2.0.0") ? mainWeapons->weaponGroups.Count() : 2);
            for (const HeroId hero : rules.Get<HeroesRules>().GetAllHeroes())
                EXPECT_TRUE(rules.Get<HeroesRules>().IsHeroUnlocked(hero));
            EXPECT_EQ(rules.Get<EquipmentRules>().GetAll().Count(),
                isSince("2.0.0") ? reference->GetAll<EquipmentItemRef>().Count() : 7);
            EXPECT_EQ(rules.Get<CurrencyRules>().GetQuantity(rules.configRef.currencyHc), 2);
            EXPECT_EQ(rules.Get<SubscriptionRules>().GetActiveSubscriptionIds().Count(), isSince("2.3.0"));
            const Ref<PersistentTokenRef> token = reference->Get<PersistentTokenRef>(EntityRefId("token_ads_skip"));
            EXPECT_EQ(rules.Get<PersistentTokenRules>().IsActive(token), isSince("2.3.3"));
            EXPECT_TRUE(rules.Get<StorePendingRewardsRules>().HasValidatedReward());
        }
}

// An earlier game has left these with two sidearms and no other weapon, with a hero who has no skin, and in an act that
// is locked, as regions had fewer rooms once.
TEST(FormerSaves, AreMendedAfterTheirConversion) {
    constexpr const char* save = R"({"version":"2.4.1","campaignsState":{"selectedRegionRef":"region_05"},
        "regionStateTable":{"nextId":6,"items":{
            "1":{"regionRef":"region_01","progress":6,"isUnlocked":true},
            "2":{"regionRef":"region_02","progress":6,"isUnlocked":true,"rewardsIndex":1},
            "3":{"regionRef":"region_03","progress":6,"isUnlocked":true},
            "4":{"regionRef":"region_04","progress":10,"isUnlocked":true},
            "5":{"regionRef":"region_05","progress":2,"isUnlocked":true}}},
        "regionConditionFinishedStateTable":{"nextId":2,"items":{
            "1":{"regionRef":"region_03","finishedBitMask":7}}},
        "heroStateTable":{"nextId":3,"items":{"1":{"heroRef":"id_hero_survivor"},"2":{"heroRef":"id_hero_cook"}}},
        "heroSkinStateTable":{"nextId":1,"items":{"0":{"heroId":1,"skinRef":"hero_skin_survivor"}}},
        "weaponSkinStateTable":{"nextId":4,"items":{
            "1":{"weaponSkinRef":"skin_valets","isUnlocked":true,"equipped":true,"rarityRef":"weapon_rarity_1"},
            "2":{"weaponSkinRef":"skin_mac10","isUnlocked":true,"rarityRef":"weapon_rarity_2"},
            "3":{"weaponSkinRef":"skin_mauser","isUnlocked":true,"equipped":true,"rarityRef":"weapon_rarity_1"}}}})";
    const std::shared_ptr<IReference> reference = BuiltInReference();
    PlayRules rules(StateCodec(reference).Decode(save), reference, std::make_shared<TestClock>(),
        std::make_shared<IGameAnalytics>());
    rules.StartSession();
    const auto& regions = rules.Get<RegionsRules>();
    EXPECT_EQ(regions.GetCompletedCampaignRegionsCount(), 4);
    EXPECT_EQ(regions.GetSelectedRegionRef()->id, EntityRefId("region_cards")) << "the chosen one is too hard for him";
    EXPECT_TRUE(regions.IsUnlocked(regions.GetSelectedRegionRef()->actRef));
    EXPECT_EQ(rules.Get<ArmoryRules>().GetGameplayData(nullptr).Count(), 2);
    const auto& heroes = rules.Get<HeroesRules>();
    for (const HeroId hero : heroes.GetAllHeroes())
        EXPECT_EQ(heroes.GetEquippedSkin(hero)->heroRef, heroes.GetHeroRef(hero));

    const Ref<RegionRef> won = reference->Get<RegionRef>(EntityRefId("region_05"));
    rules.Get<RegionsRules>().RecordProgress(won, won->rooms.Count(), GameResultStatus::Win);
    ASSERT_TRUE(regions.IsBlocked(won));
    rules.Get<RegionsRules>().SelectRegion(won);
    rules.StartSession();
    EXPECT_EQ(regions.GetSelectedRegionRef(), won) << "the next one is harder still";
}

// Parts of a save of today's version in which records had more members.
TEST(FormerSaves, KeepWhatThePlayerHasWhereMembersAreGone) {
    constexpr const char* save = R"({"version":"2.4.1","lastRequestTime":1768392000000,"creationTime":1767225600000,
        "clockState":{"previousTime":1768132800000,"latestTime":1768392000000,"jumpTime":0},
        "paidTimeStateTable":{"nextId":3,"items":{
            "1":{"itemRef":null,"startTime":1767873600000,"length":518400000,"isDates":true},
            "2":{"itemRef":"token_ads_skip","startTime":1768392000000,"length":2592000000,"isDates":false}}},
        "persistentTokenStateTable":{"nextId":1,"items":{
            "0":{"tokenRef":"token_ads_skip","expireTime":1770984000000,"isInfinite":false}}},
        "subscriptionStateTable":{"nextId":1,"items":{"0":{"subscriptionRef":"subscription_long_stay",
            "status":"ActivePaid","currentPlanRef":"plan_long_stay_month","expireTime":1770984000000}}},
        "battlePassStateTable":{"nextId":2,"items":{"1":{"battlePassRef":"id_battle_pass_season_1",
            "activationTime":1767873600000,"isExpired":false,"premiumPurchased":true,"isStartupDialogShown":true}}},
        "battlePassMilestoneStateTable":{"nextId":3,"items":{
            "2":{"passId":1,"index":1,"isCommonRewardClaimed":true,"isPremiumRewardClaimed":true}}},
        "visitedPeriodStateTable":{"nextId":4,"items":{"3":{"eventRef":"id_battle_pass_season_1",
            "activationTime":1767873600000,"lastSeenTime":0,"premiumPurchased":false,"premiumSource":0,"points":0,
            "energy":0,"exchangedCoins":0,"commonClaims":[],"premiumClaims":[],"isRankRewardClaimed":false}}},
        "hordeEventStateTable":{"nextId":2,"items":{"1":{"eventRef":"horde_event_01","activationTime":1768392000000,
            "premiumPurchased":true,"status":"Started","rewardsClaimDeadlineTime":1769317200000}}},
        "currencyStateTable":{"nextId":24,"items":{"8":{"currencyRef":"horde_event_01_coin","count":80},
            "10":{"currencyRef":"id_first_battle_pass_xp_currency","count":1000}}},
        "equipmentCommonState":{"upgradeCount":3,"resetUpgradeCount":1},
        "equipmentItemStateTable":{"nextId":3,"items":{"1":{"itemRef":"item_bellhop_pack","upgradeLevelIndex":2}}}})";
    const std::shared_ptr<IReference> reference = BuiltInReference();
    const auto clock = std::make_shared<TestClock>();
    clock->now = DateTime(2026, 1, 15);
    PlayRules rules(StateCodec(reference).Decode(save), reference, clock, std::make_shared<IGameAnalytics>());
    rules.StartSession();

    const auto& passes = rules.Get<BattlePassRules>();
    ASSERT_EQ(passes.GetActiveBattlePassIds().Count(), 1);
    const BattlePassId pass = passes.GetActiveBattlePassIds()[0];
    EXPECT_TRUE(passes.IsPremiumPurchased(pass));
    EXPECT_EQ(passes.CanClaimReward({{pass, 1}, true, 0}), BattlePassClaimResult::AlreadyClaimed);
    const Ref<PersistentTokenRef> token = reference->Get<PersistentTokenRef>(EntityRefId("token_ads_skip"));
    EXPECT_TRUE(rules.Get<PersistentTokenRules>().IsActive(token));
    EXPECT_TRUE(rules.Get<HordeEventRules>().IsPremiumPurchased(HordeEventId(1)));
    EXPECT_EQ(rules.Get<SubscriptionRules>().GetActiveSubscriptionIds().Count(), 1);
    const Ref<CurrencyRef> coin = reference->Get<CurrencyRef>(EntityRefId("horde_event_01_coin"));
    EXPECT_EQ(rules.Get<CurrencyRules>().GetQuantity(coin), 80);
    EXPECT_EQ(rules.Get<EquipmentRules>().GetUpgradeLevelIndex(EquipmentId(1)), 2);
}

} // namespace Kvd::Test
