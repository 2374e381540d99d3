#include "Analytics/GameAnalytics.h"
#include "App/CampaignTest.h"
#include "Partners/AnalyticsFile.h"
#include "Records/Store.h"
#include "Records/Subscriptions.h"
#include "Store/StoreCatalogRules.h"
#include "Store/StorePendingRewardsRules.h"

namespace {

using Kvd::JSON::Node;

struct AnalyticsTest : CampaignTest {
    static String Path() { return Folders::Current().data + "/Analytics.jsonl"; }
    // Returns the fields of the events of this name, oldest first.
    static List<Node> Events(const char* name) {
        List<Node> events;
        std::istringstream lines(Files::Read(Path()));
        for (std::string line; std::getline(lines, line);)
            if (Node event = Node::Parse(line); event.Members().Contains("event") && event["event"] == name)
                events.Add(std::move(event["fields"]));
        return events;
    }
    // Returns the envelope of the last event of this name, with "|" between its texts.
    static String Last(const char* name) {
        const List<Node> events = Events(name);
        if (events.IsEmpty()) return "none";
        List<String> texts;
        for (const char* key : {"st1", "st2", "st3", "st4", "v", "level"}) texts.Add(events.Last()[key].Text());
        return String::Join("|", texts);
    }
    template<class T> Ref<T> Record(const char* id) { return Get<IReference>()->Get<T>(EntityRefId(id)); }
};

} // namespace

TEST_F(AnalyticsTest, ARunIsReportedFromItsPriceToItsRewards) {
    EnterRun();
    const String run = Room().singleton.runData().id;
    Room().singleton.runData().GiveBonusCurrency(70);
    EndRoom(RoomEndReasonTypes::TimeIsUp);

    EXPECT_TRUE(Last("eco_sink").StartsWith("energy|currency|" + run + R"(|{"transaction_id":")"));
    EXPECT_TRUE(Last("eco_sink").EndsWith("|startgameplay|5"));
    EXPECT_TRUE(Last("eco_source").EndsWith("|gameplay|70"));
    const Node start = Node::Parse(Events("game_start")[0]["st2"].Text().View());
    EXPECT_EQ(start["region"], "region_01");
    EXPECT_EQ(start["game_mode"], "Campaign");
    EXPECT_EQ(start["run_number_in_region"], 1);
    EXPECT_EQ(Events("level_enter").Count(), 1);
    const Node finish = std::move(Events("game_finish")[0]);
    EXPECT_EQ(finish["st1"], run);
    EXPECT_EQ(finish["st3"], R"({"reason":"time_up"})");
    EXPECT_EQ(finish.Members().Count(), 6 + 18 + 3 + 2); // envelope, main, player, stamps
    EXPECT_TRUE(
        finish["settings"].Text().StartsWith("music:1;music:1;sfx:1;voiceover:1;sensitivity:50;aimassistance:"));
}

TEST_F(AnalyticsTest, OnlyASessionThatWasNotStoppedCountsAsACrash) {
    application.paused.value(true);
    application.paused.value(false);
    CreateGame();
    application.paused.value(true); // the game starts in a hidden window
    StartCreatedGame();
    application.paused.value(false);
    EXPECT_EQ(Events("session_start").Count(), 3);
    EXPECT_EQ(Events("session_stop").Count(), 2);
    EXPECT_EQ(Last("app_crash"), "none");
    Get<IClientGameAnalytics>()->LogSessionStart();
    EXPECT_EQ(Events("app_crash")[0].Members().Count(), 8);
}

TEST_F(AnalyticsTest, StoreAndAdvertEventsFillTheirEnvelopes) {
    IClientGameAnalytics& log = *Get<IClientGameAnalytics>();
    const auto product = Record<StoreProductRef>("product_afk_boost");
    const auto plan = Record<SubscriptionPlanRef>("plan_long_stay_month");
    const String category = product->categoryRef->id.id;

    log.LogOfferShow(product, StoreBuyOriginAnalytics::Unknown);
    EXPECT_EQ(Last("offer_show"), "product_afk_boost|||||");
    log.LogOfferShow(product, StoreBuyOriginAnalytics::Sidearms);
    EXPECT_EQ(Last("offer_show"), R"(product_afk_boost||{"offer_source":"armory"}|||{"iap_originated":"sidearms"})");
    log.LogOfferClose(product, StoreBuyOriginAnalytics::Bank);
    EXPECT_EQ(Last("offer_close"), R"(product_afk_boost||{"offer_source":")" + category + R"("}|||)");
    log.LogStorePurchaseSuccess({.priceCents = 499}, plan);
    EXPECT_TRUE(Last("store_purchase_success").StartsWith(R"(|{"iap_id":"plan_long_stay_month","product_id":)"));
    EXPECT_TRUE(Last("store_purchase_success").EndsWith("|0|499|"));
    log.LogInterruptedAdHandled(AdShowId(7), AdPlacementName("revive"), false);
    EXPECT_EQ(Last("ad_err"), "|revive|7|Unknown Ad Network|manual|");
    const String offered = Last("ad_offer");
    log.LogAdOffer(product->price);
    EXPECT_EQ(Last("ad_offer"), offered) << "the product costs no advert";
    const auto freeBoost = Record<StoreProductRef>("id_store_product_afk_boost_for_free");
    EXPECT_EQ(log.GetEcoSource(*Rules<StoreCatalogRules>().GetStoreProductIdByRef(freeBoost)), EcoSource::AfkReward);
}

TEST_F(AnalyticsTest, AFileThatCannotBeWrittenDoesNotStopPlay) {
    Files::Remove(Path());
    Files::CreateFolder(Path());
    EnterRun();
    EndRoom(RoomEndReasonTypes::Lose);
    CloseResult();
}

TEST(AnalyticsFileTest, KeepsTheNewestLinesWithinItsLimit) {
    const Tests::TempFolder folder;
    OLVA::AnalyticsFile file(folder / "events", 8);
    for (const char* line : {"one", "two", "six", "longer than the limit", "ten", "end"}) file.Append(line);
    EXPECT_EQ(Files::Read(folder / "events.old"), "six\nten\n");
    EXPECT_EQ(Files::Read(folder / "events"), "end\n");
}

TEST(AnalyticsSamplingTest, SamplesAboutTheGivenShareOfPlayers) {
    for (const auto& [percent, expected] : {std::pair(0.f, 0), {10.f, 100}, {40.f, 500}, {100.f, 1000}}) {
        int sampled = 0;
        for (int i = 0; i < 1000; i++)
            sampled += Kvd::Analytics::GameAnalytics::EvaluateProbabilityFromPlayerId(percent, "player" + ToText(i));
        EXPECT_NEAR(sampled, expected, std::min(expected, 1000 - expected) / 3) << percent;
    }
}
