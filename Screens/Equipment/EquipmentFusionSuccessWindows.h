#pragma once
#include "Screens/Equipment/EquipmentItemViewModel.h"
#include "Shell/Dialogs/DialogViewModels.h"

namespace Kvd::Features::Equipment::Presentation {

// A stat that a fusion changes.
struct EquipmentChangedStat {
    EquipmentStat equipmentStat;
    int32_t prevValue = 0, newValue = 0;

    friend bool operator==(const EquipmentChangedStat&, const EquipmentChangedStat&) = default;
};
DESCRIBED(EquipmentChangedStat)

// Compares the item's stats and its level cap with those `steps` fusion levels away: 1 previews a fusion, -1 looks back
// at one.
List<EquipmentChangedStat> GetChangedStats(const EquipmentModel& equipment, EquipmentId id, int32_t steps);
// Returns the perk that the item gains at this fusion level, or nullptr.
std::shared_ptr<EquipmentPerkViewModel> GetUnlockedPerk(Ref<EquipmentItemRef> item, int32_t fusionLevelIndex);

// The result of a fusion by hand.
struct EquipmentSingleFusionSuccessWindowViewModel final : Ibo::UI::RootDialog<> {
    EquipmentSingleFusionSuccessWindowViewModel(EquipmentId id, std::shared_ptr<EquipmentModel> equipment,
        std::shared_ptr<EquipmentItemViewModelFactory> makeItem)
        : item((*makeItem)(id)), unlockedPerk(GetUnlockedPerk(item->itemRef(), item->fusionLevelIndex())),
          changedStats(GetChangedStats(*equipment, id, -1)) {}

    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::windowsWithTopBar; }

    const std::shared_ptr<EquipmentItemViewModel> item;
    const std::shared_ptr<EquipmentPerkViewModel> unlockedPerk;
    const List<EquipmentChangedStat> changedStats;
};
DESCRIBED(EquipmentSingleFusionSuccessWindowViewModel)

struct ShowSingleFusionSuccessWindow : std::function<Async<>(EquipmentId id, CancellationToken token)> {
    using function::function;
};

// The results of an automatic fusion, the best first. The best one gives the colours.
struct EquipmentMultipleFusionSuccessWindowViewModel final : Ibo::UI::RootDialog<> {
    // Throws without any item.
    EquipmentMultipleFusionSuccessWindowViewModel(const List<EquipmentId>& ids,
        std::shared_ptr<EquipmentItemViewModelFactory> makeItem, std::shared_ptr<MetaModel> meta);

    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogs; }

    List<std::shared_ptr<EquipmentItemViewModel>> items;
    Ref<ColorRef> backgroundColor, titleColor;
};
DESCRIBED(EquipmentMultipleFusionSuccessWindowViewModel)

struct ShowMultipleFusionSuccessWindow : std::function<Async<>(List<EquipmentId> ids, CancellationToken token)> {
    using function::function;
};

} // namespace Kvd::Features::Equipment::Presentation
