#pragma once
#include "DI/OwnScope.h"
#include "Screens/Campaign/RegionConditionViewModels.h"
#include "Screens/Dlc/DlcGateViewModel.h"
#include "Screens/Equipment/EquipmentStatViewModel.h"
#include "Shell/DamageTags/VisualDamageTagRefViewModel.h"
#include "Shell/Items/InventoryPriceViewModel.h"

namespace Kvd::Feature::Regions::Presentation {

// A region with the player's progress in it. Its child view models stay the same objects while their values do.
class RegionViewModel final : public Mvvm::IVersioned {
public:
    RegionViewModel(Ref<RegionRef> region, std::shared_ptr<RegionsModel> regions, OwnScope scope);

    int32_t version() const override { return _regions->version(); }

    const Ref<RegionRef> regionRef;
    const std::shared_ptr<IDlcGateViewModel> gate;
    int32_t serialNumberInAct() const { return regionRef->indexInAct + 1; }
    bool hasBossImage() const { return !regionRef->bossImage.IsNullOrEmpty(); }
    bool isDebugRegionRefIdVisible() const { return Rules().IsDebugRegionRefIdVisible(); }
    bool isCurrentRegionHighlighted() const;
    // Returns nullptr for a region without an element.
    std::shared_ptr<VisualDamageTagRefViewModel> visualDamageTagRef() const { return _visualDamageTag; }

    // Progress.
    bool isUnlocked() const { return Rules().IsUnlocked(regionRef); }
    bool isComplete() const { return Rules().IsComplete(regionRef); }
    SelectRegionErrorCode canSelectRegion() const { return Rules().CanSelectRegion(regionRef); }
    int32_t runCount() const { return Rules().GetRunCount(regionRef); }
    int32_t roomsProgress() const { return Rules().GetRoomsProgress(regionRef); }
    int32_t progressionRoomsProgress() const { return Rules().GetProgressionRoomsProgress(regionRef); }
    int32_t progressionRoomsCount() const { return RegionsRules::GetProgressionRoomsCount(regionRef); }
    float progressFraction() const {
        return float(progressionRoomsProgress()) / float(std::max(progressionRoomsCount(), 1));
    }

    // Difficulty.
    int32_t gearScore() const { return Rules().GetGearScore(); }
    RegionRelativeDifficulty regionRelativeDifficulty() const { return Rules().GetRegionRelativeDifficulty(regionRef); }
    bool isHardLockEnabled() const { return Rules().IsHardLockEnabled(); }
    bool isSoftLocked() const { return Rules().IsSoftLocked(regionRef); }
    bool isHardLocked() const { return Rules().IsHardLocked(regionRef); }
    bool isBlocked() const { return Rules().IsBlocked(regionRef); }
    bool isSoftLockedOnly() const { return isSoftLocked() && !isHardLocked(); }
    bool isHardLockedOnly() const { return isHardLocked() && !isBlocked(); }
    bool isHardLockEnabledAndNotSoftLocked() const { return isHardLockEnabled() && !isSoftLocked(); }
    // Warns of a region that is too hard. Returns whether the run must not start.
    Async<bool> CheckHardLocked() const;

    // Price and rewards.
    std::shared_ptr<InventoryPriceViewModel> campaignPrice() const { return _campaignPrice; }
    std::shared_ptr<InventoryRewardsViewModel> rewards() const;
    // Returns nullptr for a region that gives no equipment.
    std::shared_ptr<EquipmentRarityGroupRefViewModel> equipmentRarityGroupRef() const { return _equipmentRarity; }
    // Returns the product that completes the region, if it can be bought now.
    std::optional<StoreProductId> GetSkipCampaignGameplayProductId() const;
    bool canForceSkip() const { return GetSkipCampaignGameplayProductId().has_value(); }

    // Goals.
    const List<std::shared_ptr<IRegionConditionViewModel>> conditions;
    int32_t conditionsCount() const { return RegionsRules::GetConditionsCount(regionRef); }
    int32_t finishedConditionsCount() const { return Rules().finished.GetFinishedConditionsCount(regionRef); }
    bool isAllConditionsFinished() const { return Rules().IsAllConditionsFinished(regionRef); }
    bool statisticsExists() const { return _regions->statistics.StatisticsExists(regionRef); }
    bool isConditionsLocked() const { return !isAllConditionsFinished() && !statisticsExists(); }
    void ShowRegionConditionsScreen() const;

private:
    const RegionsRules& Rules() const { return _regions->rules; }

    const std::shared_ptr<RegionsModel> _regions;
    const OwnScope _scope;
    const std::shared_ptr<InventoryPriceViewModel> _campaignPrice;
    std::shared_ptr<VisualDamageTagRefViewModel> _visualDamageTag;
    std::shared_ptr<EquipmentRarityGroupRefViewModel> _equipmentRarity;
    mutable std::shared_ptr<InventoryRewardsViewModel> _rewards;
};
DESCRIBED(RegionViewModel)
using IRegionViewModel = RegionViewModel;

struct RegionViewModelFactory : std::function<std::shared_ptr<RegionViewModel>(Ref<RegionRef> region)> {
    using function::function;
};

} // namespace Kvd::Feature::Regions::Presentation

using Kvd::Feature::Regions::Presentation::RegionViewModel;
using Kvd::Feature::Regions::Presentation::RegionViewModelFactory;
