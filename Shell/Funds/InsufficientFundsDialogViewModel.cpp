#include "Shell/Funds/InsufficientFundsDialogViewModel.h"

#include "Rules/MetaScopeEntry.h"
#include "Shell/Dialogs/BindWindow.h"
#include "Shell/Items/CurrencyViewModel.h"

namespace Kvd::Ibo::UI::Meta {

DESCRIBE(InsufficientFundsDialogViewModel,
    BASE(IRootDialogNoRxViewModel) BASE(Mvvm::IVersioned)
        PROPERTIES(priceItem, exchangePrice, canExchange, canShowStore, isFreeInStore) ACTIONS(Exchange, ShowStore))

static const MetaScopeEntry insufficientFundsRegistration([](Jub::DI::IScopeConfiguration& scope) {
    BindWindow<ShowInsufficientFunds, InsufficientFundsDialogViewModel>(scope, Root::Background::Blurred);
});

InsufficientFundsDialogViewModel::InsufficientFundsDialogViewModel(InventoryItemsPrice price,
    std::shared_ptr<MetaModel> meta, std::shared_ptr<ExchangeModel> exchange, std::shared_ptr<IFundsRegulator> funds,
    std::shared_ptr<InventoryItemCountPairViewModelFactory> makeItem,
    std::shared_ptr<ShowInsufficientFunds> showInsufficientFunds,
    std::shared_ptr<Root::AdditionalInventoryBarItemsViewModelProvider> makeBarItems)
    : _price(std::move(price)), _meta(meta), _exchange(std::move(exchange)), _funds(std::move(funds)),
      _showInsufficientFunds(std::move(showInsufficientFunds)), _barItems((*makeBarItems)()),
      _shown(_price.GetItems()[0]), _item([this, makeItem] { return (*makeItem)(GetShown()); }, meta),
      _exchangePrice([this, makeItem] {
          return std::make_shared<InventoryPriceViewModel>(
              canExchange() ? _exchange->rules.GetExchangePrice(GetItemPrice()) : InventoryItemsPrice(), _meta,
              makeItem);
      }, meta) {
    for (const auto& [item, count] : _price.GetItems()) {
        const Ref<CurrencyRef> currency = item.As<CurrencyRef>();
        if (!currency) continue;
        _barItems->AddWithoutRedirect(item);
        if (currency->exchangePriceItemRef) _barItems->AddWithoutRedirect(currency->exchangePriceItemRef);
    }
}

std::optional<InventoryItemCountPair> InsufficientFundsDialogViewModel::FindMissing() const {
    for (InventoryItemCountPair pair : _price.GetItems()) {
        if (_meta->rules.inventory.CanTake(pair.item, pair.count)) continue;
        if (const Ref<CurrencyRef> currency = pair.item.As<CurrencyRef>())
            pair.count -= _meta->rules.Get<CurrencyRules>().GetQuantity(currency);
        return pair;
    }
    return std::nullopt;
}

InventoryItemCountPair InsufficientFundsDialogViewModel::GetShown() const {
    return _shown = FindMissing().value_or(_shown);
}

void InsufficientFundsDialogViewModel::Exchange() {
    if (closeRequested() || !canExchange()) return;
    InventoryItemsPrice items = GetItemPrice(), price = _exchange->rules.GetExchangePrice(items);
    if (_funds->Check(price))
        _exchange->Exchange(std::move(items));
    else
        (*_showInsufficientFunds)(std::move(price), {}).Detach();
}

void InsufficientFundsDialogViewModel::ShowStore() {
    if (closeRequested()) return;
    Close();
    _funds->ShowStoreFor(GetShown().item);
}

} // namespace Kvd::Ibo::UI::Meta
