#include "BattlePass/BattlePassModel.h"
#include "Challenge/ChallengeModel.h"
#include "CurrencyForAds/CurrencyForAdsModel.h"
#include "DailyBonus/DailyBonusModel.h"
#include "Equipment/EquipmentModel.h"
#include "Features/PlayedGame.h"
#include "Files/Files.h"
#include "GameFlow/GameFlowModel.h"
#include "Heroes/HeroesModel.h"
#include "HordeEvent/HordeEventModel.h"
#include "Quests/QuestsModel.h"
#include "Records/Advertising.h"
#include "Records/Bots.h"
#include "Records/Campaign.h"
#include "Records/Challenges.h"
#include "Records/Prices.h"
#include "Records/Quests.h"
#include "Records/Trials.h"
#include "Store/StorePendingRewardsModel.h"
#include "Store/StoreServerProtocol.h"
#include "Talents/HeroTalentsModel.h"
#include "Talents/PlayerTalentsModel.h"
#include "Trials/TrialsModel.h"

#include <random>

namespace Kvd::Test {

namespace {

enum class Takes : int32_t { Everything, Some, Nothing, ByChance };

// When something that comes back does so, in days from the first one, which begins a season.
struct Cycle {
    int32_t days = 1, firstDay = 0;

    bool BeginsOn(int32_t day) const { return day >= firstDay && (day - firstDay) % days == 0; }
};

const std::map<std::string, Cycle> cycles = {{"store_chain", {7}}, {"store_trials", {7}}, {"store_lost", {14, 1}},
    {"store_lost_offers", {14, 1}}, {"store_horde", {14, 7}}, {"store_horde_offers", {14, 7}},
    {"store_horde_coffee", {14, 7}}, {"store_battle_pass", {28}}, {"quest_pool_lost", {14, 1}},
    {"quest_pool_lost_long", {14, 1}}, {"quest_pool_lost_chests", {14, 1}}, {"quest_pool_week_1", {28}},
    {"quest_pool_week_2", {28}}, {"quest_pool_week_3", {28}}, {"quest_pool_week_4", {28}}, {"id_weekly_chapter", {7}},
    {"id_express_chapter", {7}}};
// These are bought, or done, once and for good.
const std::set<std::string> once = {"store_offers", "store_tonight", "store_safes", "store_weapon_rarity",
    "store_weapon_perks", "quest_pool_story", "id_service_chapter", "id_express_chapter"};

// Two seasons of a player who has won the campaign. He plays on each day; the parameter tells how much of what he is
// offered and has earned he takes. Only the client's rules run, since that is fast. ROOMFALL_DAYS sets how many days he
// plays, and then there is a server that saves, and each day ends with a comparison of the three states.
class Seasons : public PlayedGame, public testing::WithParamInterface<Takes> {
protected:
    void SetUp() override {
        CompleteRegions(6);
        ComeBackAfter(DateTime(2026, 1, 5) + 6 * TimeSpan::Hour - now);
        if (!isLong) GoWithoutServer();
    }

    bool Takes() {
        switch (GetParam()) {
        case Takes::Everything: return true;
        case Takes::Some: return ++_choices % 3 == 0;
        case Takes::Nothing: return false;
        case Takes::ByChance: return _random() % 4 == 0;
        }
        return false;
    }

    void Win(GameResultForPlayerPayload result) {
        for (const Ref<BotAssemblyRef> bot : rules->reference->GetAll<BotAssemblyRef>())
            result.enemiesKilled.Add({bot, 5});
        result.rewardsReceived = {{Record<InventoryRef>("sc"), 200}};
        result.bossesKilledCount = result.bossRoomsCleared = 2;
        result.enemiesKilledWithHeadshot = 50;
        result.timeInGameplaySeconds = 900;
        if (GetParam() == Takes::ByChance && _random() % 3 == 0) {
            result.status = GameResultStatus::Loose;
            result.lastPassedRoomIndex = 1;
        }
        Finish(std::move(result));
        Wait(TimeSpan::Minute);
    }
    void Give(const Map<Ref<InventoryRef>, int64_t>& items) {
        ChangeBoth([&](PlayRules& side) { side.inventory.Give(InventoryRewards(items)); });
    }
    void Afford(const InventoryItemsPrice& price) {
        if (!rules->inventory.CanTake(price)) Give(price.items);
    }

