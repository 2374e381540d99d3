#include "Screens/Equipment/EquipmentRefViewModel.h"

namespace Kvd::Features::Equipment::Presentation {

DESCRIBE(EquipmentRefViewModel, INTERFACES(IInventoryItemViewModel, IEquipmentItemViewModel) PROPERTIES(
                                    equipmentInventoryRef, initialFusionLevelIndex) IMMUTABLE(equipmentInventoryRef))

static const Inventory::Presentation::ShowsItems<EquipmentInventoryRef, EquipmentRefViewModel> equipmentRefItems;

EquipmentRefViewModel::EquipmentRefViewModel(Ref<EquipmentInventoryRef> reward,
    std::shared_ptr<EquipmentModel> equipment, std::shared_ptr<EquipmentStatViewModelFactory> makeStat,
    std::shared_ptr<EquipmentPerkViewModelFactory> makePerk, std::shared_ptr<EquipmentSetViewModelFactory> makeSet,
    std::shared_ptr<ShowEquipmentRefDetails> showDetails)
    : equipmentInventoryRef(reward), _equipment(std::move(equipment)), _showDetails(std::move(showDetails)),
      _equipmentSet(reward->itemRef->equipmentSetRef ? (*makeSet)(reward->itemRef->equipmentSetRef) : nullptr),
      _visibleStats(MakeViewModels<EquipmentStatViewModel>(
          [reward] { return EquipmentRules::GetVisibleStats(reward); }, *makeStat, _equipment)),
      _perks(MakeViewModels<EquipmentPerkViewModel>(
          [reward] { return EquipmentRules::GetPerks(reward); }, *makePerk, _equipment)) {}

} // namespace Kvd::Features::Equipment::Presentation
