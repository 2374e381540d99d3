#pragma once
#include "Screens/Equipment/EquipmentSetViewModel.h"

namespace Kvd::Features::Equipment::Presentation {

// What views show of any piece of equipment: an owned one, a reward, or one in another player's profile.
struct IEquipmentItemViewModel {
    virtual ~IEquipmentItemViewModel() = default;

    virtual Ref<EquipmentItemRef> itemRef() const = 0;
    virtual int32_t fusionLevelIndex() const = 0;
    virtual int32_t upgradeLevelIndex() const = 0;
    virtual OutfitSummary outfitSummary() const = 0;
    // Returns nullptr for an item that belongs to no set.
    virtual std::shared_ptr<IEquipmentSetViewModel> equipmentSet() const = 0;
    virtual ViewModels<EquipmentStatViewModel> visibleStats() const = 0;
    virtual ViewModels<EquipmentPerkViewModel> perks() const = 0;
    virtual void ShowItemDetails() const = 0;

    Ref<EquipmentFusionStepRef> fusionStepRef() const { return ClampedAt(itemRef()->fusionSteps, fusionLevelIndex()); }
    Ref<EquipmentRarityGroupRef> rarityRef() const { return fusionStepRef()->rarity; }
    int32_t maxUpgradeLevelIndex() const {
        return EquipmentRules::GetMaxUpgradeLevelIndex(itemRef(), fusionLevelIndex());
    }
    // Levels are shown from 1 on.
    int32_t upgradeLevel() const { return upgradeLevelIndex() + 1; }
    int32_t maxUpgradeLevel() const { return maxUpgradeLevelIndex() + 1; }
};
DESCRIBED(IEquipmentItemViewModel)

} // namespace Kvd::Features::Equipment::Presentation
