#include "Types/Set.h"
#include "Versions/Campaign.h"
#include "Versions/Steps.h"

// What stood in the save itself, or in maps, has records and tables of its own.
namespace Kvd::GameStateConversionSystem::Conversion {

namespace {

void CleanUpFor_2_3_0(Save& old) {
    for (const char* table : {"currencyStateTable", "currencyTrackerStateTable"})
        RemoveIf(Rows(old[table]), [](const String&, const Node& row) { return Links(row["currencyRef"], "part"); });
}

void CountRuns(Migration& migration) {
    const auto& [old, now] = std::tie(migration.old, migration.now);
    for (const auto& [region, count] : old["runsByRegion"].Members())
        if (Node* row = FindRow(now["regionStateTable"], "regionRef", region)) {
            (*row)["runCount"] = count.Integer();
            Increase<int32_t>(now.GetOrAdd("campaignsState")["totalRegionRunCount"], count.Integer());
        }
    if (!old["playerGameplay"].IsNull())
        now.GetOrAdd("gameFlowState")["totalRunCount"] = old["playerGameplay"]["matchNum"].Integer();
}

void ListTutorials(const Node& tutorial, Save& now) {
    if (tutorial.IsNull()) return;
    const auto list = [&](std::string_view ids, std::string_view table, std::string_view link) {
        Set<String> known;
        for (const Node& id : tutorial[ids].Items())
            if (known.Add(id.Text())) now.AddRow(table)[link] = id.Text();
    };
    list("finishedTutorials", "finishedTutorialStepStateTable", "stepRef");
    list("completedTutorialScenarios", "completedTutorialScenarioStateTable", "scenarioRef");
}

void ConvertGameplayStatistics(Migration& migration) {
    const auto& [old, now] = std::tie(migration.old, migration.now);
    if (!old["gameplayStatisticsState"].IsNull() && !old["gameplayStatisticsState"]["stats"].IsNull()) {
        const Node& stats = old["gameplayStatisticsState"]["stats"];
        now["gameplayStatisticsState"] =
            migration.CarryRecord(stats, "GameplayStatistics", "GameplayStatisticsStateDto");
        for (const auto& [enemy, count] : stats["enemiesKilled"].Members()) {
            Node& row = now.AddRow("gameplayEnemyKilledStatsTable");
            row["enemyRef"] = enemy;
            row["killCounter"] = count.Integer();
        }
    }
    for (auto& [id, tracker] : Rows(now["challengeTrackerStateTable"]))
        if (const Node& stats = Rows(old["challengeTrackerStateTable"]).Get(id)["stats"]; !stats.IsNull())
            tracker["roomsCleared"] = stats["roomsCleared"].Integer();
}

// Regions now store which of their conditions were met. Before that, all conditions of a completed region counted.
void CountCompletedRegions(Save& now) {
    constexpr int AllConditions = 7;
    int completedCount = 0;
    bool areAllBefore = true;
    for (int number = 1; number <= Campaign::RegionCount; number++) {
        const String id = Campaign::RegionId(number);
        const Node* region = FindRow(now["regionStateTable"], "regionRef", id);
        const bool isCompleted = region && (*region)["progress"].Integer() >= Campaign::RoomCount(number);
        completedCount += isCompleted;
        areAllBefore &= isCompleted;
        if (!areAllBefore) continue;
        Node& row = now.AddRow("regionConditionFinishedStateTable");
        row["regionRef"] = id;
        row["finishedBitMask"] = AllConditions;
    }
    if (completedCount > 0) now.GetOrAdd("campaignsState")["completedCampaignRegionsCount"] = completedCount;
}

void ConvertTo_2_3_0(Migration& migration) {
    const auto& [old, now] = std::tie(migration.old, migration.now);
    for (const auto& [id, show] : Rows(old["adShowStateTable"]))
        migration.AddRow("adShowStateTable", show["info"], "AdShowInfo");
    CountRuns(migration);
    ListTutorials(old["tutorial"], now);
    for (const auto& [tag, state] : old["inquirerStates"].Members())
        migration.AddRow("inquirerStateTable", state, "InquirerState")["tag"] = tag;
    for (const auto& [id, data] : old["dropCounters"].Members())
        migration.AddRow("dropCounterStateTable", data, "DropCounterData")["dropCounterRef"] = id;
    now["timeMetricsState"] = migration.CarryRecord(old.root, "GameState", "TimeMetricsStateDto");
    if (const int64_t count = old["checkEquipmentDialogShowCounter"].Integer())
        now.GetOrAdd("equipmentCommonState")["checkEquipmentDialogShowCounter"] = count;
    ConvertGameplayStatistics(migration);
    for (auto& [id, skin] : Rows(now["weaponSkinStateTable"]))
        if (!skin["isUnlocked"].Bool())
            skin["stateTransitionTask"] =
                migration.CarryRecord(Rows(old["weaponSkinStateTable"]).Get(id)["unlockTask"], "Task", "Task");
    CountCompletedRegions(now);
}

} // namespace

const Step To_2_3_0{
    .version = "2.3.0",
    .leftBehind = "adShowStateTable interstitialAdShowState interstitialPlacementStateTable",
    .renamed = "DailyBonusStateDto.isClaimedTodayRegular=isClaimedToday",
    .cleanUp = CleanUpFor_2_3_0,
    .convert = ConvertTo_2_3_0,
};

} // namespace Kvd::GameStateConversionSystem::Conversion
