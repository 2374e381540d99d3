/*
 * Presents the record of a weapon skin, and lets it and its variant with a fixed rarity appear as
 * inventory items. The player's own state of the skin is reached through a cached child, looked up
 * by the rules. The info action opens the armory's preview screen, and the model stays hidden
 * while that screen exists.
 */
#include "Screens/Armory/WeaponSkinRefViewModel.h"

#include "Screens/Armory/ArmoryScreenViewModel.h"

namespace Kvd::Features::Armory::Presentation {

DESCRIBE(WeaponSkinRefViewModel,
    BASE(IInventoryItemViewModel) PROPERTIES(weaponSkinRef, skinByRef, isAltSkin, isElemental,
        elementalDamageTagsVisual, firstVisualElementalDamageTag, asset3dVisible) ACTIONS(ShowInfo)
        IMMUTABLE(weaponSkinRef, isAltSkin, isElemental) VOLATILE(asset3dVisible))
DESCRIBE(RareWeaponRewardRefViewModel,
    BASE(IInventoryItemViewModel) PROPERTIES(rareWeaponRewardRef, skinRefViewModel, asset3dVisible) ACTIONS(ShowInfo)
        IMMUTABLE(rareWeaponRewardRef, skinRefViewModel) VOLATILE(asset3dVisible))

static const Inventory::Presentation::ShowsItems<WeaponSkinRef, WeaponSkinRefViewModel> weaponSkinItems;
static const Inventory::Presentation::ShowsItems<RareWeaponRewardRef, RareWeaponRewardRefViewModel> rareWeaponItems;

// The order of the members matters: the tags still need armory before it is moved into _armory,
// and _skinByRef reads _armory, so it comes last.
WeaponSkinRefViewModel::WeaponSkinRefViewModel(Ref<WeaponSkinRef> skin, std::shared_ptr<ArmoryModel> armory,
    std::shared_ptr<WeaponSkinViewModelFactory> makeSkin, std::shared_ptr<VisualDamageTagRefViewModelFactory> makeTag,
    std::shared_ptr<ShowArmoryGroupPreviewScreen> showInfo, std::shared_ptr<Ibo::UI::Root::IRootViewModel> root)
    : weaponSkinRef(skin), elementalDamageTagsVisual(MakeViewModels<VisualDamageTagRefViewModel>(
                               [skin] { return ArmoryRules::GetElementalDamageTagsVisual(skin); }, *makeTag, armory)),
      _armory(std::move(armory)), _showInfo(std::move(showInfo)), _root(std::move(root)),
      _skinByRef([this] { return _armory->rules.GetSkinByRef(weaponSkinRef); }, *makeSkin, _armory) {}

std::shared_ptr<VisualDamageTagRefViewModel> WeaponSkinRefViewModel::firstVisualElementalDamageTag() const {
    // An empty list has no index 0. The new weapon fanfare takes nullptr as the sign to use the
    // rarity's colour.
    return elementalDamageTagsVisual->Count() > 0 ? (*elementalDamageTagsVisual)[0] : nullptr;
}

// Unlike the armory page's weaponPreviewIsActive(), this does not look for the battle pass window.
bool WeaponSkinRefViewModel::asset3dVisible() const {
    return !Ibo::UI::Root::RootViewModelExtensions::IsAnyDialogExists(
        *_root, {&TypeOf<UI::ArmoryGroupPreviewScreenViewModel>()});
}

// The caller chooses the rarity: ShowInfo() passes the record's own, a rare reward passes the
// reward's.
void WeaponSkinRefViewModel::ShowInfoAt(Ref<WeaponRarityRef> rarity) const {
    (*_showInfo)(weaponSkinRef, rarity, Ibo::UI::DialogsStack::offer, {}).Detach();
}

} // namespace Kvd::Features::Armory::Presentation
