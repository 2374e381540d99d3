#pragma once
#include "Screens/Armory/WeaponSkinViewModel.h"
#include "Settings/FeatureToggles.h"
#include "Shell/Dialogs/DialogViewModels.h"

namespace Kvd::Features::Armory::Presentation {

// Presents a new weapon. The close button appears when both animations are over, or when the player skips them.
class NewWeaponFanfareViewModel final : public Ibo::UI::RootDialog<> {
public:
    NewWeaponFanfareViewModel(
        WeaponSkinId id, std::shared_ptr<WeaponSkinViewModelFactory> makeSkin, std::shared_ptr<FeatureToggles> toggles);

    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::levelUpFanfare; }

    const std::shared_ptr<WeaponSkinViewModel> weaponSkin;
    const std::shared_ptr<VisualDamageTagRefViewModel> visualDamageTag; // nullptr for a skin without an element
    // Colour of the element or, without one, of the rarity.
    const Ref<ColorRef> backgroundColor;

    bool allAnimationsCompleted() const { return _isCameraAnimationCompleted && _isWeaponAnimationCompleted; }
    bool skipAnimation() const { return _isSkipped || allAnimationsCompleted(); }
    bool showCloseButton() const { return skipAnimation(); }
    void OnCameraAnimationCompleted() { _isCameraAnimationCompleted = true; }
    void OnWeaponAnimationCompleted() { _isWeaponAnimationCompleted = true; }
    void SkipAnimation() { _isSkipped = true; }

private:
    bool _isCameraAnimationCompleted = false, _isWeaponAnimationCompleted = false, _isSkipped = false;
};
DESCRIBED(NewWeaponFanfareViewModel)

// Presents a weapon's new rarity, and its power at that rarity.
struct WeaponSkinRarityUpgradeFanfareViewModel final : Ibo::UI::RootDialog<> {
    // Throws for a skin that does not show its power.
    WeaponSkinRarityUpgradeFanfareViewModel(Ref<WeaponSkinRef> skin, Ref<WeaponRarityRef> rarity,
        std::shared_ptr<ArmoryWeaponStatsFactory> statsFactory,
        std::shared_ptr<WeaponSkinRefViewModelFactory> makeSkin);

    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::rewardsFanfare; }

    const std::shared_ptr<WeaponSkinRefViewModel> skinViewModel;
    const Ref<WeaponRarityRef> rarityRef;
    const std::shared_ptr<WeaponStatViewModel> stat;
};
DESCRIBED(WeaponSkinRarityUpgradeFanfareViewModel)

} // namespace Kvd::Features::Armory::Presentation
