#pragma once
#include "Equipment/EquipmentModel.h"
#include "Shell/Common/ViewModelFactory.h"
#include "Shell/Tooltips/ModifiersDescriptionData.h"

namespace Kvd::Features::Equipment::Rules {
DESCRIBED(EquipmentStat)
DESCRIBED(EquipmentPerk)
} // namespace Kvd::Features::Equipment::Rules

namespace Kvd::Features::Equipment::Presentation {

// One stat of an item at fixed levels.
struct EquipmentStatViewModel final {
    EquipmentStatViewModel(const EquipmentStat& stat, std::shared_ptr<EquipmentModel> equipment)
        : equipmentStat(stat), statValue(equipment->rules.GetStatValue(stat)) {}

    const EquipmentStat equipmentStat;
    const int32_t statValue;
};
DESCRIBED(EquipmentStatViewModel)
using EquipmentStatViewModelFactory = ViewModelFactory<EquipmentStatViewModel, EquipmentStat>;

// A perk of an item, which is active from a certain fusion level on.
struct EquipmentPerkViewModel final {
    explicit EquipmentPerkViewModel(const EquipmentPerk& perk)
        : equipmentPerk(perk), modifiersDescription{perk.perkRef->descriptionLid, &perk.perkRef->modifiers} {}

    const EquipmentPerk equipmentPerk;
    const ModifiersDescriptionData modifiersDescription;
};
DESCRIBED(EquipmentPerkViewModel)
using EquipmentPerkViewModelFactory = ViewModelFactory<EquipmentPerkViewModel, EquipmentPerk>;

// A rarity of equipment, with the text of its tooltip.
struct EquipmentRarityGroupRefViewModel final {
    explicit EquipmentRarityGroupRefViewModel(Ref<EquipmentRarityGroupRef> rarity) : equipmentRarityGroupRef(rarity) {}

    LocalizedStringId description() const { return equipmentRarityGroupRef->lidRarityLevelDescription; }

    const Ref<EquipmentRarityGroupRef> equipmentRarityGroupRef;
};
DESCRIBED(EquipmentRarityGroupRefViewModel)
using EquipmentRarityGroupRefViewModelFactory =
    ViewModelFactory<EquipmentRarityGroupRefViewModel, Ref<EquipmentRarityGroupRef>>;

} // namespace Kvd::Features::Equipment::Presentation

using Kvd::Features::Equipment::Presentation::EquipmentRarityGroupRefViewModel;
using Kvd::Features::Equipment::Presentation::EquipmentRarityGroupRefViewModelFactory;
