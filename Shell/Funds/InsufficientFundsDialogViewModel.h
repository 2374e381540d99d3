#pragma once
#include "Exchange/ExchangeModel.h"
#include "Mvvm/ValueQuery.h"
#include "Shell/Dialogs/AdditionalInventoryBarItems.h"
#include "Shell/Dialogs/DialogViewModels.h"
#include "Shell/Funds/FundsRegulator.h"
#include "Shell/Items/InventoryPriceViewModel.h"
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"

namespace Kvd::Ibo::UI::Meta {

struct ShowInsufficientFunds;

// Shows the first missing item of a price, with an exchange or the way to the store. It closes by itself as soon as the
// player can pay.
class InsufficientFundsDialogViewModel final : public RootDialog<>,
                                               public Root::IAdditionalInventoryBarItemsSource,
                                               public Mvvm::IVersioned {
public:
    using BarItems = Root::IAdditionalInventoryBarItemsViewModel;

    InsufficientFundsDialogViewModel(InventoryItemsPrice price, std::shared_ptr<MetaModel> meta,
        std::shared_ptr<ExchangeModel> exchange, std::shared_ptr<IFundsRegulator> funds,
        std::shared_ptr<InventoryItemCountPairViewModelFactory> makeItem,
        std::shared_ptr<ShowInsufficientFunds> showInsufficientFunds,
        std::shared_ptr<Root::AdditionalInventoryBarItemsViewModelProvider> makeBarItems);

    int32_t version() const override { return _meta->version(); }
    DialogsStack dialogsStack() const override { return DialogsStack::dialogsWithTopBar; }
    bool closeRequested() const override { return RootDialog::closeRequested() || !FindMissing(); }

    // What the player has of the currencies that the dialog speaks of.
    std::shared_ptr<BarItems> additionalInventoryBarItems() const override { return _barItems; }

    // The item that is missing, with the missing amount. It stays while the dialog fades out.
    std::shared_ptr<InventoryItemCountPairViewModel> priceItem() const { return _item.value(); }
    std::shared_ptr<InventoryPriceViewModel> exchangePrice() const { return _exchangePrice.value(); }
    bool canExchange() const { return _exchange->rules.CanExchange(GetItemPrice()); }
    bool canShowStore() const { return !canExchange(); }
    // Whether the player needs no exchange, as the store has some for nothing.
    bool isFreeInStore() const { return canExchange() && _funds->IsFreeInStore(GetShown().item); }
    // Opens another dialog over this one if the player can't pay the exchange, either.
    void Exchange();
    void ShowStore();

private:
    std::optional<InventoryItemCountPair> FindMissing() const;
    InventoryItemCountPair GetShown() const;
    InventoryItemsPrice GetItemPrice() const { return InventoryItemsPrice::Create(GetShown().item, GetShown().count); }

    const InventoryItemsPrice _price;
    const std::shared_ptr<MetaModel> _meta;
    const std::shared_ptr<ExchangeModel> _exchange;
    const std::shared_ptr<IFundsRegulator> _funds;
    const std::shared_ptr<ShowInsufficientFunds> _showInsufficientFunds;
    const std::shared_ptr<BarItems> _barItems;
    mutable InventoryItemCountPair _shown;
    Mvvm::ValueQuery<std::shared_ptr<InventoryItemCountPairViewModel>> _item;
    Mvvm::ValueQuery<std::shared_ptr<InventoryPriceViewModel>> _exchangePrice;
};
DESCRIBED(InsufficientFundsDialogViewModel)

// Says what is missing for a price, which must not be empty.
struct ShowInsufficientFunds : std::function<Async<>(InventoryItemsPrice price, CancellationToken token)> {
    using function::function;
};

} // namespace Kvd::Ibo::UI::Meta
