/*
 * Charges for the start of a run, and pays and records its result. ApplyGameplayResults checks the
 * result first, then pays it, records it in the other features and keeps the reward as
 * lastMissionReward. Extra rewards are calculated from that stored reward, either through the
 * inventory handler or when a condition is met. A region can also be completed without playing,
 * for the start price. PlayerAnalyticsRules holds the id of the last run, by which a repeated
 * result is recognised.
 */
#include "GameFlow/GameFlowRules.h"

#include "Challenge/ChallengeRules.h"
#include "Equipment/EquipmentRules.h"
#include "GameFlow/GameFlowModel.h"
#include "GameplayStatistics/GameplayStatisticsRules.h"
#include "HordeEvent/HordeEventRules.h"
#include "PlayerAnalytics/PlayerAnalyticsRules.h"
#include "Records/Abilities.h"
#include "Records/Campaign.h"
#include "Records/CounterTasks.h"
#include "Records/Currencies.h"
#include "Records/GameConfig.h"
#include "Records/GameplayConfig.h"
#include "Regions/RegionGameplayStatisticsTrackerRules.h"
#include "Rules/Drops/DropCounterRules.h"
#include "Rules/Drops/GameplayDrop.h"
#include "Rules/MetaFeature.h"
#include "Rules/Numbers/MathUtility.h"
#include "Rules/Rows.h"
#include "Rules/Runs/VerifyGameplayResult.h"
#include "Store/StoreCatalogRules.h"
#include "Text/Format.h"
#include "Trials/TrialsRules.h"

