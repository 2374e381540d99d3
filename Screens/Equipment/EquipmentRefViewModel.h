#pragma once
#include "Screens/Equipment/IEquipmentItemViewModel.h"
#include "Shell/Items/InventoryItemViewModels.h"
#include "Shell/Items/ItemInfoButtonViewModel.h"

namespace Kvd::Features::Equipment::Presentation {

// A piece of equipment as a reward or an offer presents it, before the player owns it.
class EquipmentRefViewModel final : public IInventoryItemViewModel, public IEquipmentItemViewModel {
public:
    EquipmentRefViewModel(Ref<EquipmentInventoryRef> reward, std::shared_ptr<EquipmentModel> equipment,
        std::shared_ptr<EquipmentStatViewModelFactory> makeStat,
        std::shared_ptr<EquipmentPerkViewModelFactory> makePerk, std::shared_ptr<EquipmentSetViewModelFactory> makeSet,
        std::shared_ptr<ShowEquipmentRefDetails> showDetails);

    int32_t version() const override { return _equipment->version(); }
    Ref<InventoryRef> inventoryRef() const override { return equipmentInventoryRef; }

    const Ref<EquipmentInventoryRef> equipmentInventoryRef;
    int32_t initialFusionLevelIndex() const {
        return EquipmentRules::GetInitialFusionLevelIndex(equipmentInventoryRef);
    }
    Ref<EquipmentItemRef> itemRef() const override { return equipmentInventoryRef->itemRef; }
    int32_t fusionLevelIndex() const override { return initialFusionLevelIndex(); }
    int32_t upgradeLevelIndex() const override { return 0; }
    OutfitSummary outfitSummary() const override { return _equipment->rules.GetOutfitSummary(equipmentInventoryRef); }
    std::shared_ptr<IEquipmentSetViewModel> equipmentSet() const override { return _equipmentSet; }
    ViewModels<EquipmentStatViewModel> visibleStats() const override { return _visibleStats; }
    ViewModels<EquipmentPerkViewModel> perks() const override { return _perks; }
    void ShowItemDetails() const override { (*_showDetails)({equipmentInventoryRef}, {}).Detach(); }

private:
    const std::shared_ptr<EquipmentModel> _equipment;
    const std::shared_ptr<ShowEquipmentRefDetails> _showDetails;
    const std::shared_ptr<IEquipmentSetViewModel> _equipmentSet;
    const ViewModels<EquipmentStatViewModel> _visibleStats;
    const ViewModels<EquipmentPerkViewModel> _perks;
};
DESCRIBED(EquipmentRefViewModel)
using EquipmentRefViewModelFactory = ViewModelFactory<EquipmentRefViewModel, Ref<EquipmentInventoryRef>>;

} // namespace Kvd::Features::Equipment::Presentation

using Kvd::Features::Equipment::Presentation::EquipmentRefViewModel;
