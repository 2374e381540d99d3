#pragma once
#include "Screens/Store/StoreViewModelsFactory.h"
#include "Shell/Dialogs/DialogViewModels.h"
#include "Shell/Items/DropViewModels.h"

// The dialogs that list what a box can give. Their chances are those of the static data, without pity counters.
namespace Kvd::Store::View {

// A line for an item, or for all equipment of one rarity and grade.
struct RandomDropInfoItemViewModel final {
    RandomDropInfoItemViewModel(
        Ref<EntityRef> item, Ref<EquipmentItemGradeRef> grade, float chance, bool isChanceIncreased);

    String chancePercentString() const;
    bool hasRarity() const { return !rarityColor.IsNullOrEmpty(); }

    LocalizedStringId itemName, gradeName;
    String icon, rarityColor = "", rarityTextColor = "";
    float chance; // from 0 to 1
    bool isSuperiorGrade, increasedGradeChance;
    // Leads to the equipment that the box advertises; none but for a superior grade.
    std::shared_ptr<RandomDropViewModel> box;
};
DESCRIBED(RandomDropInfoItemViewModel)

class RandomDropInfoDialogViewModel final : public Ibo::UI::RootDialog<> {
public:
    RandomDropInfoDialogViewModel(Ref<RandomDropCollectionRef> box, OwnScope scope);

    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogs; }

    const LocalizedStringId name;
    const bool increasedGradeChance;
    List<std::shared_ptr<RandomDropInfoItemViewModel>> items;
};
DESCRIBED(RandomDropInfoDialogViewModel)

struct RandomDropQueueInfoItemViewModel final {
    const std::shared_ptr<InventoryItemCountPairViewModel> item;
    const std::shared_ptr<ItemInfoButtonViewModel> itemInfoButton;
    const String chancePercentString;
};
DESCRIBED(RandomDropQueueInfoItemViewModel)

class RandomDropQueueInfoDialogViewModel final : public Ibo::UI::RootDialog<> {
public:
    RandomDropQueueInfoDialogViewModel(Ref<RandomDropQueueRef> box, StoreFactory store);

    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogs; }

    const Ref<RandomDropQueueRef> randomDropQueueRef;
    List<std::shared_ptr<RandomDropQueueInfoItemViewModel>> items;
};
DESCRIBED(RandomDropQueueInfoDialogViewModel)

} // namespace Kvd::Store::View
