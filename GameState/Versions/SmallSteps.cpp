#include "Types/Set.h"
#include "Versions/Steps.h"

// The steps between versions that differ little.
namespace Kvd::GameStateConversionSystem::Conversion {

namespace {

void DropRenewedWeaponAndTrials(Migration& migration) {
    NodeMap& weapons = Rows(migration.now["weaponsRepositoryData"]);
    bool isFirst = true;
    RemoveIf(weapons, [&](const String&, const Node& row) {
        return Links(row["weaponsGroupRef"], "__generated_weapongroupref_id_wpn_ak") && std::exchange(isFirst, false);
    });
    for (const char* region : {"sector_trials_weekly_01", "sector_trials_weekly_02", "sector_trials_weekly_03"})
        RemoveIf(Rows(migration.now["regions"]),
            [&](const String&, const Node& row) { return Links(row["regionRef"], region); });
}

void AddRemovalToQuests(Migration& migration) {
    for (auto& [id, quest] : Rows(migration.now["questRepositoryData"])) {
        quest["removeTask"] = quest["expireTask"].Clone();
        quest["progress"]["targetValue"] = 1;
    }
}

} // namespace

const Step To_1_0_0{
    .version = "1.0.0",
    .leftBehind = "sessionPreferencesData towers featuresBlockerState outfitSummaryCheatState challenges "
                  "challengeDifficulties challengeGameplayTrackers",
};

const Step To_1_0_1{
    .version = "1.0.1",
    .leftBehind = "sessionPreferencesData towers featuresBlockerState outfitSummaryCheatState",
    .convert = DropRenewedWeaponAndTrials,
};

const Step To_1_1_0{
    .version = "1.1.0",
    .leftBehind = "sessionPreferencesData towers featuresBlockerState outfitSummaryCheatState",
    .convert = AddRemovalToQuests,
};

const Step To_1_2_0{
    .version = "1.2.0",
    .leftBehind = "sessionPreferencesData towers outfitSummaryCheatState AnalyticsPlayerState.lastRunId "
                  "CurrencyTrackerState.receivedCount StorePendingRewardAnalyticsData.ecoSource",
};

const Step To_1_2_1{
    .version = "1.2.1",
    .leftBehind = "sessionPreferencesData towers outfitSummaryCheatState",
};

const Step To_2_2_2{.version = "2.2.2"};

} // namespace Kvd::GameStateConversionSystem::Conversion
