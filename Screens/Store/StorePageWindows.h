#pragma once
#include "Screens/Store/StoreViewModelsFactory.h"
#include "Screens/Subscriptions/SubscriptionViewModel.h"
#include "Shell/Dialogs/IRootViewModel.h"
#include "Store/StoreUIModel.h"

// The windows that show one page of the store, for what the player lacks.
namespace Kvd::Store::View {

class StorePageWindow : public Ibo::UI::RootDialog<>, public Ibo::UI::Root::IAdditionalInventoryBarItemsSource {
public:
    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogsWithTopBar; }
    std::shared_ptr<Ibo::UI::Root::IAdditionalInventoryBarItemsViewModel> additionalInventoryBarItems() const override {
        return barItems;
    }

    const std::shared_ptr<IStorePageViewModel> page;
    const std::shared_ptr<SubscriptionViewModel> subscription;

protected:
    // Puts the item on the top bar, without a way to more of it.
    StorePageWindow(const StoreFactory& store, std::shared_ptr<IStorePageViewModel> page, Ref<InventoryRef> item);

    const std::shared_ptr<Ibo::UI::Root::IAdditionalInventoryBarItemsViewModel> barItems;
};
DESCRIBED(StorePageWindow)

// Offers the products that give a currency, and closes once the player has the amount, if one is named.
class StoreInsufficientCurrencyWindowViewModel final : public StorePageWindow {
public:
    StoreInsufficientCurrencyWindowViewModel(
        Ref<InventoryRef> item, int64_t amountNeeded, StoreFactory store, std::shared_ptr<IStoreUIModel> storeUI);

    bool closeRequested() const override { return RootDialog::closeRequested() || _isEnoughCurrency.value(); }

    const std::shared_ptr<InventoryItemCountPairViewModel> neededItem;

private:
    const Mvvm::ValueQuery<bool> _isEnoughCurrency;
};
DESCRIBED(StoreInsufficientCurrencyWindowViewModel)

// Sells energy, and shows on the top bar the currencies that pay for it.
class EnergyStoreViewModel final : public StorePageWindow {
public:
    static constexpr const char* LID_ENERGY_STORE_TITLE_COMMON = "LID_ENERGY_STORE_TITLE_COMMON";
    static constexpr const char* LID_ENERGY_STORE_TITLE_RUN_OUT = "LID_ENERGY_STORE_TITLE_RUN_OUT";

    EnergyStoreViewModel(Ref<InventoryRef> energy, Ref<StoreCategoryRef> category, LocalizedStringId title,
        StoreFactory store, std::shared_ptr<IStoreUIModel> storeUI, std::shared_ptr<IClientGameAnalytics> analytics);

    const LocalizedStringId title;
    const bool subscriptionButtonEnabled;
};
DESCRIBED(EnergyStoreViewModel)

} // namespace Kvd::Store::View
