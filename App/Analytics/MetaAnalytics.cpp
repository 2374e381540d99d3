#include "Analytics/MetaAnalytics.h"

#include "Core/RunData/RunDataManager.h"
#include "GameFlow/GameFlowRules.h"
#include "Records/Abilities.h"
#include "Records/Units.h"
#include "Regions/RegionsRules.h"

namespace Kvd::Fyr::Meta {

using ::Gameplay::RunDataManager;

int32_t MetaAnalytics::LevelNumber(Ref<AbilityLevelRef> level) { return level->ability->levels.IndexOf(level) + 1; }

AnalyticsLevelData MetaAnalytics::Snapshot(const ::Gameplay::GameplayState& state) {
    AnalyticsLevelData data{.runId = state.id,
        .regionRef = state.regionRef,
        .elementalDamageTagRef = state.elementalDamageTagRef,
        .roomRef = state.roomRef,
        .seed = state.generatedLevelSeed.value_or(0),
        .scenarioRef = state.scenarioRef,
        .revives = RunDataManager::GetRoomRevives(state.revivesUsed, state.roomIndex),
        .health = state.health,
        .maxHealth = state.maxHealth,
        .powerMin = static_cast<float>(state.regionRef->greenPower),
        .gameplayType = state.gameplayType};
    for (const Ref<AbilityLevelRef> level : state.chosenAbilitiesLevels)
        data.abilitiesLevels.Set(level->ability, LevelNumber(level));
    return data;
}

void MetaAnalytics::GameFinished(
    const ::Gameplay::GameplayState& state, PlayRules& rules, IClientGameAnalytics& analytics) {
    AnalyticsLevelData data = Snapshot(state);
    if (const auto progression = state.regionRef->masteryProgressionRef)
        data.playerMasteryLevel =
            RunDataManager::GetLevelAndFractionForMastery(state.totalMastery, progression->masteryLevels).level;
    data.runNumber = rules.Get<RegionsRules>().GetTotalRunCount();
    data.runNumberInRegion = rules.Get<RegionsRules>().GetRunCount(state.regionRef);
    data.attack = rules.Get<GameFlowRules>().GenerateEquipmentData().outfitSummary.attackTotal;
    analytics.StartLevelAnalytics(std::move(data))->LogGameFinished("leave", nullptr, nullptr, nullptr, nullptr);
}

} // namespace Kvd::Fyr::Meta
