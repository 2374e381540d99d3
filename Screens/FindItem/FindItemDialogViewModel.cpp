#include "Screens/FindItem/FindItemDialogViewModel.h"

#include "Records/Currencies.h"

namespace Kvd::FindItem::Presentation {

DESCRIBE(FindItemDialogViewModel,
    INTERFACES(Ibo::UI::IRootDialogNoRxViewModel, Mvvm::IVersioned, IInventoryItemCountPairSelectionController,
        IFindItemPlaceEventReceiver)
        PROPERTIES(title, items, subscription, placeViewModels, hasPlaces, selectedInventoryItemCountViewModel))

FindItemDialogViewModel::FindItemDialogViewModel(LocalizedStringId title, const InventoryRewards& wanted,
    bool hideOutOfStockRetrievePlaces, FindItemPlaceViewModelFactory makePlace,
    const InventoryRewardsViewModelFactory& makeRewards, std::shared_ptr<IClientGameAnalytics> analytics,
    const GetCurrentWindow& getCurrentWindow, const LandingSubscriptionViewModelFactory& makeSubscription,
    const Ibo::UI::Root::AdditionalInventoryBarItemsViewModelProvider& makeBarItems)
    : title(std::move(title)), items(makeRewards(wanted)), subscription(makeSubscription()),
      placeViewModels(Mvvm::ViewModelCollection<std::shared_ptr<FindItemPlaceViewModel>>::Create(
          [this] { return _places.Clone(); }, Mvvm::Versioned::By(*this))),
      _hideOutOfStockRetrievePlaces(hideOutOfStockRetrievePlaces), _makePlace(std::move(makePlace)),
      _analytics(std::move(analytics)), _barItems(makeBarItems()), _openedFrom(getCurrentWindow()) {
    for (const auto& [item, count] : wanted.GetItems())
        if (item.As<CurrencyRef>()) _barItems->AddWithoutRedirect(item);
    if (!items->items.IsEmpty()) selectedInventoryItemCountViewModel(items->items[0]);
}

void FindItemDialogViewModel::selectedInventoryItemCountViewModel(Item item) {
    _selected = std::move(item);
    _version++;
    _places.Clear();
    const auto [wanted, count] = _selected->inventoryItemCountPair;
    for (const Ref<ItemRetrievePlaceRef> record : wanted->retrievePlaces) {
        auto place = _makePlace(record, wanted, count);
        if (place && !(_hideOutOfStockRetrievePlaces && place->isOutOfStock())) _places.Add(std::move(place));
    }
    std::ranges::stable_partition(_places, &FindItemPlaceViewModel::isAvailable);
}

void FindItemDialogViewModel::HandleGotoPlace(const FindItemPlaceViewModel& place) {
    _chosenPlace = place.itemRetrievePlaceRef;
    Close();
}

void FindItemDialogViewModel::SetClosed() {
    const bool wasClosed = closed();
    RootDialog::SetClosed();
    if (wasClosed || !_selected) return;
    List<Ref<InventoryRef>> wanted;
    for (const Item& item : items->items) wanted.Add(item->inventoryItemCountPair.item);
    _analytics->LogFindinPopup(
        _openedFrom, wanted, _chosenPlace, _selected->inventoryItemCountPair.item->retrievePlaces);
}

} // namespace Kvd::FindItem::Presentation
