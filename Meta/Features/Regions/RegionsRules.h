#pragma once
#include "Current/Campaign.h"
#include "Records/Campaign.h"
#include "Records/GameFlow.h"
#include "Regions/RegionFinishedConditionRules.h"
#include "Rules/PlayRules.h"

namespace Kvd::Feature::Regions::Rules {

// How hard a region is for the player's gear score.
enum class RegionRelativeDifficulty : int32_t { Super, Green, Orange, Red, Locked };
DESCRIBED(RegionRelativeDifficulty)
enum class SelectRegionErrorCode : int32_t { None, Locked };
DESCRIBED(SelectRegionErrorCode)

// Progress through the campaign's acts and regions, and the acts' reward boxes. Formulas read the number of the current
// region as "region".
class RegionsRules final : public IStartupRules {
public:
    explicit RegionsRules(PlayRules& rules);

    // Acts.
    const List<Ref<CampaignActRef>>& GetOrderedCampaignActs() const { return _acts; }
    // Throws for an unknown act.
    int32_t IndexOfCampaignAct(Ref<CampaignActRef> act) const;
    // Returns none for an index out of range, as does `GetCampaignRegionByIndexInAct`.
    Ref<CampaignActRef> GetCampaignActByIndex(int32_t index) const;
    // The current act or region is the first that is not complete, or else the last.
    int32_t IndexOfCurrentCampaignAct() const;
    Ref<CampaignActRef> GetCurrentCampaignActRef() const { return GetCampaignActByIndex(IndexOfCurrentCampaignAct()); }
    bool IsUnlocked(Ref<CampaignActRef> act) const { return RowOf(act).isUnlocked; }
    bool IsComplete(Ref<CampaignActRef> act) const { return IsComplete(act->regions.Last()); }
    bool GetIsFanfareShown(Ref<CampaignActRef> act) const { return RowOf(act).isFanfareShown; }

    // Regions.
    static const List<Ref<RegionRef>>& GetOrderedCampaignRegionsInAct(Ref<CampaignActRef> act) { return act->regions; }
    static Ref<RegionRef> GetCampaignRegionByIndexInAct(Ref<CampaignActRef> act, int32_t index);
    int32_t IndexOfCurrentCampaignRegion() const;
    Ref<RegionRef> GetCurrentCampaignRegionRef() const;
    Ref<RegionRef> GetSelectedRegionRef() const {
        return _state->selectedRegionRef ? _state->selectedRegionRef : GetCurrentCampaignRegionRef();
    }
    SelectRegionErrorCode CanSelectRegion(Ref<RegionRef> region) const {
        return IsUnlocked(region) ? SelectRegionErrorCode::None : SelectRegionErrorCode::Locked;
    }
    bool IsUnlocked(Ref<RegionRef> region) const { return RowOf(region).isUnlocked; }
    bool IsComplete(Ref<RegionRef> region) const { return GetRoomsProgress(region) >= region->rooms.Count(); }
    int32_t GetCompletedCampaignRegionsCount() const;
    // Returns the most rooms passed in one run.
    int32_t GetRoomsProgress(Ref<RegionRef> region) const { return RowOf(region).progress; }
    int32_t GetTotalProgress() const;
    // Returns the most rooms passed in one run, of those that count for the visible progress.
    int32_t GetProgressionRoomsProgress(Ref<RegionRef> region) const;
    static int32_t GetProgressionRoomsCount(Ref<RegionRef> region);
    int32_t GetRunCount(Ref<RegionRef> region) const { return RowOf(region).runCount; }
    int32_t GetTotalRunCount() const { return _state->totalRegionRunCount; }
    const InventoryItemsPrice& GetCampaignPrice(Ref<RegionRef>) const;
    // Returns the rewards of the next run.
    const InventoryRewards& GetRewards(Ref<RegionRef> region) const;
    static Ref<EquipmentRarityGroupRef> GetEquipmentRarityGroupRef(Ref<RegionRef> region) {
        return region->equipmentRewardRarityRef;
    }
    bool IsDebugRegionRefIdVisible() const { return _state->isDebugRegionRefIdVisible; }

