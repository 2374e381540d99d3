#include "Screens/Store/StorePageWindows.h"

#include "Inventory/InventoryModel.h"
#include "Rules/Inventory/InventoryUtils.h"

namespace Kvd::Store::View {

DESCRIBE(StorePageWindow, INTERFACES(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(page, subscription) ACTIONS(Close))
DESCRIBE(StoreInsufficientCurrencyWindowViewModel, BASE(StorePageWindow) PROPERTIES(neededItem))
DESCRIBE(EnergyStoreViewModel, BASE(StorePageWindow) PROPERTIES(title, subscriptionButtonEnabled))

StorePageWindow::StorePageWindow(
    const StoreFactory& store, std::shared_ptr<IStorePageViewModel> page, Ref<InventoryRef> item)
    : page(std::move(page)), subscription((*store->scope->Resolve<LandingSubscriptionViewModelFactory>())()),
      barItems((*store->scope->Resolve<Ibo::UI::Root::AdditionalInventoryBarItemsViewModelProvider>())()) {
    barItems->AddWithoutRedirect(item);
}

// A pack that gives the item counts, too.
static ProductFilter Giving(Ref<InventoryRef> item, const StoreFactory& store) {
    return [item, store, inventory = store->scope->Resolve<InventoryModel>()](
               StoreProductId id) { return inventory->CanDropFrom(store->catalog().GetReward(id), item); };
}

StoreInsufficientCurrencyWindowViewModel::StoreInsufficientCurrencyWindowViewModel(
    Ref<InventoryRef> item, int64_t amountNeeded, StoreFactory store, std::shared_ptr<IStoreUIModel> storeUI)
    : StorePageWindow(
          store, store->GetPage(store->catalog().storeSettings()->currencyCategoryRef, Giving(item, store)), item),
      neededItem(store->GetInventoryItemCountPair(item, amountNeeded)),
      _isEnoughCurrency([this] { return neededItem->count() >= 1 && neededItem->canTake(); }, store->meta) {
    storeUI->OnInsufficientCurrencyWindowShown();
}

EnergyStoreViewModel::EnergyStoreViewModel(Ref<InventoryRef> energy, Ref<StoreCategoryRef> category,
    LocalizedStringId title, StoreFactory store, std::shared_ptr<IStoreUIModel> storeUI,
    std::shared_ptr<IClientGameAnalytics> analytics)
    : StorePageWindow(store, store->GetPage(category), energy), title(std::move(title)),
      subscriptionButtonEnabled(subscription->isPurchaseAvailable() && subscription->IsModifyingInventory(energy)) {
    List<Ref<InventoryRef>> currencies;
    for (const auto& product : *page->products) {
        const Ref<PriceBaseRef> price = product->productRef()->price;
        analytics->LogAdOffer(price, storeUI->energyStoreBuyOrigin());
        if (const auto items = price.As<InventoryPriceRef>())
            for (const InventoryItemCountPair& pair : items->inventoryPrice.GetItems())
                if (!currencies.Contains(pair.item)) currencies.Add(pair.item);
    }
    currencies.Sort(
        [](auto a, auto b) { return InventoryUtils::EvaluateRarityStars(a) < InventoryUtils::EvaluateRarityStars(b); });
    for (const Ref<InventoryRef> currency : currencies) barItems->Add(currency);
}

} // namespace Kvd::Store::View
