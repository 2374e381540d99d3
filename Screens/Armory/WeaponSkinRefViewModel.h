#pragma once
#include "Armory/ArmoryModel.h"
#include "Shell/Common/ViewModelFactory.h"
#include "Shell/DamageTags/VisualDamageTagRefViewModel.h"
#include "Shell/Dialogs/IRootViewModel.h"
#include "Shell/Items/InventoryItemViewModels.h"
#include "Shell/Items/ItemInfoButtonViewModel.h"

namespace Kvd::Features::Armory::Presentation {

class WeaponSkinViewModel;
using WeaponSkinViewModelFactory = ViewModelFactory<WeaponSkinViewModel, WeaponSkinId>;

// The record of a weapon skin, also as an item of a reward.
class WeaponSkinRefViewModel final : public IInventoryItemViewModel {
public:
    WeaponSkinRefViewModel(Ref<WeaponSkinRef> skin, std::shared_ptr<ArmoryModel> armory,
        std::shared_ptr<WeaponSkinViewModelFactory> makeSkin,
        std::shared_ptr<VisualDamageTagRefViewModelFactory> makeTag,
        std::shared_ptr<ShowArmoryGroupPreviewScreen> showInfo, std::shared_ptr<Ibo::UI::Root::IRootViewModel> root);

    int32_t version() const override { return _armory->version(); }
    Ref<InventoryRef> inventoryRef() const override { return weaponSkinRef; }

    const Ref<WeaponSkinRef> weaponSkinRef;
    std::shared_ptr<WeaponSkinViewModel> skinByRef() const { return _skinByRef.value(); }
    // Returns whether its group has another skin as the first.
    bool isAltSkin() const { return weaponSkinRef->groupRef->skins.IndexOf(weaponSkinRef) > 0; }

    bool isElemental() const { return ArmoryRules::IsElemental(weaponSkinRef); }
    const List<Ref<ElementalDamageTagRef>>& elementalDamageTags() const {
        return ArmoryRules::GetElementalDamageTags(weaponSkinRef);
    }
    const ViewModels<VisualDamageTagRefViewModel> elementalDamageTagsVisual;
    // Returns nullptr for a skin without an element.
    std::shared_ptr<VisualDamageTagRefViewModel> firstVisualElementalDamageTag() const;

    // Is the weapon's model shown? Not while the preview screen shows one.
    bool asset3dVisible() const;
    void ShowInfo() const { ShowInfoAt(weaponSkinRef->rarityRef); }
    // Opens the preview screen with the skin at this rarity.
    void ShowInfoAt(Ref<WeaponRarityRef> rarity) const;

private:
    const std::shared_ptr<ArmoryModel> _armory;
    const std::shared_ptr<ShowArmoryGroupPreviewScreen> _showInfo;
    const std::shared_ptr<Ibo::UI::Root::IRootViewModel> _root;
    const CachedChild<WeaponSkinViewModel> _skinByRef;
};
DESCRIBED(WeaponSkinRefViewModel)
using WeaponSkinRefViewModelFactory = ViewModelFactory<WeaponSkinRefViewModel, Ref<WeaponSkinRef>>;

// A weapon skin at a certain rarity, as an item of a reward.
struct RareWeaponRewardRefViewModel final : IInventoryItemViewModel {
    RareWeaponRewardRefViewModel(
        Ref<RareWeaponRewardRef> reward, std::shared_ptr<WeaponSkinRefViewModelFactory> makeSkin)
        : rareWeaponRewardRef(reward), skinRefViewModel((*makeSkin)(reward->weaponSkinRef)) {}

    int32_t version() const override { return skinRefViewModel->version(); }
    Ref<InventoryRef> inventoryRef() const override { return rareWeaponRewardRef; }
    bool asset3dVisible() const { return skinRefViewModel->asset3dVisible(); }
    void ShowInfo() const { skinRefViewModel->ShowInfoAt(rareWeaponRewardRef->rarityRef); }

    const Ref<RareWeaponRewardRef> rareWeaponRewardRef;
    const std::shared_ptr<WeaponSkinRefViewModel> skinRefViewModel;
};
DESCRIBED(RareWeaponRewardRefViewModel)

} // namespace Kvd::Features::Armory::Presentation

using Kvd::Features::Armory::Presentation::RareWeaponRewardRefViewModel;
using Kvd::Features::Armory::Presentation::WeaponSkinRefViewModel;
