#include "BattlePass/BattlePassModel.h"
#include "Challenge/ChallengeModel.h"
#include "DailyBonus/DailyBonusModel.h"
#include "Equipment/EquipmentModel.h"
#include "ExchangeEvents/ExchangeEventsModel.h"
#include "Features/PlayedGame.h"
#include "GameFlow/GameFlowModel.h"
#include "Heroes/HeroesModel.h"
#include "HordeEvent/HordeEventModel.h"
#include "PlayerLevel/PlayerLevelRules.h"
#include "Quests/QuestsModel.h"
#include "Records/BattlePass.h"
#include "Records/Campaign.h"
#include "Records/CounterTasks.h"
#include "Records/ExchangeEvents.h"
#include "Records/Tutorials.h"
#include "Regions/RegionsModel.h"
#include "Rules/Currencies/CurrencyRules.h"
#include "Scene/Application.h"
#include "Server/ServerNotifications/ServerNotifications.h"
#include "Server/ServerNotifications/ServerOperationMiddleware.h"
#include "Store/StorePendingRewardsModel.h"
#include "Store/StoreServerProtocol.h"
#include "Talents/HeroTalentsModel.h"
#include "Talents/PlayerTalentsModel.h"
#include "Trials/TrialsModel.h"
#include "Tutorial/TutorialRules.h"

namespace Kvd::Test {

namespace {

// What a player does, by commands alone.
class Journey : public PlayedGame {
protected:
    void TearDown() override { EXPECT_TRUE(IsInSync()); }

