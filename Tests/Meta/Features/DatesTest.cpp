#include "AfkRewards/AfkRewardsModel.h"
#include "BattlePass/BattlePassModel.h"
#include "DailyBonus/DailyBonusModel.h"
#include "ExchangeEvents/ExchangeEventsRules.h"
#include "Features/PlayedGame.h"
#include "HordeEvent/HordeEventModel.h"
#include "PersistentToken/PersistentTokenRules.h"
#include "Quests/QuestsModel.h"
#include "Records/Quests.h"
#include "Rules/Currencies/CurrencyRules.h"
#include "Store/StorePendingRewardsModel.h"
#include "Store/StorePopupModel.h"
#include "Store/StoreServerProtocol.h"
#include "Subscriptions/SubscriptionRules.h"
#include "Text/ToText.h"

#include <random>
#include <set>

namespace Kvd::Test {

namespace {

// The dates of some starts in a row, by how many days they are wrong.
using Walk = std::vector<double>;
constexpr double rightDate = 0, emptyBattery = -1e5; // the battery's is 1970
const Walk walks[] = {{30}, {-30}, {emptyBattery}, {1}, {-1}, {0.1}, {365, 30}, {30, -30, 60}, {-200, 90, emptyBattery},
    {emptyBattery, 28, emptyBattery}, {3650}, {12, 13, 14, 15}, {4}, {10}, // last calls of events
    {-11}, {-11, 30}}; // the season before, and a day on which he didn't play

// A player whose device shows wrong dates at some starts.
class Dates : public PlayedGame {
protected:
    void SetUp() override {
        for (const int32_t daysAgo : {6, 3, 0}) Start(-daysAgo);
        CompleteRegions(6);
    }

    // Starts the game on a device whose date is wrong by this many days.
    void Start(double daysAhead = rightDate) {
        now = daysAhead == emptyBattery ? DateTime::UnixEpoch
                                        : truth + TimeSpan(int64_t(daysAhead * TimeSpan::Day.Ticks()));
        Restart();
    }
    // Starts at each of the wrong dates, and then at the right one. Returns what he did.
    std::string Follow(const Walk& walk, bool takes) {
        std::string dates = takes ? "takes" : "looks";
        for (const double daysAhead : walk) {
            dates += " " + std::to_string(daysAhead);
            Start(daysAhead);
            if (takes) Take();
            LetPass(TimeSpan::Minute);
            if (takes && now < truth) Wait(truth - now); // the net sets the clock right while he plays
        }
        Start();
        return dates;
    }
    void LetPass(TimeSpan span) {
        truth = truth + span;
        Wait(span);
    }

    void Give(const char* item, int64_t count = 1) {
        ChangeBoth([&](PlayRules& side) {
            side.inventory.Give(InventoryRewards(Record<InventoryRef>(item), count));
            side.Update();
        });
    }
    BattlePassRules& Passes() { return rules->Get<BattlePassRules>(); }
    BattlePassId Pass() { return Passes().GetActiveBattlePassIds()[0]; }
    HordeEventRules& Events() { return rules->Get<HordeEventRules>(); }
    // Returns whether the product was sold to him.
    bool Buy(const char* id, const char* bankId) {
        const auto& catalog = rules->Get<StoreCatalogRules>();
        const auto product = catalog.GetAvailableProductId(Record<StoreProductRef>(id));
        if (!product || catalog.IsDisabled(*product)) return false;
        const String receipt = "receipt " + std::to_string(++_receipts);
        ChangeBoth([&](PlayRules& side) { side.Get<StoreRules>().SettlePayment({}, receipt, now, bankId); });
        for (const StorePendingRewardId bought : rules->Get<StorePendingRewardsRules>().GetIds())
            Get<StorePendingRewardsModel>().ConsumePendingReward(bought);
        return true;
    }
    bool BuySeason() {
        return Buy("product_battle_pass_premium", "roomfall.season") && Passes().IsPremiumPurchased(Pass());
    }

    // Returns until when he has the token, and until when the subscription.
    std::pair<DateTime, DateTime> PaidUntil() {
        const auto& tokens = rules->Get<PersistentTokenRules>();
        const auto& subscriptions = rules->Get<SubscriptionRules>();
        return {tokens.GetExpireTime(tokens.GetTokenId(Record<PersistentTokenRef>("token_ads_skip"))),
            subscriptions.GetExpireTime(
                subscriptions.GetSubscriptionId(Record<SubscriptionRef>("subscription_long_stay")))};
    }

