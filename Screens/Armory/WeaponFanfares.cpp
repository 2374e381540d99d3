/*
 * Sets up the fanfares for a new weapon and for a raised rarity. What they present is chosen in
 * the constructors; afterwards only the animation flags of the first one change, through the
 * actions that its view calls.
 */
#include "Screens/Armory/WeaponFanfares.h"

namespace Kvd::Features::Armory::Presentation {

DESCRIBE(NewWeaponFanfareViewModel,
    BASE(Ibo::UI::IRootDialogNoRxViewModel)
        PROPERTIES(weaponSkin, visualDamageTag, backgroundColor, allAnimationsCompleted, skipAnimation, showCloseButton)
            ACTIONS(OnCameraAnimationCompleted, OnWeaponAnimationCompleted, SkipAnimation, Close))
DESCRIBE(WeaponSkinRarityUpgradeFanfareViewModel,
    BASE(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(skinViewModel, rarityRef, stat) ACTIONS(Close)
        IMMUTABLE(skinViewModel, rarityRef, stat))

NewWeaponFanfareViewModel::NewWeaponFanfareViewModel(
    WeaponSkinId id, std::shared_ptr<WeaponSkinViewModelFactory> makeSkin, std::shared_ptr<FeatureToggles> toggles)
    : weaponSkin((*makeSkin)(id)), visualDamageTag(weaponSkin->skinRef()->firstVisualElementalDamageTag()),
      backgroundColor(visualDamageTag ? visualDamageTag->visualDamageTagRef->rewardBackgroundColor
                                      : weaponSkin->skinRarity()->rewardBackgroundColor) {
    // Either reason is enough to have no animations to wait for. With both flags set,
    // showCloseButton() is true from the start; if they stayed false, the button would wait for
    // completion calls or a skip.
    if (!toggles->use3DBackground() || weaponSkin->skinRef()->weaponSkinRef->fanfarePrefabPath.IsNullOrEmpty())
        _isCameraAnimationCompleted = _isWeaponAnimationCompleted = true;
}

// The stat is made once, for the rarity passed in and not for the one that the player's skin has
// at that time.
WeaponSkinRarityUpgradeFanfareViewModel::WeaponSkinRarityUpgradeFanfareViewModel(Ref<WeaponSkinRef> skin,
    Ref<WeaponRarityRef> rarity, std::shared_ptr<ArmoryWeaponStatsFactory> statsFactory,
    std::shared_ptr<WeaponSkinRefViewModelFactory> makeSkin)
    : skinViewModel((*makeSkin)(skin)), rarityRef(rarity), stat(statsFactory->CreatePowerStat(skin, rarity)) {}

} // namespace Kvd::Features::Armory::Presentation