    void Play() {
        const Ref<RegionRef> region = Record<RegionRef>("region_06");
        Afford(rules->Get<GameFlowRules>().GetStartPrice());
        Get<GameFlowModel>().StartGameplay(region, true).Result();
        Win(Victory(region));
        for (const ChallengeId challenge : rules->Get<ChallengeRules>().GetActiveChallenges()) PlayChallenge(challenge);
        for (const TrialsChapterId chapter : rules->Get<TrialsRules>().GetActiveChapters()) PlayTrial(chapter);
        auto& horde = rules->Get<HordeEventRules>();
        for (const HordeEventId event : horde.GetActiveEvents())
            if (!horde.IsInLastCallState(event)) PlayHorde(horde.GetDifficulties(event)[0]);
    }
    void PlayChallenge(ChallengeId challenge) {
        const auto& challenges = rules->Get<ChallengeRules>();
        for (int32_t run = 0; run < 2 && challenges.GetTryCount(challenge) > 0; run++) {
            Afford(challenges.GetGameplayPrice(challenge));
            GameResultForPlayerPayload result =
                Victory(challenges.GetRegion(challenges.GetCurrentDifficulty(challenge)));
            result.challengeId = challenge;
            Get<ChallengeModel>().StartGameplay(challenge);
            Win(std::move(result));
        }
    }
    void PlayTrial(TrialsChapterId chapter) {
        auto& trials = rules->Get<TrialsRules>();
        if (trials.IsChapterLocked(chapter) || trials.IsChapterComplete(chapter)) return;
        const TrialsSectorId sector = trials.GetSectors(chapter)[trials.GetPassedSectorCount(chapter)];
        GameResultForPlayerPayload result = Victory(trials.GetRegion(sector));
        result.trialsSectorId = sector;
        Win(std::move(result));
    }
    void PlayHorde(HordeEventDifficultyId difficulty) {
        auto& horde = rules->Get<HordeEventRules>();
        Afford(horde.GetGameplayStartPrice(difficulty));
        GameResultForPlayerPayload result = Victory(horde.GetRegionRef(difficulty));
        result.hordeEventDifficultyId = difficulty;
        result.hordeEventMatchId = HordeEventMatchId(7);
        Get<HordeEventModel>().StartGameplay(*result.hordeEventMatchId, difficulty);
        Win(std::move(result));
    }

    void Claim() {
        auto& quests = rules->Get<QuestRules>();
        for (const QuestId quest : quests.GetQuests())
            if (quests.IsCompleted(quest) && Takes()) EXPECT_FALSE(Get<QuestsModel>().Claim(quest).report.IsEmpty());
        if (auto& bonus = rules->Get<DailyBonusRules>(); bonus.CanClaimAnyDay() && Takes())
            Get<DailyBonusModel>().ClaimAllDays();
        auto& passes = rules->Get<BattlePassRules>();
        for (const BattlePassId pass : passes.GetActiveBattlePassIds())
            for (const BattlePassMilestoneRefId milestone : passes.GetMilestones(pass))
                for (const auto& rewards : {passes.GetCommonRewards(milestone), passes.GetPremiumRewards(milestone)})
                    for (const BattlePassRewardId reward : rewards)
                        if (passes.CanClaimReward(reward) == BattlePassClaimResult::Ok && Takes())
                            EXPECT_FALSE(Get<BattlePassModel>().ClaimReward(reward).IsEmpty())
                                << "level " << milestone.index + 1;
        ClaimWins();
        for (const auto& reward :
            rules->Get<StorePendingRewardsRules>().GetIdsByStatus(StorePendingRewardStatus::Validated))
            if (Takes()) EXPECT_FALSE(Get<StorePendingRewardsModel>().ConsumePendingReward(reward.rewardId).IsEmpty());
    }
    // What ended unclaimed is paid when the player comes back.
    void ClaimWins() {
        auto& challenges = rules->Get<ChallengeRules>();
        for (const ChallengeId challenge : challenges.GetActiveChallenges())
            for (const ChallengeDifficultyId difficulty : challenges.GetDifficulties(challenge))
                if (challenges.CanClaimReward(difficulty) == ChallengeRewardClaimError::None && Takes())
                    Get<ChallengeModel>().ClaimReward(difficulty);
        auto& trials = rules->Get<TrialsRules>();
        for (const TrialsChapterId chapter : trials.GetActiveChapters())
            for (const TrialsSectorId sector : trials.GetSectors(chapter))
                if (trials.CanClaimSectorRewards(sector) == CanClaimSectorRewardErrorCode::None && Takes())
                    Get<TrialsModel>().ClaimRewards(sector);
        Get<ChallengeModel>().ClaimExpiredChallenges();
        Get<TrialsModel>().ClaimExpiredChapters();
    }

