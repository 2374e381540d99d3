#pragma once
#include "Records/Forward/Combat.h"
#include "Shell/Dialogs/DialogsStack.h"
#include "Shell/Items/InventoryItemViewModels.h"
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"

namespace Kvd::Features::Equipment::Presentation {

// Finishes when the window is closed.
struct ShowEquipmentRefDetails
    : std::function<Async<>(List<Ref<EquipmentInventoryRef>> equipment, CancellationToken token)> {
    using function::function;
};

} // namespace Kvd::Features::Equipment::Presentation

namespace Kvd::Features::Armory::Presentation {

// Shows a weapon among all of its group. Finishes when the screen is closed.
struct ShowArmoryGroupPreviewScreen : std::function<Async<>(Ref<WeaponSkinRef> skin, Ref<WeaponRarityRef> rarity,
                                          Ibo::UI::Root::DialogsStack stack, CancellationToken token)> {
    using function::function;
};

} // namespace Kvd::Features::Armory::Presentation

namespace Kvd::Ibo::UI::Meta {

using Features::Armory::Presentation::ShowArmoryGroupPreviewScreen;
using Features::Equipment::Presentation::ShowEquipmentRefDetails;

// The small button beside an item that tells more of it. Weapons and equipment have a window for that, unless no
// feature offers one; all others have a tooltip.
class ItemInfoButtonViewModel final {
public:
    ItemInfoButtonViewModel(Ref<EntityRef> item, bool useStoreDescription,
        std::shared_ptr<ShowEquipmentRefDetails> showEquipment,
        std::shared_ptr<ShowArmoryGroupPreviewScreen> showWeapon, const InventoryItemViewModelFactory& makeItem);

    bool isTooltipContainerActive() const { return !_showInfo; }
    bool isShowWindowButtonActive() const { return bool(_showInfo); }
    // Opens the window, if there is one.
    void ShowInfo() const;

    // The tooltip says what the store says.
    const bool useStoreDescription;
    const std::shared_ptr<IInventoryItemViewModel> inventoryItem; // none of what can't be owned

private:
    std::function<Async<>()> _showInfo;
};
DESCRIBED(ItemInfoButtonViewModel)

struct ItemInfoButtonViewModelFactory
    : std::function<std::shared_ptr<ItemInfoButtonViewModel>(Ref<EntityRef> item, bool useStoreDescription)> {
    using function::function;
};

} // namespace Kvd::Ibo::UI::Meta
