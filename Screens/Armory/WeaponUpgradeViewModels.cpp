#include "Screens/Armory/WeaponUpgradeViewModels.h"

#include "Records/Currencies.h"
#include "Records/Prices.h"
#include "Screens/Armory/WeaponSkinViewModel.h"

namespace Kvd::Features::Armory::Rules {
DESCRIBE(WeaponSkinRarityRefId, FIELDS(skinId, rarityRef))
}

namespace Kvd::Features::Armory::Presentation {

DESCRIBE(WeaponPerkRefViewModel,
    BASE(Mvvm::IVersioned)
        PROPERTIES(weaponPerkRef, name, description, modifiersDescription, isPerkUnlocked, isPerkFree, isUnlockedOrFree,
            disabled, storeProducts, hasStoreProduct, purchasableWithFunds, showPurchaseWindow, showLockedHint))
DESCRIBE(WeaponSkinRarityViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(weaponSkinRarityRefId, weapon, isDefault, isRarityPurchased, isRarityCurrent,
        isRarityLocked, isHighlighted, storeProducts, firstProduct, onlyOneProduct, hasSeveralProducts,
        awaitsPreviousRarity, CanUpgradeWithTokens, powerStat, showConfirmation) VOLATILE(isHighlighted))

static ViewModels<StoreBuyButtonViewModel> ListBuyButtons(
    std::function<List<Ref<StoreProductRef>>()> getProducts, const std::shared_ptr<IStoreViewModelsFactory>& store) {
    const auto getIds = [getProducts = std::move(getProducts), store] {
        List<StoreProductId> ids;
        for (const Ref<StoreProductRef> product : getProducts())
            if (const std::optional<StoreProductId> id = store->catalog().GetStoreProductIdByRef(product)) ids.Add(*id);
        return ids;
    };
    return MakeViewModels<StoreBuyButtonViewModel>(
        getIds, [store](StoreProductId id) { return store->GetBuyButton(id); }, store->meta);
}

WeaponPerkRefViewModel::WeaponPerkRefViewModel(WeaponPerkRefId id, std::shared_ptr<ArmoryModel> armory,
    std::shared_ptr<IStoreViewModelsFactory> store, std::shared_ptr<ShowPerkPurchaseWindow> showPurchase,
    std::shared_ptr<ShowLocalizedTextHint> showHint)
    : weaponPerkRefId(id), storeProducts(ListBuyButtons([this] { return storeProductRefsForPerk(); }, store)),
      showPurchaseWindow(std::make_shared<Mvvm::Command>(
          [id, show = std::move(showPurchase)] { (*show)(id, {}).Detach(); }, [this] { return hasStoreProduct(); })),
      showLockedHint(std::make_shared<Mvvm::Command>([this, show = std::move(showHint)] { (*show)(GetLockedHint()); })),
      _armory(std::move(armory)) {}

LocalizedStringId WeaponPerkRefViewModel::GetLockedHint() const {
    const WeaponsConfigRef& config = *_armory->rules.weaponsConfigRef();
    return _armory->rules.IsUnlocked(weaponPerkRefId.skinId) ? config.unlockPreviousPerkHintLid
                                                             : config.weaponLockedPerkHintLid;
}

WeaponSkinRarityViewModel::WeaponSkinRarityViewModel(WeaponSkinRarityRefId id, std::shared_ptr<ArmoryModel> armory,
    std::shared_ptr<IStoreViewModelsFactory> store, std::shared_ptr<WeaponSkinViewModelFactory> makeSkin,
    std::shared_ptr<ShowWeaponSkinRarityPurchaseConfirmation> showConfirmationWindow,
    std::shared_ptr<MetaNavigator> uiModel)
    : weaponSkinRarityRefId(id), storeProducts(ListBuyButtons([this] { return rarityStoreProducts(); }, store)),
      showConfirmation(
          std::make_shared<Mvvm::Command>([id, show = std::move(showConfirmationWindow)] { (*show)(id, {}).Detach(); },
              [this] { return rarityStoreProducts().Count() > 1; }, armory)),
      _armory(std::move(armory)), _uiModel(std::move(uiModel)),
      _weapon([id] { return id.skinId; }, *makeSkin, _armory) {}

std::shared_ptr<WeaponStatViewModel> WeaponSkinRarityViewModel::powerStat() const {
    return weapon()->PowerStatAt(weaponSkinRarityRefId.rarityRef);
}

bool WeaponSkinRarityViewModel::isHighlighted() const {
    return _uiModel->IsElementHighlighted(
        UIElementIdFactory::WeaponSkinRarity(weaponSkinRarityRefId.skinId, weaponSkinRarityRefId.rarityRef));
}

std::shared_ptr<StoreBuyButtonViewModel> WeaponSkinRarityViewModel::firstProduct() const {
    return storeProducts->Count() > 0 ? (*storeProducts)[0] : nullptr;
}

bool WeaponSkinRarityViewModel::CanUpgradeWithTokens() const {
    const Ref<InventoryRef> token = _armory->rules.weaponsConfigRef()->upgradeTokenRef;
    return std::ranges::any_of(*storeProducts, [&](const std::shared_ptr<StoreBuyButtonViewModel>& offer) {
        const auto price = offer->price->priceBaseRef.As<InventoryPriceRef>();
        return price && price->inventoryPrice.Count() > 0 && price->inventoryPrice.GetItems()[0].item == token &&
               offer->canBuy();
    });
}

} // namespace Kvd::Features::Armory::Presentation
