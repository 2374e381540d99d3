#include "Shell/Items/ItemInfoButtonViewModel.h"

#include "Records/Armory.h"
#include "Records/Equipment.h"
#include "Rules/MetaScopeEntry.h"

namespace Kvd::Ibo::UI::Meta {

DESCRIBE(ItemInfoButtonViewModel, PROPERTIES(useStoreDescription, inventoryItem, isTooltipContainerActive,
                                      isShowWindowButtonActive) ACTIONS(ShowInfo))

static const MetaScopeEntry itemInfoButtonRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Share<ItemInfoButtonViewModelFactory>([](Jub::DI::IScope& services) {
        const auto showEquipment = services.TryResolve<ShowEquipmentRefDetails>();
        const auto showWeapon = services.TryResolve<ShowArmoryGroupPreviewScreen>();
        const auto makeItem = services.Resolve<InventoryItemViewModelFactory>();
        return ItemInfoButtonViewModelFactory([=](Ref<EntityRef> item, bool useStoreDescription) {
            return std::make_shared<ItemInfoButtonViewModel>(
                item, useStoreDescription, showEquipment, showWeapon, *makeItem);
        });
    });
});

ItemInfoButtonViewModel::ItemInfoButtonViewModel(Ref<EntityRef> item, bool useStoreDescription,
    std::shared_ptr<ShowEquipmentRefDetails> showEquipment, std::shared_ptr<ShowArmoryGroupPreviewScreen> showWeapon,
    const InventoryItemViewModelFactory& makeItem)
    : useStoreDescription(useStoreDescription),
      inventoryItem(item.As<InventoryRef>() ? makeItem(item.As<InventoryRef>()) : nullptr) {
    const auto show = [&](Ref<WeaponSkinRef> skin, Ref<WeaponRarityRef> rarity) {
        if (showWeapon) _showInfo = [=] { return (*showWeapon)(skin, rarity, Root::DialogsStack::offer, {}); };
    };
    if (const auto skin = item.As<WeaponSkinRef>())
        show(skin, skin->rarityRef);
    else if (const auto reward = item.As<RareWeaponRewardRef>())
        show(reward->weaponSkinRef, reward->rarityRef);
    else if (const auto equipment = item.As<EquipmentInventoryRef>(); equipment && showEquipment)
        _showInfo = [=] { return (*showEquipment)({equipment}, {}); };
}

void ItemInfoButtonViewModel::ShowInfo() const {
    if (_showInfo) _showInfo().Detach();
}

} // namespace Kvd::Ibo::UI::Meta