    void WinNextRegion(List<Features::Gameplay::ReceivedReward> loot = {}) {
        const Ref<RegionRef> region = Get<RegionsModel>().rules.GetCurrentCampaignRegionRef();
        Wait(TimeSpan::Hour);
        Get<GameFlowModel>().StartGameplay(region, true).Result();
        GameResultForPlayerPayload result = Victory(region);
        result.rewardsReceived = std::move(loot);
        result.roomCompletionTimes = {{0, 20'000}};
        Finish(std::move(result));
    }
    void WinRegions(int32_t count) {
        while (count--) WinNextRegion();
    }

    StoreProductId Product(const char* id) {
        return Get<StoreServerProtocol>().rules.catalog.GetStoreProductIdByRef(Record<StoreProductRef>(id)).value();
    }
    void CollectPurchase() {
        auto& pending = Get<StorePendingRewardsModel>();
        pending.ConsumePendingReward(pending.rules.GetIds().Last());
    }

    int32_t ClaimQuests() {
        int32_t count = 0;
        auto& quests = Get<QuestsModel>();
        for (const QuestId id : quests.rules.GetQuests())
            if (quests.rules.IsCompleted(id)) count += !quests.Claim(id).report.IsEmpty();
        return count;
    }

    HordeEventId WinHordeRun() {
        auto& horde = Get<HordeEventModel>();
        const HordeEventDifficultyId difficulty = horde.rules.GetDifficulties(horde.rules.GetActiveEvents()[0])[0];
        GameResultForPlayerPayload result = Victory(horde.rules.GetRegionRef(difficulty));
        result.hordeEventDifficultyId = difficulty;
        result.hordeEventMatchId = HordeEventMatchId(7);
        horde.StartGameplay(*result.hordeEventMatchId, difficulty);
        Finish(std::move(result));
        return difficulty.eventId;
    }
    int64_t CountRankReports() {
        const auto& horde = Get<HordeEventModel>().rules;
        return std::ranges::count(horde.GetCompleteReportIds(), HordeEventCompleteReportType::EventComplete,
            [&](auto id) { return horde.GetCompleteReportType(id); });
    }

    // What the game does once a minute.
    void ReceiveNotifications() {
        const Application application;
        const auto notifications = std::make_shared<ServerNotifications::Model::ServerNotifications>(
            meta, game->protocol, [] { return false; });
        notifications->RegisterMiddleware(std::make_shared<Features::ServerOperations::ServerOperationMiddleware>());
        notifications->Init();
        notifications->Dispose();
    }
};

} // namespace

TEST_F(Journey, WinsARegionOpensBoxesAndImprovesAnItem) {
    const Ref<RegionRef> first = Get<RegionsModel>().rules.GetCurrentCampaignRegionRef();
    auto& regions = Get<RegionsModel>();
    auto& equipment = Get<EquipmentModel>();
    List<Features::Gameplay::ReceivedReward> loot;
    for (const auto& [item, count] : regions.rules.GetRewards(first).AsDictionary()) loot.Add({item, count});
    WinNextRegion(std::move(loot));
    EXPECT_TRUE(regions.rules.IsComplete(first));
    EXPECT_NE(regions.rules.GetSelectedRegionRef(), first);

    const auto box = regions.rules.GetCurrentCampaignActRef()->rewardBoxes[0];
    EXPECT_FALSE(regions.Claim(box).IsEmpty());
    EXPECT_ANY_THROW(regions.Claim(box));

    ASSERT_EQ(equipment.rules.GetAll().Count(), 1);
    const EquipmentId item = equipment.rules.GetAll().Last();
    const int32_t bare = equipment.rules.GetOutfitSummary().gearScore();
    equipment.Equip(item);
    const int32_t dressed = equipment.rules.GetOutfitSummary().gearScore();
    equipment.UpgradeLevel(item);
    EXPECT_GT(dressed, bare);
    EXPECT_GT(equipment.rules.GetOutfitSummary().gearScore(), dressed);

    const int64_t keys = Balance("mbox_key");
    Get<StoreServerProtocol>().BuyForInventory(Product("product_suitcase"), "box", {});
    CollectPurchase();
    EXPECT_EQ(Balance("mbox_key"), keys - 1);
}

TEST_F(Journey, UnlocksAHeroWithEarnedCurrency) {
    WinRegions(4);
    for (int32_t day = 0; day < 28 && Balance("hc") < 300; day++) {
        ComeBackAfter(TimeSpan::Day);
        ClaimQuests();
        auto& bonus = Get<DailyBonusModel>();
        if (bonus.rules.CanClaimAnyDay()) bonus.ClaimAllDays();
    }

    auto& heroes = Get<HeroesModel>();
    const HeroId first = heroes.rules.GetEquippedHero();
    const HeroId second = heroes.rules.GetHeroByRef(Record<HeroRef>("id_hero_secretary"));
    EXPECT_ANY_THROW(heroes.EquipHero(second));
    const int64_t before = Balance("hc");
    heroes.EvoluteHero(second);
    EXPECT_EQ(Balance("hc"), before - 300);
    EXPECT_EQ(heroes.rules.GetEquippedHero(), second);
    heroes.EquipHero(first);
    EXPECT_EQ(heroes.rules.GetEquippedHero(), first);
}

TEST_F(Journey, BuysTheDailyDealOnceADay) {
    for (int32_t day = 0; day < 2; day++) {
        const int64_t before = Balance("sc");
        auto& store = Get<StoreServerProtocol>();
        store.BuyForFree(Product("product_daily_free"), "day " + std::to_string(day), {});
        CollectPurchase();
        EXPECT_EQ(Balance("sc"), before + 100);
        EXPECT_ANY_THROW(store.BuyForFree(Product("product_daily_free"), "again", {}));
        ComeBackAfter(TimeSpan::Day);
    }
}

TEST_F(Journey, ClaimsQuestsAndPassRewardsAndIsPaidAfterTheSeason) {
    WinRegions(4);
    EXPECT_GT(ClaimQuests(), 0);
    const auto progress = [&] {
        const auto& passes = Get<BattlePassModel>().rules;
        return passes.GetBattlePassRef(passes.GetActiveBattlePassIds()[0])->xpCurrency;
    };
    WinNextRegion({{progress(), 1000}});
    auto& pass = Get<BattlePassModel>();
    const BattlePassId season = pass.rules.GetActiveBattlePassIds()[0];
    const auto milestone = pass.rules.GetMilestones(season)[0];
    EXPECT_FALSE(pass.ClaimReward(pass.rules.GetCommonRewards(milestone)[0]).IsEmpty());
    EXPECT_ANY_THROW(pass.ClaimReward(pass.rules.GetPremiumRewards(milestone)[0]));
    ASSERT_TRUE(pass.rules.HasRewardsToClaim(season));

    ComeBackAfter(60 * TimeSpan::Day);
    const auto& later = Get<BattlePassModel>().rules;
    ASSERT_EQ(later.GetCompleteBattlePassIds().Count(), 1);
    EXPECT_FALSE(later.GetReport(later.GetCompleteBattlePassIds()[0])->IsEmpty());
    EXPECT_EQ(Balance(progress()), 0);
}

TEST_F(Journey, EndsASeasonByACheatAndBeginsItAnew) {
    CompleteRegions(4);
    auto& pass = Get<BattlePassModel>();
    const BattlePassId season = pass.rules.GetActiveBattlePassIds()[0];
    pass.Cheat_CompleteBattlePass(season);
    EXPECT_EQ(pass.rules.GetCompleteBattlePassIds().Count(), 1);
    EXPECT_NE(pass.rules.GetActiveBattlePassIds()[0], season);
}

TEST_F(Journey, BuysNoMoreReviewsThanTheSeasonHasStepsLeft) {
    CompleteRegions(3);
    const auto& passes = Get<BattlePassModel>().rules;
    const auto& catalog = Get<StoreServerProtocol>().rules.catalog;
    const Ref<BattlePassRef> pass = passes.GetBattlePassRef(passes.GetActiveBattlePassIds()[0]);
    const int32_t end = pass->milestones.Last()->targetProgress;
    int32_t offers = 0;
    const auto check = [&](Ref<StoreProductRef> product) {
        const std::optional<StoreProductId> id = catalog.GetAvailableProductId(product);
        if (!id || catalog.IsLocked(*id)) return;
        offers++;
        const int64_t reviews = product->reward.GetAmount(pass->xpCurrency);
        EXPECT_TRUE(reviews == 0 || Balance(pass->xpCurrency) + reviews <= end) << product->id.id.CString();
    };
    while (Balance(pass->xpCurrency) < end) {
        for (const auto boost : pass->levelBoostItems) check(boost->storeProduct);
        for (const auto boost : pass->premiumBoostItems) check(boost->storeProduct);
        ChangeBoth([&](PlayRules& side) { side.inventory.Give(InventoryRewards(pass->xpCurrency, 55)); });
    }
    EXPECT_GT(offers, 0);
    ComeBackAfter(TimeSpan::Hour);
}

TEST_F(Journey, IsAskedToLearnTalentsOnlyWhileThereAreSome) {
    CompleteRegions(2);
    Grant("player_exp", 100000);
    Grant("tc", 10000);
    const auto isAsked = [&] {
        const auto& quests = Get<QuestsModel>().rules;
        const std::optional<QuestId> id = quests.GetQuestId(Record<QuestRef>("quest_weekly_talents"));
        return id && !quests.IsInPending(*id);
    };
    const auto inThirdWeek = [&] {
        bool result = false;
        for (int32_t day = 0; day < 28; day++) {
            ComeBackAfter(TimeSpan::Day);
            result |= isAsked();
        }
        return result;
    };
    EXPECT_TRUE(inThirdWeek());
    auto& talents = Get<PlayerTalentsModel>();
    while (talents.CanBuyAnyTalent())
        for (const PlayerTalentId id : talents.rules.GetAllPlayerTalents())
            if (talents.rules.CanPurchaseTalent(id) == CanPurchasePlayerTalentErrorCode::None)
                talents.PurchaseTalent(id);
    auto& heroTalents = Get<HeroTalentsModel>();
    const HeroId hero = Get<HeroesModel>().rules.GetEquippedHero();
    while (heroTalents.CanBuyAnyTalent(hero))
        for (const HeroTalentId id : heroTalents.rules.GetAllHeroTalents(hero))
            if (heroTalents.rules.CanPurchaseTalent(id) == CanPurchaseHeroTalentErrorCode::None)
                heroTalents.PurchaseTalent(id);
    ComeBackAfter(28 * TimeSpan::Day);
    EXPECT_FALSE(inThirdWeek());
}

TEST_F(Journey, IsPaidForALevelReachedBeforeItsErrand) {
    ChangeBoth([&](PlayRules& side) {
        auto& level = side.Get<PlayerLevelRules>();
        while (level.GetLevelIndex() < 4) side.inventory.Give(InventoryRewards(Record<InventoryRef>("player_exp"), 1));
        level.ClaimLevel();
    });
    ComeBackAfter(TimeSpan::Hour);
    const Ref<TaskRef> errand = Record<QuestRef>("quest_story_6")->completeTask;
    EXPECT_TRUE(rules->taskRules.IsCompleted(rules->taskRules.Start(errand)));
}

// Errands that last one day.
TEST_F(Journey, IsAskedOnlyForWhatCanBeDoneToday) {
    CompleteRegions(4);
    Grant("sc", 1000000);
    Grant("hero_exp", 660);
    Grant("hero_part_survivor", 100);
    Grant("id_equipmentInventory_item_bellhop_pack_rarity_common_0", 1);
    Grant("id_equipmentInventory_item_bellhop_pack_rarity_rare_0", 1);
    ChangeBoth([&](PlayRules& side) {
        side.Get<TutorialRules>().FinishMetaStep(Record<TutorialMetaStepRef>("tutorial_meta_fusion"));
        auto& heroes = side.Get<HeroesRules>();
        while (heroes.GetCantLevelUpHeroReason(heroes.GetEquippedHero()) == CantLevelUpHeroReason::None)
            heroes.LevelUpHero(heroes.GetEquippedHero());
        const Ref<InventoryRef> amber = Record<InventoryRef>("hc");
        side.inventory.Give(InventoryRewards(amber, 200));
        side.inventory.Take(
            InventoryItemsPrice::Create(amber, side.Get<CurrencyRules>().GetQuantity(Record<CurrencyRef>("hc"))));
    });

    const auto canBeDone = [&](Ref<TaskRef> task) {
        if (const auto spend = task.As<SpendCurrencyTaskRef>()) {
            const auto& heroes = Get<HeroesModel>().rules;
            if (spend->currencyRef == Record<CurrencyRef>("hero_exp"))
                return heroes.GetCantLevelUpHeroReason(heroes.GetEquippedHero()) == CantLevelUpHeroReason::None;
            return Balance(spend->currencyRef) >= spend->count;
        }
        if (task.As<FuseEquipmentTaskRef>()) return Get<EquipmentModel>().rules.IsAnyFusionReady();
        if (task.As<StartChallengeDifficultyTaskRef>()) {
            const auto& challenges = Get<ChallengeModel>().rules;
            return challenges.GetTryCount(challenges.GetActiveChallenges()[0]) > 0;
        }
        return true;
    };
    Set<Ref<QuestRef>> asked;
    for (int32_t day = 0; day < 42; day++) {
        ComeBackAfter(TimeSpan::Day);
        const auto& quests = Get<QuestsModel>().rules;
        for (const QuestId id : quests.GetQuests()) {
            const Ref<QuestRef> quest = quests.GetQuestRef(id);
            if (quest->poolRef != Record<QuestPoolRef>("quest_pool_daily")) continue;
            asked.Add(quest);
            EXPECT_TRUE(canBeDone(quest->completeTask)) << quest->id.id.View() << " on day " << day;
        }
        Grant("challenge_ticket", 5);
        auto& challenges = Get<ChallengeModel>();
        const ChallengeId challenge = challenges.rules.GetActiveChallenges()[0];
        while (challenges.rules.GetTryCount(challenge) > 0) {
            GameResultForPlayerPayload result =
                Victory(challenges.rules.GetRegion(challenges.rules.GetCurrentDifficulty(challenge)));
            result.challengeId = challenge;
            challenges.StartGameplay(challenge);
            Finish(std::move(result));
        }
    }
    EXPECT_TRUE(asked.Contains(Record<QuestRef>("quest_note_challenge")));
}

TEST_F(Journey, PlaysAChallengeAndATrial) {
    WinRegions(4);
    auto& challenges = Get<ChallengeModel>();
    const ChallengeId challenge = challenges.rules.GetActiveChallenges()[0];
    const ChallengeDifficultyId difficulty = challenges.rules.GetCurrentDifficulty(challenge);
    EXPECT_ANY_THROW(challenges.ClaimReward(difficulty));
    challenges.StartGameplay(challenge);
    GameResultForPlayerPayload result = Victory(challenges.rules.GetRegion(difficulty));
    result.challengeId = challenge;
    Finish(std::move(result));
    EXPECT_FALSE(challenges.ClaimReward(difficulty).IsEmpty());

    auto& trials = Get<TrialsModel>();
    const List<TrialsSectorId> sectors = trials.rules.GetSectors(trials.rules.GetActiveChapters()[0]);
    EXPECT_ANY_THROW(trials.StartSectorGameplay(sectors[1]));
    trials.StartSectorGameplay(sectors[0]);
    result = Victory(trials.rules.GetRegion(sectors[0]));
    result.trialsSectorId = sectors[0];
    Finish(std::move(result));
    EXPECT_FALSE(trials.ClaimRewards(sectors[0]).IsEmpty());
    EXPECT_FALSE(trials.rules.IsSectorLocked(sectors[1]));
}

TEST_F(Journey, GetsLeftoverEventCurrencyExchanged) {
    WinNextRegion();
    ComeBackAfter(6 * TimeSpan::Day);
    WinNextRegion({{Record<InventoryRef>("exchange_event_coin"), 100}});
    ASSERT_TRUE(Get<ExchangeEventsModel>().rules.IsActive(Get<ExchangeEventsModel>().rules.GetAllEvents()[0]));
    ComeBackAfter(30 * TimeSpan::Day);
    const auto& events = Get<ExchangeEventsModel>().rules;
    EXPECT_EQ(Balance("exchange_event_coin"), 0);
    ASSERT_EQ(events.GetCompleteReportIds().Count(), 1);
    EXPECT_FALSE(events.GetCompleteReport(events.GetCompleteReportIds()[0]).IsEmpty());
}

TEST_F(Journey, ClaimsEachHordeMilestoneOnce) {
    WinRegions(4);
    const HordeEventId event = WinHordeRun();
    auto& horde = Get<HordeEventModel>();
    const HordeEventMilestoneRefId milestone = horde.rules.GetMilestones(event)[0];
    while (!horde.rules.IsMilestoneReached(milestone)) WinHordeRun();
    EXPECT_FALSE(horde.ClaimMilestoneReward({milestone, false}).IsEmpty());
    EXPECT_ANY_THROW(horde.ClaimMilestoneReward({milestone, false}));
    EXPECT_ANY_THROW(horde.ClaimMilestoneReward({milestone, true}));
}

TEST_F(Journey, IsToldEachHordeRankOnceAndPaidForItDuringTheLastCall) {
    WinRegions(4);
    const HordeEventId event = WinHordeRun();
    auto& horde = Get<HordeEventModel>();
    EXPECT_GT(horde.rules.GetTotalProgress(event), 0);
    game->protocol->CheckIdNotifications().Result();
    EXPECT_EQ(game->protocol->CheckIdNotifications().Result().Count(), 1);
    ReceiveNotifications();
    EXPECT_TRUE(game->protocol->CheckIdNotifications().Result().IsEmpty());
    EXPECT_ANY_THROW(horde.ClaimRewardForEvent(event));
    Wait(horde.rules.GetTimeToEventFinish(event) + TimeSpan::Hour);
    EXPECT_FALSE(horde.ClaimRewardForEvent(event).IsEmpty());
}

TEST_F(Journey, IsPaidTheFinalHordeRankThoughTheGameSleepsThroughTheLastCall) {
    WinRegions(4);
    const HordeEventId event = WinHordeRun();
    ReceiveNotifications();
    Wait(Get<HordeEventModel>().rules.GetTimeToLastCallFinish(event) + TimeSpan::Hour);
    EXPECT_EQ(CountRankReports(), 1);
}

TEST_F(Journey, IsPaidTheFinalHordeRankAfterAnAbsence) {
    WinRegions(4);
    const HordeEventId event = WinHordeRun();
    ComeBackAfter(Get<HordeEventModel>().rules.GetTimeToLastCallFinish(event) + TimeSpan::Hour);
    auto& horde = Get<HordeEventModel>();
    EXPECT_EQ(CountRankReports(), 1);
    for (const auto id : horde.rules.GetCompleteReportIds()) {
        horde.ClaimCompleteEventReport(id);
        EXPECT_ANY_THROW(horde.ClaimCompleteEventReport(id));
    }
    EXPECT_TRUE(horde.rules.GetCompleteReportIds().IsEmpty());
}

TEST_F(Journey, IsPaidTheFinalHordeRankWhenTheNextPeriodHasBegun) {
    WinRegions(4);
    const HordeEventId event = WinHordeRun();
    ComeBackAfter(Get<HordeEventModel>().rules.GetTimeToLastCallFinish(event) + 3 * TimeSpan::Day);
    Wait(TimeSpan::Minute);
    const auto& horde = Get<HordeEventModel>().rules;
    EXPECT_EQ(CountRankReports(), 1);
    EXPECT_EQ(horde.GetPointsForKilledBots({event, 0}, nullptr), 0);
    ASSERT_EQ(horde.GetActiveEvents().Count(), 1);
    EXPECT_EQ(horde.GetTotalProgress(horde.GetActiveEvents()[0]), 0);
}

TEST_F(Journey, CanBuyCoffeeInEachHordePeriod) {
    WinRegions(4);
    auto& store = Get<StoreServerProtocol>();
    const auto isSold = [&] {
        return store.rules.catalog.GetAvailableProductId(Record<StoreProductRef>("product_horde_coffee")).has_value();
    };
    ChangeBoth([&](PlayRules& side) { side.inventory.Give(InventoryRewards(Record<CurrencyRef>("hc"), 1000)); });
    for (int32_t period = 0; period < 2; period++) {
        for (int32_t cup = 0; cup < 10; cup++) {
            ASSERT_TRUE(isSold());
            store.BuyForInventory(Product("product_horde_coffee"), "receipt", {});
        }
        EXPECT_FALSE(isSold());
        Wait(14 * TimeSpan::Day);
    }
}

TEST_F(Journey, FindsASeasonAndAnEventOnAnyDayForDecades) {
    WinRegions(4);
    for (int32_t visit = 0; visit < 30; visit++) {
        Wait(367 * TimeSpan::Day); // reaches every day of the two-week and four-week cycles
        EXPECT_EQ(Get<BattlePassModel>().rules.GetActiveBattlePassIds().Count(), 1) << visit;
        EXPECT_GT(Get<ExchangeEventsModel>().rules.GetAllEvents().Count() +
                      Get<HordeEventModel>().rules.GetActiveEvents().Count(),
            0)
            << visit;
    }
}

} // namespace Kvd::Test
