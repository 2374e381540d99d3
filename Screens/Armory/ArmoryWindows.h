/*
 * Holds the view models of the armory's windows, which share a base that fixes their dialog stack.
 * Each takes an id, has a factory make the matching view model in the constructor, and keeps that
 * one until the window is gone. Two do more: one sets an origin in the store while it is open, the
 * other asks to be closed according to the state of its perk.
 */
#pragma once
#include "Screens/Armory/WeaponSkinViewModel.h"
#include "Shell/Dialogs/DialogViewModels.h"
#include "Store/StoreUIModel.h"

namespace Kvd::Features::Armory::Presentation {

struct ArmoryWindow : Ibo::UI::RootDialog<> {
    Ibo::UI::DialogsStack dialogsStack() const final { return Ibo::UI::DialogsStack::dialogsWithTopBar; }
};
DESCRIBED(ArmoryWindow)

// The rarities of a skin, with their offers. Purchases for a sidearm are reported as made from the sidearms.
class WeaponSkinRarityUpgradeWindowViewModel final : public ArmoryWindow, public IDisposable {
public:
    WeaponSkinRarityUpgradeWindowViewModel(
        WeaponSkinId id, std::shared_ptr<WeaponSkinViewModelFactory> makeSkin, std::shared_ptr<IStoreUIModel> store)
        : weaponSkin((*makeSkin)(id)), _store(std::move(store)) {
        if (weaponSkin->isSideArm()) _store->OnArmorySidearmsShown();
    }

    // Resets the origin for every skin, also when the constructor reported none, so that later
    // purchases elsewhere do not count as made from the sidearms.
    void Dispose() override { _store->ResetOrigin(); }

    const std::shared_ptr<WeaponSkinViewModel> weaponSkin;

private:
    const std::shared_ptr<IStoreUIModel> _store;
};
DESCRIBED(WeaponSkinRarityUpgradeWindowViewModel)

// The offers of one rarity. It stays open after a purchase.
struct WeaponSkinRarityPurchaseConfirmationWindowViewModel final : ArmoryWindow {
    WeaponSkinRarityPurchaseConfirmationWindowViewModel(
        WeaponSkinRarityRefId id, std::shared_ptr<WeaponSkinRarityViewModelFactory> makeRarity)
        : weaponRarity((*makeRarity)(id)) {}

    const std::shared_ptr<WeaponSkinRarityViewModel> weaponRarity;
};
DESCRIBED(WeaponSkinRarityPurchaseConfirmationWindowViewModel)

struct PerkListWindowViewModel final : ArmoryWindow {
    PerkListWindowViewModel(WeaponSkinId id, std::shared_ptr<WeaponSkinViewModelFactory> makeSkin)
        : weaponSkin((*makeSkin)(id)) {}

    const std::shared_ptr<WeaponSkinViewModel> weaponSkin;
};
DESCRIBED(PerkListWindowViewModel)

// Offers one perk, and closes when the player has it.
struct PerkPurchaseWindowViewModel final : ArmoryWindow {
    PerkPurchaseWindowViewModel(WeaponPerkRefId id, std::shared_ptr<WeaponPerkRefViewModelFactory> makePerk)
        : weaponPerk((*makePerk)(id)) {}

    // Worked out at each call, so no purchase callback is needed. A window opened for a perk that
    // is already unlocked or free asks to be closed at once.
    bool closeRequested() const override { return RootDialog::closeRequested() || weaponPerk->isUnlockedOrFree(); }

    const std::shared_ptr<WeaponPerkRefViewModel> weaponPerk;
};
DESCRIBED(PerkPurchaseWindowViewModel)

} // namespace Kvd::Features::Armory::Presentation
