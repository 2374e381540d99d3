#include "BattlePass/BattlePassRules.h"
#include "Equipment/EquipmentRules.h"
#include "Features/PlayedGame.h"
#include "FormerSaves/SaveWriter.h"
#include "HordeEvent/HordeEventRules.h"
#include "PersistentToken/PersistentTokenRules.h"
#include "Reference/RecordClasses.h"
#include "Rules/Currencies/CurrencyRules.h"
#include "Saves/StateCodec.h"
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