    // Difficulty.
    bool IsHardLockEnabled() const;
    RegionRelativeDifficulty GetRegionRelativeDifficulty(Ref<RegionRef> region) const;
    bool IsSoftLocked(Ref<RegionRef> region) const {
        return GetRegionRelativeDifficulty(region) >= RegionRelativeDifficulty::Orange;
    }
    bool IsHardLocked(Ref<RegionRef> region) const {
        return GetRegionRelativeDifficulty(region) >= RegionRelativeDifficulty::Red;
    }
    bool IsBlocked(Ref<RegionRef> region) const {
        return GetRegionRelativeDifficulty(region) == RegionRelativeDifficulty::Locked;
    }

    // Returns one scenario per room. Despite its name, `canUseScenarioMultipleTimes` avoids repeats.
    List<Ref<BaseScenarioRef>> GetScenarios(
        Ref<RegionRef> region, int64_t randomSeed, bool canUseScenarioMultipleTimes) const;
    // The tags' weights are percentages; the remainder yields none.
    static Ref<ElementalDamageTagRef> GetRandomElementalTagRef(int64_t seed, Ref<RegionRef> region);

    // Objectives and the boxes that they open.
    static const List<Ref<RegionConditionRef>>& GetConditions(Ref<RegionRef> region) { return region->conditions; }
    static int32_t GetConditionsCount(Ref<RegionRef> region) { return region->conditions.Count(); }
    static int32_t GetConditionsCount(Ref<CampaignActRef> act) { return act->regionConditionsCount; }
    bool IsAllConditionsFinished(Ref<RegionRef> region) const {
        return finished.GetFinishedConditionsCount(region) >= GetConditionsCount(region);
    }
    bool IsAllConditionsFinished(Ref<CampaignActRef> act) const {
        return finished.GetFinishedConditionsCount(act) >= GetConditionsCount(act);
    }
    // Returns whether the objectives of the previous act are finished.
    bool IsConditionsEnabled(Ref<CampaignActRef> act) const;
    static const List<Ref<CampaignActRewardBoxRef>>& GetCampaignActBoxes(Ref<CampaignActRef> act) {
        return act->rewardBoxes;
    }
    bool CanClaim(Ref<CampaignActRewardBoxRef> box) const {
        return !IsClaimed(box) && finished.GetFinishedConditionsCount(box->actRef) >= box->conditionsCount;
    }
    bool IsClaimed(Ref<CampaignActRewardBoxRef> box) const;
    InventoryRewards GetRewards(Ref<CampaignActRewardBoxRef> box) const;

    // The player's power, which regions are compared with.
    int32_t GetGearScore() const;

    // Commands. `SelectRegion` and `Claim` throw when their check refuses.
    void RegisterFanfareShown(Ref<CampaignActRef> act);
    void SelectRegion(Ref<RegionRef> region);
    InventoryGiveReport Claim(Ref<CampaignActRewardBoxRef> box);

    // Start and progress of a run, as the rules that start and finish runs report them.
    void LogGameRunStart(Ref<RegionRef> region);
    void RecordProgress(Ref<RegionRef> region, int32_t progress, GameResultStatus runStatus);
    // Moves the selection on when the selected region is complete and the next one unlocked.
    void TrySelectNextRegion();
    void CompleteRegionsUpTo(Ref<RegionRef> target);

    const RegionFinishedConditionRules& finished;

private:
    void Start() override;

    void AddConditions();
    const RegionState& RowOf(Ref<RegionRef> region) const {
        return _regions.GetOrDefault(&RegionState::regionRef, region);
    }
    const CampaignActState& RowOf(Ref<CampaignActRef> act) const {
        return _actStates.GetOrDefault(&CampaignActState::actRef, act);
    }
    Ref<RegionRef> GetNextRegion(Ref<RegionRef> region) const;
    // Returns whether a run was won, with as many rooms as the region had then.
    bool WasWon(const RegionState& row) const;
    void UpdateUnlocks();
    void CompleteWithoutFanfare(Ref<RegionRef> region);

    PlayRules& _rules;
    List<Ref<CampaignActRef>> _acts; // sorted by their order
    Tracked<CampaignsState> _state;
    TrackedTable<RegionState> _regions;
    TrackedTable<CampaignActState> _actStates;
    TrackedTable<CampaignActRewardBoxClaimedState> _claimedBoxes;
};

} // namespace Kvd::Feature::Regions::Rules

using Kvd::Feature::Regions::Rules::RegionRelativeDifficulty;
using Kvd::Feature::Regions::Rules::RegionsRules;
using Kvd::Feature::Regions::Rules::SelectRegionErrorCode;