    // Takes whatever is there to be taken.
    void Take() {
        if (Passes().HasRewardsToClaim(Pass())) Get<BattlePassModel>().ClaimAllRewards(Pass());
        if (rules->Get<DailyBonusRules>().CanClaimAnyDay()) Get<DailyBonusModel>().ClaimAllDays();
        if (rules->Get<AfkRewardRules>().CanConsume()) Get<AfkRewardsModel>().Consume();
        for (const QuestId quest : rules->Get<QuestRules>().GetQuests())
            if (rules->Get<QuestRules>().IsCompleted(quest)) Get<QuestsModel>().Claim(quest);
        if (CanTakeMint()) Get<StoreServerProtocol>().BuyForFree(*Mint(), "receipt " + std::to_string(++_receipts), {});
        ChangeBoth([&](PlayRules& side) {
            const Ref<CurrencyRef> oil = Record<CurrencyRef>("energy");
            side.inventory.Take(InventoryItemsPrice::Create(oil, side.Get<CurrencyRules>().GetQuantity(oil)));
        });
    }
    std::optional<StoreProductId> Mint() {
        return rules->Get<StoreCatalogRules>().GetAvailableProductId(Record<StoreProductRef>("product_daily_free"));
    }
    bool CanTakeMint() { return Mint() && !rules->Get<StoreCatalogRules>().IsDisabled(*Mint()); }