    void Shop() {
        const StoreCatalogRules& catalog = rules->Get<StoreCatalogRules>();
        for (const Ref<StoreProductRef> product : rules->reference->GetAll<StoreProductRef>())
            for (int32_t count = 0; count < 2; count++) {
                const std::optional<StoreProductId> id = catalog.GetAvailableProductId(product);
                if (!id || !CanBuyWithFullPurse(product, *id) || !Takes()) break;
                Buy(product, *id);
                Wait(TimeSpan::Minute);
            }
    }
    // Currencies with a limit are sold only while there is room for them.
    bool CanBuyWithFullPurse(Ref<StoreProductRef> product, StoreProductId id) {
        for (const auto& [item, count] : product->reward.AsDictionary())
            if (const auto currency = item.As<CurrencyRef>(); currency && currency->limit > 0)
                Give({{item, currency->limit}});
        const StoreCatalogRules& catalog = rules->Get<StoreCatalogRules>();
        return !catalog.IsLocked(id) && !catalog.IsDisabled(id);
    }
    void Buy(Ref<StoreProductRef> product, StoreProductId id) {
        // These pay for something that happens elsewhere.
        if (product->reward.Count() == 0 || product->price.As<OfferwallPriceRef>()) return;
        if (product == Record<StoreProductRef>("product_currency_for_ads"))
            Get<CurrencyForAdsModel>().StartPurchase(Record<CurrencyRef>("sc"), 150);
        const auto& passes = rules->Get<BattlePassRules>();
        for (const BattlePassId pass : passes.GetActiveBattlePassIds())
            if (product->reward.Count() == 1 && product->reward.Contains(passes.GetBattlePassRef(pass)->xpCurrency))
                EXPECT_FALSE(passes.IsMilestoneReached(passes.GetMilestones(pass).Last()))
                    << product->id.id.CString() << " is sold after the last level";
        const auto& pending = rules->Get<StorePendingRewardsRules>();
        const List<StorePendingRewardId> waiting = pending.GetIds();
        Pay(product, id);
        List<StorePendingRewardId> bought = pending.GetIds();
        bought.RemoveIf([&](StorePendingRewardId each) { return waiting.Contains(each); });
        ASSERT_EQ(bought.Count(), 1) << product->id.id.CString();
        const int32_t regions = rules->Get<RegionsRules>().GetCompletedCampaignRegionsCount();
        const EntityCounts given = Get<StorePendingRewardsModel>().ConsumePendingReward(bought[0]).AccumulateItems();
        EXPECT_TRUE(!given.IsEmpty() || rules->Get<RegionsRules>().GetCompletedCampaignRegionsCount() > regions)
            << product->id.id.CString() << " gives nothing";
        for (const auto& [item, count] : product->reward.AsDictionary())
            if (item.As<CurrencyRef>() && given.Contains(Ref<EntityRef>(item)))
                EXPECT_GE(given.Get(Ref<EntityRef>(item)), count) << product->id.id.CString() << " gives too little";
    }
    void Pay(Ref<StoreProductRef> product, StoreProductId id) {
        auto& store = Get<StoreServerProtocol>();
        const String receipt = "receipt " + std::to_string(++_receipts);
        if (product->price.As<FreePriceRef>()) {
            store.BuyForFree(id, receipt, {});
        } else if (const auto items = product->price.As<InventoryPriceRef>()) {
            Afford(items->inventoryPrice);
            store.BuyForInventory(id, receipt, {});
        } else if (const auto money = product->price.As<IapPriceRef>()) {
            const String& iap = money->iapRef->productId;
            const StorePendingRewardId reward = store.BeginBuyForIap(id, iap, {});
            ChangeBoth([&](PlayRules& side) { side.Get<StoreRules>().SettlePayment(reward, receipt, now, iap); });
        } else if (rules->Get<AdShowRules>().IsSkipEnabled()) {
            store.BuyForAdsWithSkip(id, {.transactionId = receipt});
        } else {
            store.EndBuyForAds(store.BeginBuyForAds(id, {}), true, receipt, {});
        }
    }

