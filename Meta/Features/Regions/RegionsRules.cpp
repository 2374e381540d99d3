#include "Regions/RegionsRules.h"

#include "Equipment/EquipmentRules.h"
#include "GameplayStatistics/GameplayStatisticsRules.h"
#include "Records/Damage.h"
#include "Records/GameConfig.h"
#include "Records/GameplayConfig.h"
#include "Records/PlayerConditions.h"
#include "Records/RegionConditions.h"
#include "Records/Rooms.h"
#include "Records/Scenarios.h"
#include "Regions/RegionGameplayStatisticsTrackerRules.h"
#include "Regions/RegionsModel.h"
#include "Rules/Drops/EvaluableRewardRules.h"
#include "Rules/MetaFeature.h"
#include "Rules/Numbers/RandomHelper.h"
#include "Rules/Rows.h"
#include "Text/AnyText.h"
#include "Text/Format.h"
#include "Tutorial/TutorialRules.h"

namespace Kvd::Feature::Regions::Rules {

DESCRIBE(RegionRelativeDifficulty, VALUES(Super, Green, Orange, Red, Locked))
DESCRIBE(SelectRegionErrorCode, VALUES(None, Locked))

using Features::Arithmetics::Rules::RandomHelper;

namespace {

const MetaFeature<RegionsRules, RegionsModel> regionsFeature;

template<class T> Ref<T> EntryOrNone(const List<Ref<T>>& list, int32_t index) {
    return index >= 0 && index < list.Count() ? list[index] : nullptr;
}

template<class T> int32_t IndexOfFirstIncomplete(const RegionsRules& regions, const List<Ref<T>>& list) {
    const auto open = std::ranges::find_if(list, [&](Ref<T> entry) { return !regions.IsComplete(entry); });
    return std::min<int32_t>(open - list.begin(), list.Count() - 1);
}

int32_t PowerOf(const RegionRef& region, RegionPowerType type) {
    switch (type) {
    case RegionPowerType::Lock: return region.lockPower;
    case RegionPowerType::Green: return region.greenPower;
    case RegionPowerType::Red: return region.redPower;
    case RegionPowerType::Orange: return region.orangePower;
    }
    throw InvalidDataException("Unknown power type");
}

} // namespace

RegionsRules::RegionsRules(PlayRules& rules)
    : finished(rules.Get<RegionFinishedConditionRules>()), _rules(rules),
      _acts(rules.reference->GetAll<CampaignActRef>().Clone()), _state(rules.state), _regions(rules.state),
      _actStates(rules.state), _claimedBoxes(rules.state) {
    _acts.Sort([](const auto& a, const auto& b) { return a->order < b->order; });
    rules.evaluator.AddParameter("region", [this]() -> Decimal {
        // A new player's regions have no rows before the first session.
        const Ref<RegionRef> region = GetCurrentCampaignRegionRef();
        return RowOf(region).regionRef ? region->orderN : 0;
    });
    rules.inventory.Add<CampaignProgressInventoryRef>(
        [this](const auto& item, int64_t, auto&) { CompleteRegionsUpTo(item.unlockUpToRegionRef); });
    AddConditions();
}

const InventoryItemsPrice& RegionsRules::GetCampaignPrice(Ref<RegionRef>) const {
    return _rules.configRef.gameplayStartPrice;
}

bool RegionsRules::IsHardLockEnabled() const { return !_rules.configRef.regionHardLockKillSwitch; }

void RegionsRules::AddConditions() {
    ConditionRules& conditions = _rules.conditionRules;
    conditions.Add<RegionProgressConditionRef>([this](const auto& condition) {
        return IsUnlocked(condition.regionRef) && GetRoomsProgress(condition.regionRef) >= condition.roomsCleared;
    });
    conditions.Add<RegionIndexConditionRef>(
        [this](const auto&) { return GetCompletedCampaignRegionsCount(); }, &RegionIndexConditionRef::regionIndex);
    conditions.Add<RegionRunCountConditionRef>(
        [this](const auto& condition) { return GetRunCount(condition.regionRef); }, &RegionRunCountConditionRef::count);
    conditions.Add<GameplayRoomsPassedConditionRef>(
        [this](const auto&) { return GetTotalProgress(); }, &GameplayRoomsPassedConditionRef::roomsPassed);
    conditions.Add<RegionPowerDeltaConditionRef>([this](const auto& condition) {
        return int64_t{GetGearScore()} - PowerOf(*condition.regionRef, condition.powerType);
    }, &RegionPowerDeltaConditionRef::delta);
}

int32_t RegionsRules::IndexOfCampaignAct(Ref<CampaignActRef> act) const {
    if (const int32_t index = _acts.IndexOf(act); index >= 0) return index;
    throw InvalidOperationException(
        Format("IndexOfCampaignAct failed: impossible state, failed to find index of actRef '{0}'",
            act ? act->id.id : String("NULL")));
}

Ref<CampaignActRef> RegionsRules::GetCampaignActByIndex(int32_t index) const { return EntryOrNone(_acts, index); }

int32_t RegionsRules::IndexOfCurrentCampaignAct() const { return IndexOfFirstIncomplete(*this, _acts); }

Ref<RegionRef> RegionsRules::GetCampaignRegionByIndexInAct(Ref<CampaignActRef> act, int32_t index) {
    return EntryOrNone(act->regions, index);
}

int32_t RegionsRules::IndexOfCurrentCampaignRegion() const {
    return IndexOfFirstIncomplete(*this, GetCurrentCampaignActRef()->regions);
}

Ref<RegionRef> RegionsRules::GetCurrentCampaignRegionRef() const {
    const Ref<CampaignActRef> act = GetCurrentCampaignActRef();
    return act ? act->regions[IndexOfFirstIncomplete(*this, act->regions)] : nullptr;
}

int32_t RegionsRules::GetCompletedCampaignRegionsCount() const {
    const auto isCompleted = [](const RegionState& row) {
        return row.regionRef->gameplayType == GameplayType::Campaign && row.progress >= row.regionRef->rooms.Count();
    };
    return _regions.Where(isCompleted).Count();
}

int32_t RegionsRules::GetTotalProgress() const {
    int32_t rooms = 0;
    for (const auto& region : _regions.All()) rooms += region->progress;
    return rooms;
}

int32_t RegionsRules::GetProgressionRoomsProgress(Ref<RegionRef> region) const {
    return IsComplete(region) ? GetProgressionRoomsCount(region)
                              : region->rooms[GetRoomsProgress(region)]->progressionIndex;
}

int32_t RegionsRules::GetProgressionRoomsCount(Ref<RegionRef> region) {
    return region->rooms.Last()->progressionIndex + 1;
}

const InventoryRewards& RegionsRules::GetRewards(Ref<RegionRef> region) const {
    return region->runRewards.IsEmpty() ? InventoryRewards::Empty
                                        : ClampedAt(region->runRewards, RowOf(region).rewardsIndex);
}

int32_t RegionsRules::GetGearScore() const { return _rules.Get<EquipmentRules>().GetOutfitSummary().gearScore(); }

RegionRelativeDifficulty RegionsRules::GetRegionRelativeDifficulty(Ref<RegionRef> region) const {
    using enum RegionRelativeDifficulty;
    if (!IsHardLockEnabled()) return Green;
    const int32_t score = GetGearScore();
    if (score <= region->lockPower) return Locked;
    if (score <= region->redPower) return Red;
    if (score <= region->orangePower) return Orange;
    return region->superPower == 0 || score < region->superPower ? Green : Super;
}

List<Ref<BaseScenarioRef>> RegionsRules::GetScenarios(
    Ref<RegionRef> region, int64_t randomSeed, bool canUseScenarioMultipleTimes) const {
    List<Ref<BaseScenarioRef>> scenarios;
    // An event can have a region's rooms without its shields. The lesson on these waits for a region that has some.
    const bool hasLessons = region->gameplayType == GameplayType::Campaign || !region->elementalTags.IsEmpty();
    for (const Ref<RoomRef> room : region->rooms) {
        if (hasLessons && room->tutorialScenario &&
            !_rules.Get<TutorialRules>().IsTutorialScenarioCompleted(room->tutorialScenario)) {
            scenarios.Add(room->tutorialScenario);
            continue;
        }
        List<Ref<BaseScenarioRef>> unused = room->scenarioIds.Clone();
        if (canUseScenarioMultipleTimes) unused.RemoveIf([&](auto scenario) { return scenarios.Contains(scenario); });
        const auto& candidates = unused.IsEmpty() ? room->scenarioIds : unused;
        scenarios.Add(candidates[RandomHelper::Range(0, candidates.Count(), randomSeed)]);
    }
    return scenarios;
}

Ref<ElementalDamageTagRef> RegionsRules::GetRandomElementalTagRef(int64_t seed, Ref<RegionRef> region) {
    List<Ref<ElementalDamageTagRef>> tags;
    for (const auto& [tag, weight] : region->elementalTags) tags.Add(tag);
    tags.Sort([](const auto& a, const auto& b) { return a->id.id < b->id.id; });
    const auto* drawn =
        RandomHelper::RollItem(tags, seed, 100, [&](auto tag) { return region->elementalTags.Get(tag); });
    return drawn ? *drawn : nullptr;
}

bool RegionsRules::IsConditionsEnabled(Ref<CampaignActRef> act) const {
    const int32_t index = IndexOfCampaignAct(act);
    return index == 0 || IsAllConditionsFinished(_acts[index - 1]);
}

bool RegionsRules::IsClaimed(Ref<CampaignActRewardBoxRef> box) const {
    return bool(_claimedBoxes.Find([&](const CampaignActRewardBoxClaimedState& row) {
        return row.actRef == box->actRef && row.index == box->index;
    }));
}

InventoryRewards RegionsRules::GetRewards(Ref<CampaignActRewardBoxRef> box) const {
    return _rules.Get<EvaluableRewardRules>().Evaluate(box->rewards);
}

void RegionsRules::RegisterFanfareShown(Ref<CampaignActRef> act) {
    _actStates.Get(&CampaignActState::actRef, act).Set(&CampaignActState::isFanfareShown, true);
}

void RegionsRules::SelectRegion(Ref<RegionRef> region) {
    if (const auto error = CanSelectRegion(region); error != SelectRegionErrorCode::None)
        throw InvalidOperationException(Format("Cannot select region {0}, reason: {1}", ToText(*region), Any(error)));
    _state.Set(&CampaignsState::selectedRegionRef, region);
}

InventoryGiveReport RegionsRules::Claim(Ref<CampaignActRewardBoxRef> box) {
    if (!CanClaim(box))
        throw InvalidOperationException(
            Format("Claim CampaignActRewardBoxRef {0} failed: isClaimed {1}", box->id, IsClaimed(box)));
    auto row = _claimedBoxes.Add();
    row.Set(&CampaignActRewardBoxClaimedState::actRef, box->actRef);
    row.Set(&CampaignActRewardBoxClaimedState::index, box->index);
    InventoryGiveReport report = _rules.inventory.Give(GetRewards(box));
    _rules.analytics->StartEcoTransaction(EcoSource::Quest_Region_Progress)
        ->LogCampaignActRewardBoxClaimed(report.ToInventoryRewards().AsDictionary(), box);
    return report;
}

void RegionsRules::LogGameRunStart(Ref<RegionRef> region) {
    Increase(_regions.Get(&RegionState::regionRef, region), &RegionState::runCount);
    Increase(_state, &CampaignsState::totalRegionRunCount);
}

void RegionsRules::RecordProgress(Ref<RegionRef> region, int32_t progress, GameResultStatus runStatus) {
    Tracked<RegionState> row = _regions.Get(&RegionState::regionRef, region);
    const int32_t limit = region->rooms.Count(), passed = std::clamp(progress, 0, limit);
    if (row->progress < passed || row->progress > limit) row.Set(&RegionState::progress, passed);
    // A lost run of a completed region counts, too.
    if (IsComplete(region) && row->rewardsIndex < region->runRewards.Count() - 1)
        Increase(row, &RegionState::rewardsIndex);
    _rules.Get<GameplayStatisticsRules>().UpdateGameplayRunStats(region->gameplayType, runStatus);

    const Ref<RegionRef> next = GetNextRegion(region);
    if (!next) return;
    const bool wasUnlocked = IsUnlocked(next);
    UpdateUnlocks();
    const Ref<CampaignFeatureConfigRef> config = _rules.configRef.campaignFeatureConfigRef;
    if (!wasUnlocked && IsUnlocked(next) && config && config->unlockTrackedRegionIndexes.Contains(next->orderN - 1))
        _rules.analytics->LogRegionUnlock(next->orderN - 1);
}

// Returns none after the last region and outside the campaign.
Ref<RegionRef> RegionsRules::GetNextRegion(Ref<RegionRef> region) const {
    if (region->gameplayType != GameplayType::Campaign || !region->actRef) return nullptr;
    const auto& siblings = region->actRef->regions;
    if (const Ref<RegionRef> next = EntryOrNone(siblings, siblings.IndexOf(region) + 1)) return next;
    const Ref<CampaignActRef> nextAct = GetCampaignActByIndex(IndexOfCampaignAct(region->actRef) + 1);
    return nextAct ? nextAct->regions[0] : nullptr;
}

void RegionsRules::TrySelectNextRegion() {
    const Ref<RegionRef> selected = GetSelectedRegionRef();
    if (!selected || !IsComplete(selected)) return;
    if (const Ref<RegionRef> next = GetNextRegion(selected); IsUnlocked(next)) SelectRegion(next);
}

void RegionsRules::CompleteRegionsUpTo(Ref<RegionRef> target) {
    if (IsUnlocked(target)) return;
    for (const Ref<CampaignActRef> act : _acts)
        for (const Ref<RegionRef> region : act->regions) {
            CompleteWithoutFanfare(region);
            if (region == target) return _rules.Get<RegionGameplayStatisticsTrackerRules>().UpdateRegionConditions();
        }
}

void RegionsRules::CompleteWithoutFanfare(Ref<RegionRef> region) {
    RecordProgress(region, region->rooms.Count(), GameResultStatus::Win);
    const Ref<RegionRef> current = GetCurrentCampaignRegionRef();
    if (current == GetSelectedRegionRef()) TrySelectNextRegion();
    if (current == current->actRef->regions[0]) RegisterFanfareShown(current->actRef);
    _rules.Get<RegionFinishedConditionRules>().CompleteConditions(region, GetConditionsCount(region));
}

void RegionsRules::Start() {
    for (const Ref<RegionRef> region : _rules.reference->GetAll<RegionRef>()) {
        Tracked<RegionState> row = _regions.GetOrAdd(&RegionState::regionRef, region);
        // The static data may have given the region more or fewer rooms since.
        if (const int32_t limit = region->rooms.Count(); row->progress > limit || WasWon(*row))
            row.Set(&RegionState::progress, limit);
    }
    for (const Ref<CampaignActRef> act : _rules.reference->GetAll<CampaignActRef>())
        _actStates.GetOrAdd(&CampaignActState::actRef, act);
    UpdateUnlocks();
    // A region that has become too hard gives way to the first that isn't won, but not if that is harder still.
    if (const Ref<RegionRef> selected = _state->selectedRegionRef;
        selected && (!IsUnlocked(selected) || (IsBlocked(selected) && !IsComplete(selected))))
        _state.Set(&CampaignsState::selectedRegionRef, nullptr);
}

bool RegionsRules::WasWon(const RegionState& row) const {
    return row.rewardsIndex > 0 || std::ranges::any_of(row.regionRef->conditions, [this](const auto& condition) {
        return condition.template As<CompleteRegionConditionRef>() && finished.IsFinished(condition);
    });
}

// What was open stays open, also when the static data has put new regions or rooms before it.
void RegionsRules::UpdateUnlocks() {
    for (Tracked<RegionState> row : _regions.All())
        if (const Ref<RegionRef> required = row->regionRef->requiredRef;
            !required || IsComplete(required) || row->progress > 0)
            row.Set(&RegionState::isUnlocked, true);
    const auto isUnlocked = [this](Ref<RegionRef> region) { return IsUnlocked(region); };
    for (int32_t i = 0; i < _acts.Count(); i++)
        if (i == 0 || IsComplete(_acts[i - 1]) || std::ranges::any_of(_acts[i]->regions, isUnlocked))
            _actStates.Get(&CampaignActState::actRef, _acts[i]).Set(&CampaignActState::isUnlocked, true);
}

} // namespace Kvd::Feature::Regions::Rules
