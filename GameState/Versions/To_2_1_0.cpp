#include "Text/Parse.h"
#include "Versions/Steps.h"
#include "Versions/WithdrawnContent.h"

// The towers are gone, and the state of most features has new names.
namespace Kvd::GameStateConversionSystem::Conversion {

namespace {

Set<String> TowerContent() {
    Set<String> ids{"region_tower", "tower_ticket_enter", "id_tower_feature_config"};
    for (const char* pattern : {"id_tower_product_{epic_gear_key,gear_key,random_parts}",
             "id_tower_product_sgrade_{backpack,bracelet,face,ring,tattoo,trinket}",
             "id_store_offer_progression_region_1-5", "id_quest_{,s2_}spend_tower_enter_w4",
             "id_quest_spend_tower_enter_w{6,8}", "id_quest_spend_tower_ticket_w{5,7}",
             "id_task_tower_count_{backpack,bracelet,epic_gear_key,face,gear_key,random_parts,ring,tattoo,trinket}",
             "id_task_tower_period_weekly", "id_task_spend_tower_enter_{daily,weekly,weekly_2}",
             "__generated_waitbattlepassstarttaskref_id_battle_pass_season_1-7_0"})
        AddIds(pattern, ids);
    return ids;
}

// Removes the rows that link to them, themselves or by a task.
void CleanUpFor_2_1_0(Save& old) {
    const Set<String> gone = TowerContent();
    const auto isGone = [&](const Node& link) { return link.Is<String>() && gone.Contains(link.Text()); };
    for (const auto& [name, type] : old.schema->Root().members)
        if (type.form == SavedType::Table)
            RemoveIf(Rows(old[name]), [&](const String&, const Node& row) {
                return std::ranges::any_of(row.Members(), [&](const auto& member) {
                    const Node* task =
                        member.value.template Is<NodeMap>() ? member.value.Members().Find("taskRef") : nullptr;
                    return isGone(task ? *task : member.value);
                });
            });
}

constexpr std::pair<const char*, const char*> NewNames[] = {
    {"regions", "regionStateTable"},
    {"equipmentRepositoryData", "equipmentItemStateTable"},
    {"equipmentSlotsRepositoryData", "equipmentSlotStateTable"},
    {"metaEventsRepoData", "exchangeEventStateTable"},
    {"heroTalentsRepositoryData", "heroTalentStateTable"},
    {"playerTalentsRepositoryData", "playerTalentStateTable"},
    {"rateMeTriggers", "rateMeTriggerStateTable"},
    {"offerPopupStateRepoData", "offerPopupStateTable"},
    {"adShowRepositoryData", "adShowStateTable"},
    {"adPlacementRepositoryData", "adPlacementStateTable"},
    {"pityCounterRepoData", "pityCounterStateTable"},
    {"featureUnlockRepositoryData", "featureUnlockStateTable"},
    {"storeRepositoryData", "storeProductStateTable"},
    {"storePendingRewardsRepositoryData", "storePendingRewardStateTable"},
    {"storeTracker", "storeProductTrackerStateTable"},
    {"questRepositoryData", "questStateTable"},
    {"questTrackers", "questTrackerStateTable"},
    {"heroesRepositoryData", "heroesState"},
    {"netPromoterScores", "netPromoterScoreState"},
    {"adShowTrackerRepositoryData", "adShowTrackerState"},
    {"talentsReminderRepositoryData", "talentsReminderState"},
    {"playerLevelRepositoryData", "playerLevelState"},
    {"campaigns", "campaignsState"},
    {"offerPopupCommonStateRepoData", "offerPopupCommonState"},
    {"storeCommonRepositoryData", "storeCommonState"},
    {"randomizerRepoData", "randomizerState"},
    {"equipmentCommonRepositoryData", "equipmentCommonState"},
    {"rateMe", "rateMeState"},
    {"dailyBonus", "dailyBonusState"},
};

void ConvertTables(const Save& old, Save& now) {
    for (auto& [id, feature] : Rows(now["featureUnlockStateTable"]))
        feature["configRef"] = Rows(old["featureUnlockRepositoryData"]).Get(id)["featureConfigRef"].Clone();
    for (auto& [id, quest] : Rows(now["questStateTable"])) {
        const Node& progress = Rows(old["questRepositoryData"]).Get(id)["progress"];
        quest["progressCurrentValue"] = progress["currentValue"].Integer();
        quest["progressTargetValue"] = progress["targetValue"].Integer();
    }
    for (auto& [id, pending] : Rows(now["storePendingRewardStateTable"]))
        pending["creationTimestamp"] = now["creationTime"].Integer() + Parse<int64_t>(id);
    Set<String> tracked; // the first tracker of a product counts
    for (const auto& [id, tracker] : Rows(old["storeTracker"]))
        if (!tracker["productRef"].IsNull() && tracked.Add(tracker["productRef"].Text()))
            if (Node* product = FindRow(now["storeProductStateTable"], "productRef", tracker["productRef"].Text()))
                (*product)["creationDate"] = tracker["timeLastNew"].Integer();
    for (const auto& [id, talent] : Rows(old["talentsTracker"]))
        for (const auto& [kind, state] :
            {std::pair("isHeroTalent", "heroTalentsState"), std::pair("isPlayerTalent", "playerTalentsState")})
            if (talent["isPurchased"].Bool() && talent[kind].Bool())
                Increase(now.GetOrAdd(state)["totalPurchaseCount"], 1);
}

void ConvertRecords(const Save& old, Save& now) {
    if (const Node& tracker = old["playerLevelUpTracker"]; !tracker.IsNull())
        now.GetOrAdd("playerLevelState")["levelUpCount"] = tracker["levelUpsCount"].Integer();
    if (const Node& common = old["equipmentCommonRepositoryData"]; !common.IsNull())
        now["equipmentCommonState"]["hideHeroModelMask"] = !common["isMaskVisibleOnHeroModel"].Bool();
    if (const Node& tracker = old["equipmentTrackerRepositoryData"]; !tracker.IsNull())
        for (const char* count : {"fusionCount", "upgradeCount"})
            now.GetOrAdd("equipmentCommonState")[count] = tracker[count].Integer();
    if (const Node& bonus = old["dailyBonus"]; !bonus.IsNull() && bonus["minClaimed"].Integer() >= 0)
        now["dailyBonusState"]["lastClaimedMilestoneIndex"] = bonus["minClaimed"].Integer();
    if (const Node& forAds = old["currencyForAdsState"]; !forAds.IsNull() && !forAds["items"].Members().IsEmpty()) {
        NodeMap rewards;
        rewards.Add("_items", forAds["items"].Clone());
        now["currencyForAdsState"]["rewards"] = std::move(rewards);
    } else
        now["currencyForAdsState"] = nullptr;
}

void ConvertTo_2_1_0(Migration& migration) {
    for (const auto& [old, now] : NewNames) migration.Carry(old, now);
    ConvertTables(migration.old, migration.now);
    ConvertRecords(migration.old, migration.now);
}

} // namespace

const Step To_2_1_0{
    .version = "2.1.0",
    .leftBehind = "sessionPreferencesData",
    .cleanUp = CleanUpFor_2_1_0,
    .convert = ConvertTo_2_1_0,
};

} // namespace Kvd::GameStateConversionSystem::Conversion