    void Improve() {
        auto& equipment = Get<EquipmentModel>();
        for (const EquipmentId id : equipment.rules.GetAll())
            if (equipment.rules.CanUpgradeLevel(id) && Takes()) {
                if (!equipment.rules.IsEquipped(id)) equipment.Equip(id);
                const int32_t score = equipment.rules.GetOutfitSummary().gearScore();
                equipment.UpgradeLevel(id);
                EXPECT_GT(equipment.rules.GetOutfitSummary().gearScore(), score);
            }
        if (equipment.rules.CanRunAutoFusion() && Takes()) equipment.RunAutoFusion();
        auto& heroes = Get<HeroesModel>();
        const HeroId hero = heroes.rules.GetEquippedHero();
        if (heroes.rules.CanLevelUpHero(hero) && Takes()) heroes.LevelUpHero(hero);
        if (heroes.rules.CanEvoluteHero(hero) && Takes()) heroes.EvoluteHero(hero);
        auto& talents = Get<PlayerTalentsModel>();
        for (const PlayerTalentId id : talents.rules.GetAllPlayerTalents())
            if (talents.rules.CanPurchaseTalent(id) == CanPurchasePlayerTalentErrorCode::None && Takes())
                talents.PurchaseTalent(id);
        auto& heroTalents = Get<HeroTalentsModel>();
        for (const HeroTalentId id : heroTalents.rules.GetAllHeroTalents(hero))
            if (heroTalents.rules.CanPurchaseTalent(id) == CanPurchaseHeroTalentErrorCode::None && Takes())
                heroTalents.PurchaseTalent(id);
    }

    // Returns how many products each category sells, how many quests each pool has that can still be done, and how many
    // floors of each chapter are still to be won.
    std::map<std::string, int32_t> CountOffers() {
        std::map<std::string, int32_t> offers;
        const StoreCatalogRules& catalog = rules->Get<StoreCatalogRules>();
        for (const StoreProductId id : catalog.GetAvailableProducts())
            offers[catalog.GetProductRef(id)->categoryRef->id.id.CString()] += !catalog.IsDisabled(id);
        auto& quests = rules->Get<QuestRules>();
        for (const QuestId id : quests.GetQuests())
            offers[quests.GetQuestRef(id)->poolRef->id.id.CString()] +=
                quests.IsInPending(id) || quests.IsInProgress(id);
        auto& trials = rules->Get<TrialsRules>();
        for (const TrialsChapterId id : trials.GetActiveChapters())
            offers[trials.GetChapterRef(id)->id.id.CString()] =
                trials.GetTotalSectorCount(id) - trials.GetPassedSectorCount(id);
        return offers;
    }
    // Compares what begins today with what began on its first day.
    void CheckOffers(int32_t day) {
        const std::map<std::string, int32_t> offers = CountOffers();
        for (const auto& [name, count] : offers) _firstOffers.try_emplace(name, count);
        for (const auto& [name, count] : _firstOffers) {
            const auto cycle = cycles.find(name);
            if (once.contains(name) || !(cycle == cycles.end() ? Cycle() : cycle->second).BeginsOn(day)) continue;
            const auto today = offers.find(name);
            EXPECT_EQ(today == offers.end() ? 0 : today->second, count) << name << " on day " << day;
        }
    }
    void CheckQuestsArePaid() {
        auto& quests = rules->Get<QuestRules>();
        for (const Ref<QuestRef> quest : rules->reference->GetAll<QuestRef>()) {
            const std::optional<QuestId> id = quests.GetQuestId(quest);
            EXPECT_EQ(quests.GetTimesCompleted(quest), quests.GetTimesClaimed(quest) + (id && quests.IsCompleted(*id)))
                << quest->id.id.CString();
        }
    }

