#include "AfkRewards/AfkRewardsModel.h"
#include "BattlePass/BattlePassModel.h"
#include "Current/GameState.h"
#include "DailyBonus/DailyBonusModel.h"
#include "ExchangeEvents/ExchangeEventsRules.h"
#include "Features/PlayedGame.h"
#include "HordeEvent/HordeEventModel.h"
#include "PersistentToken/PersistentTokenRules.h"
#include "Quests/QuestsModel.h"
#include "Records/BattlePass.h"
#include "Records/Quests.h"
#include "Rules/Currencies/CurrencyRules.h"
#include "Rules/Tasks/ScheduleRules.h"
#include "Store/StorePendingRewardsModel.h"
#include "Store/StoreServerProtocol.h"
#include "Subscriptions/SubscriptionRules.h"
#include "Text/ToText.h"

#include <random>

namespace Kvd::Test {

namespace {

// The dates of some starts in a row, by how many days they are wrong.
using Walk = std::vector<double>;
constexpr double rightDate = 0, emptyBattery = -1e5; // the battery's is 1970
const Walk walks[] = {{30}, {-30}, {emptyBattery}, {1}, {-1}, {0.1}, {365, 30}, {30, -30, 60}, {-200, 90, emptyBattery},
    {emptyBattery, 28, emptyBattery}, {3650}, {12, 13, 14, 15}, {-11}, {-11, 30}}; // -11: the season before, and a day
                                                                                   // on which he didn't play

// A player whose device shows wrong dates at some starts.
class Dates : public PlayedGame {
protected:
    void SetUp() override {
        CompleteRegions(6);
        for (const int32_t daysAgo : {6, 3, 0}) Start(-daysAgo);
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

    void GiveMonths() {
        Give("id_ads_skip_month");
        Give("id_long_stay_token");
    }
    DateTime EndOfToken() {
        const auto& tokens = rules->Get<PersistentTokenRules>();
        return tokens.GetExpireTime(tokens.GetTokenId(Record<PersistentTokenRef>("token_ads_skip")));
    }
    SubscriptionId LongStay() {
        return rules->Get<SubscriptionRules>().GetSubscriptionId(Record<SubscriptionRef>("subscription_long_stay"));
    }
    DateTime EndOfLongStay() { return rules->Get<SubscriptionRules>().GetExpireTime(LongStay()); }
    // The bank says that the long stay is paid for until then.
    void PayLongStay(DateTime end) {
        ChangeBoth([&](PlayRules& side) {
            side.Get<SubscriptionRules>().UpdateExpiration("roomfall.longstay.month", end, 4.99f, "receipt");
        });
    }
    // Returns how many days are left of both.
    std::pair<double, double> DaysLeft() {
        const auto until = [&](DateTime end) { return std::max((end - now).TotalSeconds() / (24 * 60 * 60), 0.0); };
        return {until(EndOfToken()), until(EndOfLongStay())};
    }
    void ExpectDaysLeft(double days) {
        constexpr double dayInDoubt = 1.1; // a date that is ahead by a day may be right
        EXPECT_NEAR(DaysLeft().first, days, dayInDoubt) << "of the token";
        EXPECT_NEAR(DaysLeft().second, days, dayInDoubt) << "of the subscription";
    }

    // Returns how many exchanges of coins wait to be shown.
    int64_t Reports() {
        return rules->Get<ExchangeEventsRules>().GetCompleteReportIds().Count() +
               std::ranges::count_if(Events().GetCompleteReportIds(), [&](auto id) {
            return Events().GetCompleteReportType(id) == HordeEventCompleteReportType::CurrencyExchange;
        });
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

struct AWrongDate : Dates, testing::WithParamInterface<Walk> {};

} // namespace

TEST_F(Dates, WrongOnesTakeNothingThatWasPaidForAndPayNothingTwice) {
    Give("id_first_pass_premium");
    Give("id_first_battle_pass_xp_currency", 700);
    Give("horde_event_01_premium");
    Give("id_ads_skip_month");
    Give("id_long_stay_token");
    Give("exchange_event_coin", 300);
    Give("horde_event_01_coin", 80);
    Take();
    Give("id_first_battle_pass_xp_currency", 300); // reached, but not claimed before the first wrong date pays it
    const int32_t reached = Passes().GetCurrentMilestone(Pass()).index;

    for (const Walk& walk : walks)
        for (const bool takes : {false, true}) {
            SCOPED_TRACE(Follow(walk, takes));
            ASSERT_EQ(Passes().GetActiveBattlePassIds().Count(), 1);
            EXPECT_TRUE(Passes().IsPremiumPurchased(Pass()));
            EXPECT_EQ(Passes().GetExpireTime(Pass()), DateTime(2026, 2, 2, 5));
            EXPECT_GE(Balance("id_first_battle_pass_xp_currency"), 1000);
            for (int32_t index = 0; index <= reached; index++)
                for (const bool isPremium : {false, true})
                    EXPECT_EQ(
                        Passes().CanClaimReward({{Pass(), index}, isPremium, 0}), BattlePassClaimResult::AlreadyClaimed)
                        << index;
            ASSERT_EQ(Events().GetActiveEvents().Count(), 1);
            EXPECT_TRUE(Events().IsPremiumPurchased(Events().GetActiveEvents()[0]));
            EXPECT_GE(Balance("exchange_event_coin"), 300);
            EXPECT_GE(Balance("horde_event_01_coin"), 80);
            EXPECT_TRUE(rules->Get<PersistentTokenRules>().IsActive(Record<PersistentTokenRef>("token_ads_skip")));
            EXPECT_TRUE(rules->Get<SubscriptionRules>().IsActive(Record<SubscriptionRef>("subscription_long_stay")));
            EXPECT_TRUE(IsInSync());
        }
}

TEST_F(Dates, CoinsOfAnEventComeBackInItsLastCall) {
    for (const auto& [day, coins] : {std::pair{18, "exchange_event_coin"}, {24, "horde_event_01_coin"}}) {
        truth = DateTime(2026, 1, day, 12);
        Start();
        Give(coins, 300);
        const int64_t reports = Reports();
        Start(30);
        EXPECT_EQ(Balance(coins), 0);
        EXPECT_GT(Reports(), reports);
        const int64_t brass = Balance("sc"); // with what they were exchanged for
        Start();
        EXPECT_EQ(Balance(coins), 300);
        EXPECT_LT(Balance("sc"), brass);
        EXPECT_EQ(Reports(), reports) << "it tells of an exchange that is undone";
    }
}

INSTANTIATE_TEST_SUITE_P(Dates, AWrongDate, testing::ValuesIn(walks));

TEST_P(AWrongDate, GivesWhatIsBoughtThereToTheRightOne) {
    const Walk& walk = GetParam();
    Start(walk[0]);
    LetPass(5 * TimeSpan::Day);
    Start(walk[0]);
    Give("id_first_pass_premium");
    GiveMonths();
    Follow({walk.begin() + 1, walk.end()}, false);
    EXPECT_TRUE(Passes().IsPremiumPurchased(Pass()));
    ExpectDaysLeft(30);
}

TEST_P(AWrongDate, NeitherCutsNorStretchesTheMonthsThatArePaidFor) {
    GiveMonths();
    LetPass(10 * TimeSpan::Day);
    Follow(GetParam(), false);
    ExpectDaysLeft(20);
    Start(GetParam()[0]);
    GiveMonths();
    Start();
    ExpectDaysLeft(50);
    GiveMonths();
    ExpectDaysLeft(80);
    for (const int32_t days : {1, 77, 4}) {
        LetPass(days * TimeSpan::Day);
        Start();
    }
    ExpectDaysLeft(0);
    GiveMonths();
    ExpectDaysLeft(30);
}

TEST_F(Dates, RightOnesEndWhatIsPaidForToTheSecond) {
    constexpr TimeSpan day = TimeSpan::Day;
    const auto status = [&] { return rules->Get<SubscriptionRules>().GetStatus(LongStay()); };
    DateTime longStay = now + 3 * day;
    PayLongStay(longStay);
    EXPECT_EQ(status(), SubscriptionStatus::ActiveTrial);
    DateTime token = now + 90 * day;
    for (int32_t month = 0; month < 3; month++) Give("id_ads_skip_month");
    for (const int32_t daysAway : {4, 1, 29, 31, 24}) { // the bank renews it when he comes back
        LetPass(daysAway * day);
        Start();
        EXPECT_EQ(EndOfLongStay(), longStay);
        EXPECT_EQ(EndOfToken(), token);
        if (longStay > now) continue;
        longStay = longStay + 30 * day;
        PayLongStay(longStay);
        EXPECT_EQ(status(), SubscriptionStatus::ActivePaid);
    }
    LetPass(40 * day); // he has cancelled it
    Start();
    LetPass(TimeSpan::Minute);
    EXPECT_EQ(status(), SubscriptionStatus::Expired);
    EXPECT_EQ(EndOfLongStay(), longStay);
    longStay = token = now + 30 * day;
    PayLongStay(longStay);
    Give("id_ads_skip_month");
    // A save from before such times were noted.
    Restart([](PlayRules& side) { side.gameState->paidTimeStateTable = {}; });
    for (const double daysAhead : {rightDate, 365.0, emptyBattery, rightDate}) Start(daysAhead);
    EXPECT_EQ(EndOfLongStay(), longStay);
    EXPECT_EQ(EndOfToken(), token);
    EXPECT_TRUE(IsInSync());
}

// By chance he takes what there is, and buys each season that he has not bought yet.
TEST_F(Dates, NoPassIsLostWhateverDatesComeInWhateverOrder) {
    std::minstd_rand random(uint32_t(GTEST_FLAG_GET(random_seed)) + 1);
    constexpr double wrong[] = {0.3, -0.3, 2, -2, 9, 30, -30, 100, -100, 400, -400, emptyBattery};
    Set<Ref<SchedulePeriodRef>> seasons; // in which he really bought one, at whatever date
    std::string dates;
    for (int32_t start = 0; start < 40 && !HasFailure(); start++) {
        const double daysAhead = random() % 2 ? rightDate : wrong[random() % std::size(wrong)];
        Start(daysAhead);
        dates += " " + std::to_string(daysAhead) + " at " + ToText(now).CString();
        SCOPED_TRACE(dates);
        ASSERT_EQ(Passes().GetActiveBattlePassIds().Count(), 1);
        if (random() % 2) Take();
        const auto season = ScheduleRules::GetPeriodRef(*Passes().GetBattlePassRef(Pass())->scheduleRef, truth);
        if (random() % 2 && !Passes().IsPremiumPurchased(Pass())) {
            Give("id_first_pass_premium");
            seasons.Add(season);
            dates += " buys";
        }
        if (daysAhead == rightDate && seasons.Contains(season)) EXPECT_TRUE(Passes().IsPremiumPurchased(Pass()));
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