namespace Kvd::GameFlow::Rules {

DESCRIBE(ApplyGameplayResultsReport, FIELDS(gameRewards))

static const MetaFeature<GameFlowRules, GameFlowModel> gameFlowFeature;

GameFlowRules::GameFlowRules(PlayRules& rules)
    : _rules(rules), _regions(rules.Get<RegionsRules>()), _state(rules.state) {
    // The count is ignored, because the value depends on the last mission's reward and the
    // configuration.
    rules.inventory.Add<ExtraMatchRewardRef>([this](const auto& extra, int64_t, auto& reporter) {
        _rules.inventory.Give(CalculateExtraReward(extra.rewardConfigRef), reporter);
    });
    // Receiving this reward completes the region, which also takes the start price through
    // ForceCompleteRegion.
    rules.inventory.Add<CompleteRegionRewardRef>(
        [this](const auto& skip, int64_t, auto&) { ForceCompleteRegion(skip.regionRef); });
    rules.taskRules.Add<ForceRegionSkipUsedTaskRef>([this](const auto&) { return GetForceRegionSkipUsedCount(); });
}

Ref<GameFlowConfigRef> GameFlowRules::gameFlowConfigRef() const { return _rules.configRef.gameFlowConfigRef; }

bool GameFlowRules::CanStartGameplay() const {
    InventoryTakeReport report;
    _rules.inventory.FillDetailedTakeReport(GetStartPrice(), report);
    if (report.canAfford()) return true;
    const EntityRefId& energy = _rules.configRef.currencyEnergy->id;
    // Missing energy is the one expected reason for false. If something else is missing and energy
    // isn't, the start price holds an item this method doesn't allow for, and it throws.
    if (report.missingItems().Contains(energy)) return false;
    throw InvalidOperationException(Format("!report.canAfford, BUT !report.missingItems.ContainsKey({0})", energy));
}

const InventoryItemsPrice& GameFlowRules::GetStartPrice(bool isNewRun, bool isTutorial) const {
    // Continuing a run and playing the tutorial are free.
    return isNewRun && !isTutorial ? _rules.configRef.gameplayStartPrice : InventoryItemsPrice::Empty;
}

EquipmentData GameFlowRules::GenerateEquipmentData() const {
    EquipmentData data{.grenadeRef = _rules.configRef.equipmentConfig->fallbackConfigRef->grenadeIfMissing};
    data.outfitSummary = _rules.Get<EquipmentRules>().GetOutfitSummary(&data.perkModifiers);
    return data;
}

Set<EntityRefId> GameFlowRules::GetAvailableAbilities() const {
    Set<EntityRefId> abilities;
    // An ability counts as available once the region it requires is unlocked.
    for (const Ref<AbilityRef> ability : _rules.reference->GetAll<AbilityRef>())
        if (_regions.IsUnlocked(ability->requiredRegion)) abilities.Add(ability->id);
    return abilities;
}

bool GameFlowRules::IsAlreadyApplied(const GameResultForPlayerPayload& result) const {
    // A result without a run id never counts as applied. Otherwise the id is compared with the one
    // RecordResult stored last.
    return !result.runId.IsNullOrEmpty() && result.runId == _rules.Get<PlayerAnalyticsRules>().GetLastRunId();
}

bool GameFlowRules::IsExtraRewardAvailable(Ref<ExtraMatchRewardConfigBaseRef> config, GameResultStatus status) const {
    if (!config || !config->availableForStatuses.Contains(status)) return false;
    const auto sold = config.As<ExtraMatchRewardProductConfigRef>();
    // A configuration tied to a store product also needs that product to be available. For the
    // others the status is enough.
    return !sold || _rules.Get<StoreCatalogRules>().GetAvailableProductId(sold->storeProduct);
}

InventoryRewards GameFlowRules::CalculateExtraReward(Ref<ExtraMatchRewardConfigBaseRef> config) const {
    InventoryRewards extra;
    if (!_state->lastMissionReward) return extra;
    // Only items that the configuration lists are multiplied; the rest of the last reward adds
    // nothing.
    for (const auto& [item, count] : _state->lastMissionReward->AsDictionary())
        if (config->itemsToGive.Contains(item)) extra._items.Add(item, MathUtility::MultiplyFloor(count, config->coef));
    return extra;
}

bool GameFlowRules::CanForceCompleteRegion(Ref<RegionRef> region) const {
    const auto& catalog = _rules.Get<StoreCatalogRules>();
    const std::optional<StoreProductId> skip = catalog.GetAvailableProductId(region->skipRegionProduct);
    // The start price must be affordable as well, since ForceCompleteRegion takes it on top of the
    // product.
    return CanStartGameplay() && skip && !catalog.IsLocked(*skip) && !catalog.IsDisabled(*skip);
}

void GameFlowRules::StartGameplay(Ref<RegionRef> region, bool isNewRun) {
    // Payment comes first, so a run that can't be paid for isn't logged as started.
    _rules.inventory.Take(GetStartPrice(isNewRun, region->gameplayType == GameplayType::Tutorial));
    if (isNewRun) _regions.LogGameRunStart(region);
}

void GameFlowRules::CheckResult(const GameResultForPlayerPayload& result) const {
    VerifyGameplayResult(result, _rules.configRef);
    _rules.Get<HordeEventRules>().IsAwaitedResult(result);
}

ApplyGameplayResultsReport GameFlowRules::ApplyGameplayResults(const CompressedResult& resultsForPlayer) {
    const GameResultForPlayerPayload& result = resultsForPlayer.data;
    // Everything that can refuse the result comes before the first change.
    CheckResult(result);
    // The model skips a repeated result quietly. A command that arrives here with one is refused,
    // so nothing is paid or counted twice.
    if (IsAlreadyApplied(result)) throw InvalidOperationException("The result of this run is already applied");

    const bool isPaid = result.status != GameResultStatus::Abandoned;
    // An abandoned run pays nothing but is still recorded below.
    InventoryGiveReport report = isPaid ? PayResult(result) : InventoryGiveReport();
    // Each result overwrites the flag, so a condition reward still waiting from an earlier run
    // lapses.
    _state.Set(&GameFlowState::isConditionRewardWaiting,
        isPaid && IsExtraRewardAvailable(gameFlowConfigRef()->conditionExtraReward, result.status));
    RecordResult(result);
    // This must come before the condition reward, which is calculated from it. An abandoned run
    // stores an empty reward, so no extra can be drawn from the run before.
    _state.Set(&GameFlowState::lastMissionReward, std::make_shared<InventoryRewards>(report.ToInventoryRewards()));
    GiveConditionRewardIfWaiting();
    return {std::move(report)};
}

InventoryGiveReport GameFlowRules::PayResult(const GameResultForPlayerPayload& result) {
    InventoryRewards rewards;
    for (const auto& [item, amount] : result.rewardsReceived)
        if (item && amount > 0) rewards._items.GetOrAdd(item) += amount;
    InventoryGiveReport report = _rules.inventory.Give(rewards);
    DropCounters counters;
    for (const auto& [counter, data] : result.dropCounters) counters.Set(counter, data);
    // Drop counters are saved only with a paid result, so an abandoned run leaves them as they
    // were.
    _rules.Get<DropCounterRules>().SaveCountersAfterGameplay(counters, result.status);
    return report;
}

void GameFlowRules::RecordResult(const GameResultForPlayerPayload& result) {
    _regions.RecordProgress(result.playedRegionRef, result.lastPassedRoomIndex, result.status);
    _rules.Get<RegionGameplayStatisticsTrackerRules>().TrackVerifiedResult(result);
    // The win has to be in the region progress before the next region is selected.
    if (result.status == GameResultStatus::Win) _regions.TrySelectNextRegion();
    Increase(_state, &GameFlowState::totalRunCount);
    _rules.Get<GameplayStatisticsRules>().TrackGameplayFinished(result);
    _rules.Get<ChallengeRules>().ApplyGameplayResults(result);
    _rules.Get<TrialsRules>().ApplyEndGameResults(result);
    _rules.Get<HordeEventRules>().ApplyGameplayResults(result);
    // From here on IsAlreadyApplied is true for this run, if it has an id.
    _rules.Get<PlayerAnalyticsRules>().SetLastRunId(result.runId);
}

void GameFlowRules::GiveConditionRewardIfWaiting() {
    if (!_state->isConditionRewardWaiting || !_state->lastMissionReward || _state->lastMissionReward->Count() == 0)
        return;
    const Ref<ExtraMatchRewardConditionConfigRef> config = gameFlowConfigRef()->conditionExtraReward;
    // The flag stays set while the condition isn't met, so a later call can still give the reward.
    if (!config || !IsExtraRewardReady(config)) return;
    // The flag is cleared before Give, so a call that leads back here can't pay twice.
    _state.Set(&GameFlowState::isConditionRewardWaiting, false);
    _rules.inventory.Give(CalculateExtraReward(config));
}

void GameFlowRules::ForceCompleteRegion(Ref<RegionRef> region) {
    if (!CanStartGameplay()) throw InvalidOperationException("Can't force complete region");
    _rules.inventory.Take(GetStartPrice());
    // The number of rooms serves as the last passed index, so a region with 10 rooms is recorded
    // as won at 10.
    _regions.RecordProgress(region, region->rooms.Count(), GameResultStatus::Win);
    // There is no match result to track, so only the region conditions are brought up to date.
    // Unlike RecordResult, this doesn't raise totalRunCount.
    _rules.Get<RegionGameplayStatisticsTrackerRules>().UpdateRegionConditions();
    // The task type registered in the constructor reads this count.
    Increase(_state, &GameFlowState::forceRegionSkipUsedCount);
}

} // namespace Kvd::GameFlow::Rules