    const bool isLong = std::getenv("ROOMFALL_DAYS");

private:
    std::minstd_rand _random{uint32_t(GTEST_FLAG_GET(random_seed)) + 1};
    std::map<std::string, int32_t> _firstOffers;
    int32_t _choices = 0, _receipts = 0;
};

// A player who claims nothing until he comes back.
struct Absences : Seasons {
    using Save = std::map<String, Bytes>; // the contents of its files, by path

    Save TakeSave() const {
        Save save;
        for (const String& path : Files::Below(folder.Path())) save[path] = Files::Read(path);
        return save;
    }
    void ComeBackTo(const Save& save, DateTime time) {
        for (const auto& [path, bytes] : save) Files::Write(path, bytes);
        now = time;
        Restart();
    }
    // Claims everything, and returns what he then has.
    std::map<std::string, int64_t> Collect() {
        Claim();
        std::map<std::string, int64_t> purse;
        for (const Ref<CurrencyRef> currency : reference->GetAll<CurrencyRef>()) {
            const bool isPart = currency->id.id.StartsWith("part_"); // of which kind is drawn
            purse[isPart ? "parts" : currency->id.id.CString()] += Balance(currency);
        }
        purse["equipment"] = Get<EquipmentModel>().rules.GetAll().Count();
        purse.erase("challenge_ticket"); // each challenge that he sees begin brings some
        return purse;
    }
};

} // namespace

TEST_P(Seasons, OfferEverythingAgainAndPayWhatWasEarned) {
    const DateTime firstDay = now;
    const int32_t days = isLong ? std::atoi(std::getenv("ROOMFALL_DAYS")) : 56;
    for (int32_t day = 0; day < days && !HasFailure(); day++) {
        const TimeSpan night = firstDay + day * TimeSpan::Day - now;
        if (isLong && day % 3 == 0)
            ComeBackAfter(night);
        else
            Wait(night);
        CheckOffers(day);
        Play();
        Claim();
        Shop();
        Improve();
        if (isLong) ASSERT_TRUE(IsInSync()) << "on day " << day;
    }
    CheckQuestsArePaid();
}

TEST_P(Absences, CostNothingThatWasEarned) {
    const DateTime firstDay = now;
    int32_t day = 0;
    // The day after is the first of a last call, or the last of the season.
    for (const int32_t lastDay : {3, 10, 17, 24, 26}) {
        for (; day <= lastDay; day++) {
            ComeBackAfter(firstDay + day * TimeSpan::Day - now);
            Play();
        }
        const Save left = TakeSave();
        const DateTime end = now;
        ComeBackAfter(TimeSpan::Day);
        const Save visited = TakeSave();
        for (const int32_t daysAway : {2, 4, 8, 15, 29}) {
            SCOPED_TRACE(std::to_string(daysAway) + " days after day " + std::to_string(lastDay));
            ComeBackTo(visited, end + daysAway * TimeSpan::Day);
            const auto expected = Collect();
            ComeBackTo(left, end + daysAway * TimeSpan::Day);
            EXPECT_EQ(Collect(), expected);
            ComeBackTo(left, end);
            Wait(daysAway * TimeSpan::Day); // the computer sleeps, and the game stays open
            EXPECT_EQ(Collect(), expected);
        }
        ComeBackTo(left, end);
    }
}

INSTANTIATE_TEST_SUITE_P(Players, Absences, testing::Values(Takes::Everything));
INSTANTIATE_TEST_SUITE_P(
    Players, Seasons, testing::Values(Takes::Everything, Takes::Some, Takes::Nothing, Takes::ByChance));

} // namespace Kvd::Test