    DateTime truth = DateTime(2026, 1, 14, 12, 0, 0, DateTimeKind::Utc); // in a season and in all events

private:
    int32_t _receipts = 0;
};

struct NewPlayersDates : Dates {
    void SetUp() override {}
};

} // namespace

TEST_F(Dates, WrongOnesTakeNothingThatWasPaidForAndPayNothingTwice) {
    Give("id_first_pass_premium");
    Give("id_first_battle_pass_xp_currency", 700);
    Give("horde_event_01_premium");
    Give("id_ads_skip_month");
    Give("id_long_stay_token");
    Take();
    Give("id_first_battle_pass_xp_currency", 300); // reached, but not claimed before the first wrong date pays it
    const int32_t reached = Passes().GetCurrentMilestone(Pass()).index;
    const auto paidUntil = PaidUntil();

    for (const Walk& walk : walks)
        for (const bool takes : {false, true}) {
            SCOPED_TRACE(Follow(walk, takes));
            ASSERT_EQ(Passes().GetActiveBattlePassIds().Count(), 1);
            EXPECT_TRUE(Passes().IsPremiumPurchased(Pass()));
            EXPECT_EQ(Passes().GetExpireTime(Pass()), DateTime(2026, 2, 2, 5));
            EXPECT_TRUE(Passes().GetCompleteBattlePassIds().IsEmpty()) << "says farewell to a season that goes on";
            EXPECT_GE(Balance("id_first_battle_pass_xp_currency"), 1000);
            for (int32_t index = 0; index <= reached; index++)
                for (const bool isPremium : {false, true})
                    EXPECT_EQ(
                        Passes().CanClaimReward({{Pass(), index}, isPremium, 0}), BattlePassClaimResult::AlreadyClaimed)
                        << index;
            ASSERT_EQ(Events().GetActiveEvents().Count(), 1);
            EXPECT_TRUE(Events().IsPremiumPurchased(Events().GetActiveEvents()[0]));
            EXPECT_EQ(PaidUntil(), paidUntil);
            EXPECT_TRUE(rules->Get<PersistentTokenRules>().IsActive(Record<PersistentTokenRef>("token_ads_skip")));
            EXPECT_TRUE(rules->Get<SubscriptionRules>().IsActive(Record<SubscriptionRef>("subscription_long_stay")));
            EXPECT_TRUE(IsInSync());
        }
}

TEST_F(Dates, CoinsOfEventsOutlastAnEmptyBatteryAndAreExchangedOnce) {
    Give("exchange_event_coin", 300);
    Give("horde_event_01_coin", 80);
    Start(emptyBattery);
    EXPECT_EQ(rules->Get<ExchangeEventsRules>().GetAllEvents().Count(), 1);
    EXPECT_EQ(Events().GetActiveEvents().Count(), 1);
    Start();
    EXPECT_EQ(Balance("exchange_event_coin"), 300);
    EXPECT_EQ(Balance("horde_event_01_coin"), 80);
    for (const double daysAhead : {30., 60., 90., rightDate}) Start(daysAhead);
    EXPECT_EQ(Balance("exchange_event_coin") + Balance("horde_event_01_coin"), 0);
    EXPECT_EQ(rules->Get<ExchangeEventsRules>().GetCompleteReportIds().Count(), 1);
    EXPECT_EQ(Events().GetCompleteReportIds().Count(), 1);
}

TEST_F(Dates, NoOfferWaitsForAWrongOne) {
    Start(365);
    Get<StorePopupModel>().OnPopupShown(*Mint());
    EXPECT_TRUE(rules->Get<StorePopupRules>().IsAllProductsOnCooldown());
    Start();
    EXPECT_FALSE(rules->Get<StorePopupRules>().IsAllProductsOnCooldown());
}

TEST_F(Dates, APresentOutlastsAWrongOne) {
    const auto isOffered = [this] {
        const Ref<StoreProductRef> present = Record<StoreProductRef>("product_offer_first_winter");
        return rules->Get<StoreCatalogRules>().GetAvailableProductId(present).has_value();
    };
    Start(600);
    EXPECT_TRUE(isOffered());
    Start();
    EXPECT_FALSE(isOffered());
    truth = DateTime(2027, 3, 2, 12, 0, 0, DateTimeKind::Utc);
    for (const double daysAhead : {rightDate, emptyBattery, rightDate, -30., rightDate, 30., rightDate}) {
        Start(daysAhead);
        if (daysAhead == rightDate) EXPECT_TRUE(isOffered());
    }
}

TEST_F(NewPlayersDates, AnOfferThatCameAtAWrongOneIsSoldOnce) {
    now = truth + 30 * TimeSpan::Day;
    CompleteRegions(2);
    for (const auto& [id, bankId] : {std::pair("product_offer_welcome", "roomfall.offer.small"),
             std::pair("product_offer_region_02", "roomfall.offer.medium")}) {
        Start();
        LetPass(TimeSpan::Minute);
        const auto offer = rules->Get<StoreCatalogRules>().GetAvailableProductId(Record<StoreProductRef>(id));
        ASSERT_TRUE(offer) << id;
        EXPECT_TRUE(Buy(id, bankId)) << id;
        EXPECT_TRUE(rules->Get<StoreCatalogRules>().HasProduct(*offer)) << "its window still shows it";
        for (const double daysAhead : {rightDate, 30., rightDate, 90.}) {
            EXPECT_FALSE(Buy(id, bankId)) << id;
            Start(daysAhead);
        }
    }
}

TEST_F(Dates, WhatOnlyAWrongOneHasEndedGoesOn) {
    // The trolley draws its goods.
    const auto offers = [this] {
        std::set<String> ids;
        const auto& catalog = rules->Get<StoreCatalogRules>();
        for (const StoreProductId id :
            catalog.GetAvailableProducts([](const auto& product) { return !product.catalogRef; }))
            ids.insert(catalog.GetProductRef(id)->id.id);
        return ids;
    };
    const std::set<String> before = offers();
    ASSERT_TRUE(before.contains("product_offer_welcome") && before.contains("product_horde_coffee"));
    for (const Walk& walk : walks) {
        SCOPED_TRACE(Follow(walk, false));
        EXPECT_EQ(offers(), before);
        ASSERT_EQ(Events().GetActiveEvents().Count(), 1);
        EXPECT_FALSE(Events().IsInLastCallState(Events().GetActiveEvents()[0]));
        const auto& exchange = rules->Get<ExchangeEventsRules>();
        ASSERT_EQ(exchange.GetAllEvents().Count(), 1);
        EXPECT_TRUE(exchange.IsActive(exchange.GetAllEvents()[0]));
    }
}

TEST_F(Dates, EachSeasonIsSoldAndKeptWhateverDatesComeInWhateverOrder) {
    std::minstd_rand random(uint32_t(GTEST_FLAG_GET(random_seed)) + 1);
    constexpr double wrong[] = {0.3, -0.3, 2, -2, 9, 30, -30, 100, -100, 400, -400, emptyBattery};
    std::set<DateTime> bought; // the starts of the seasons
    std::string dates;
    for (int32_t start = 0; start < 40 && !HasFailure(); start++) {
        Start(random() % 2 ? rightDate : wrong[random() % std::size(wrong)]);
        dates += " " + std::string(ToText(now).CString());
        SCOPED_TRACE(dates);
        ASSERT_EQ(Passes().GetActiveBattlePassIds().Count(), 1);
        const DateTime season = Passes().GetStartTime(Pass());
        ASSERT_EQ(Passes().IsPremiumPurchased(Pass()), bought.contains(season));
        if (random() % 2) Take();
        if (random() % 2 && !bought.contains(season)) {
            EXPECT_TRUE(BuySeason());
            bought.insert(season);
            dates += " buys";
        }
        LetPass(int64_t(random() % 40) * TimeSpan::Hour);
    }
}

TEST_F(Dates, AfterWrongOnesEverythingDailyGoesOnAtOnce) {
    for (const Walk& walk : walks)
        for (const bool takes : {false, true}) {
            SCOPED_TRACE(Follow(walk, takes));
            Take();
            LetPass(17 * TimeSpan::Minute);
            EXPECT_EQ(Balance("energy"), 2);
            EXPECT_TRUE(rules->Get<AfkRewardRules>().CanConsume()) << "the night desk";

            const DateTime morning = truth.StartOfDay() + 29 * TimeSpan::Hour;
            LetPass(morning - truth + TimeSpan::Minute);
            EXPECT_TRUE(rules->Get<DailyBonusRules>().CanClaimAnyDay()) << "the wake-up call";
            EXPECT_TRUE(CanTakeMint()) << "the free mint";
            const auto& quests = rules->Get<QuestRules>();
            const auto errands = quests.GetQuestsOfPool(Record<QuestPoolRef>("quest_pool_daily"));
            EXPECT_EQ(errands.Count(), 5);
            for (const QuestId errand : errands) EXPECT_TRUE(quests.IsInProgress(errand));
            LetPass(7 * TimeSpan::Hour);
        }
}

} // namespace Kvd::Test
