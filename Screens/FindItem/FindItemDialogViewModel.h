#pragma once
#include "Rules/ClientGameAnalytics.h"
#include "Screens/FindItem/FindItemPlaceViewModel.h"
#include "Screens/Subscriptions/SubscriptionViewModel.h"
#include "Shell/Common/ViewModelFactory.h"
#include "Shell/Dialogs/AdditionalInventoryBarItems.h"
#include "Shell/Dialogs/DialogViewModels.h"
#include "Shell/Items/ItemExtensions.h"

namespace Kvd::FindItem::Presentation {

// Lists wanted items and, for the selected one, the places where it can be obtained. Going to a place closes it.
class FindItemDialogViewModel final : public Ibo::UI::RootDialog<>,
                                      public Ibo::UI::Root::IAdditionalInventoryBarItemsSource,
                                      public Mvvm::IVersioned,
                                      public IInventoryItemCountPairSelectionController,
                                      public IFindItemPlaceEventReceiver {
public:
    using Item = std::shared_ptr<InventoryItemCountPairViewModel>;
    using BarItems = Ibo::UI::Root::IAdditionalInventoryBarItemsViewModel;

    // The first item is selected.
    FindItemDialogViewModel(LocalizedStringId title, const InventoryRewards& wanted, bool hideOutOfStockRetrievePlaces,
        FindItemPlaceViewModelFactory makePlace, const InventoryRewardsViewModelFactory& makeRewards,
        std::shared_ptr<IClientGameAnalytics> analytics, const GetCurrentWindow& getCurrentWindow,
        const LandingSubscriptionViewModelFactory& makeSubscription,
        const Ibo::UI::Root::AdditionalInventoryBarItemsViewModelProvider& makeBarItems);

    // Changes with the selection.
    int32_t version() const override { return _version; }
    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogsWithTopBar; }
    // What the player has of the wanted currencies.
    std::shared_ptr<BarItems> additionalInventoryBarItems() const override { return _barItems; }
    // Closes, and reports to analytics which place the player has chosen, if any.
    void SetClosed() override;

    Item selectedInventoryItemCountViewModel() const override { return _selected; }
    void selectedInventoryItemCountViewModel(Item item) override;
    void HandleGotoPlace(const FindItemPlaceViewModel& place) override;
    bool hasPlaces() const { return !_places.IsEmpty(); }

    const LocalizedStringId title;
    const std::shared_ptr<InventoryRewardsViewModel> items;
    const std::shared_ptr<SubscriptionViewModel> subscription;
    // The available places come first.
    const ViewModels<FindItemPlaceViewModel> placeViewModels;

private:
    const bool _hideOutOfStockRetrievePlaces;
    FindItemPlaceViewModelFactory _makePlace;
    std::shared_ptr<IClientGameAnalytics> _analytics;
    const std::shared_ptr<BarItems> _barItems;
    const String _openedFrom; // the name of the window below
    Item _selected;
    List<std::shared_ptr<FindItemPlaceViewModel>> _places;
    Ref<ItemRetrievePlaceRef> _chosenPlace;
    int32_t _version = 0;
};
DESCRIBED(FindItemDialogViewModel)

struct ShowFindItemsDialog : std::function<Async<>(LocalizedStringId title, InventoryRewards items,
                                 bool hideOutOfStockRetrievePlaces, CancellationToken token)> {
    using function::function;
};

} // namespace Kvd::FindItem::Presentation
