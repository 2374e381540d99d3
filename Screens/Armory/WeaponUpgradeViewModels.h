#pragma once
#include "Mvvm/Command.h"
#include "Records/Weapons.h"
#include "Screens/Armory/WeaponSkinRefViewModel.h"
#include "Screens/Store/StoreViewModelsFactory.h"
#include "Shell/Common/Hints.h"
#include "Shell/Tooltips/ModifiersDescriptionData.h"
#include "Shell/WeaponStats/WeaponStatViewModel.h"

namespace Kvd::Features::Armory::Rules {
DESCRIBED(WeaponSkinRarityRefId)
}

namespace Kvd::Features::Armory::Presentation {

// Each opens a window, and completes when that window is closed.
struct ShowPerkPurchaseWindow : std::function<Async<>(WeaponPerkRefId perk, CancellationToken token)> {
    using function::function;
};
struct ShowWeaponSkinRarityPurchaseConfirmation
    : std::function<Async<>(WeaponSkinRarityRefId rarityId, CancellationToken token)> {
    using function::function;
};

// One perk slot of a skin, with the store's offers for it.
class WeaponPerkRefViewModel final : public Mvvm::IVersioned {
public:
    WeaponPerkRefViewModel(WeaponPerkRefId id, std::shared_ptr<ArmoryModel> armory,
        std::shared_ptr<IStoreViewModelsFactory> store, std::shared_ptr<ShowPerkPurchaseWindow> showPurchase,
        std::shared_ptr<ShowLocalizedTextHint> showHint);

    int32_t version() const override { return _armory->version(); }

    const WeaponPerkRefId weaponPerkRefId;
    Ref<WeaponPerkRef> weaponPerkRef() const { return _armory->rules.GetWeaponPerkRef(weaponPerkRefId); }
    LocalizedStringId name() const { return weaponPerkRef()->lidTitle; }
    LocalizedStringId description() const { return weaponPerkRef()->lidDescription; }
    ModifiersDescriptionData modifiersDescription() const { return {description(), &weaponPerkRef()->modifiers}; }

    std::optional<WeaponPerkId> weaponPerkByRefId() const {
        return _armory->rules.GetWeaponPerkByRefId(weaponPerkRefId);
    }
    bool isPerkUnlocked() const { return _armory->rules.isPerkUnlocked(weaponPerkRefId); }
    bool isPerkFree() const { return _armory->rules.IsPerkFree(weaponPerkRefId); }
    bool isUnlockedOrFree() const { return isPerkUnlocked() || isPerkFree(); }
    bool disabled() const { return !isUnlockedOrFree() && !hasStoreProduct(); }

    List<Ref<StoreProductRef>> storeProductRefsForPerk() const {
        return _armory->rules.GetStoreProductRefsForPerk(weaponPerkRefId);
    }
    // Buttons for those products that the catalogue lists now.
    const ViewModels<StoreBuyButtonViewModel> storeProducts;
    bool hasStoreProduct() const { return storeProducts->Count() > 0; }
    bool purchasableWithFunds() const { return std::ranges::any_of(*storeProducts, &StoreBuyButtonViewModel::canBuy); }
    const std::shared_ptr<Mvvm::ICommand> showPurchaseWindow, showLockedHint;

private:
    LocalizedStringId GetLockedHint() const;

    const std::shared_ptr<ArmoryModel> _armory;
};
DESCRIBED(WeaponPerkRefViewModel)
using WeaponPerkRefViewModelFactory = ViewModelFactory<WeaponPerkRefViewModel, WeaponPerkRefId>;

// One rarity of a skin, with the store's offers for it.
class WeaponSkinRarityViewModel final : public Mvvm::IVersioned {
public:
    WeaponSkinRarityViewModel(WeaponSkinRarityRefId id, std::shared_ptr<ArmoryModel> armory,
        std::shared_ptr<IStoreViewModelsFactory> store, std::shared_ptr<WeaponSkinViewModelFactory> makeSkin,
        std::shared_ptr<ShowWeaponSkinRarityPurchaseConfirmation> showConfirmationWindow,
        std::shared_ptr<MetaNavigator> uiModel);

    int32_t version() const override { return _armory->version(); }

    const WeaponSkinRarityRefId weaponSkinRarityRefId;
    std::shared_ptr<WeaponSkinViewModel> weapon() const { return _weapon.value(); }
    bool isDefault() const {
        return weaponSkinRarityRefId.rarityRef == _armory->rules.weaponsConfigRef()->defaultRarity;
    }
    bool isRarityPurchased() const { return _armory->rules.IsRarityPurchased(weaponSkinRarityRefId); }
    bool isRarityCurrent() const { return _armory->rules.IsRarityCurrent(weaponSkinRarityRefId); }
    bool isRarityLocked() const { return _armory->rules.IsRarityLocked(weaponSkinRarityRefId); }
    bool isHighlighted() const;
    // The weapon's power at this rarity.
    std::shared_ptr<WeaponStatViewModel> powerStat() const;

    List<Ref<StoreProductRef>> rarityStoreProducts() const {
        return _armory->rules.GetRarityStoreProducts(weaponSkinRarityRefId);
    }
    // Buttons for those products that the catalogue lists now.
    const ViewModels<StoreBuyButtonViewModel> storeProducts;
    // Returns nullptr without an offer.
    std::shared_ptr<StoreBuyButtonViewModel> firstProduct() const;
    bool onlyOneProduct() const { return storeProducts->Count() == 1; }
    bool hasSeveralProducts() const { return storeProducts->Count() > 1; }
    bool awaitsPreviousRarity() const { return storeProducts->Count() == 0; }
    // Lets the player choose between several offers.
    const std::shared_ptr<Mvvm::ICommand> showConfirmation;
    // Returns whether an offer can be bought whose price begins with upgrade tokens.
    bool CanUpgradeWithTokens() const;

private:
    const std::shared_ptr<ArmoryModel> _armory;
    const std::shared_ptr<MetaNavigator> _uiModel;
    const CachedChild<WeaponSkinViewModel> _weapon;
};
DESCRIBED(WeaponSkinRarityViewModel)
using WeaponSkinRarityViewModelFactory = ViewModelFactory<WeaponSkinRarityViewModel, WeaponSkinRarityRefId>;

} // namespace Kvd::Features::Armory::Presentation
