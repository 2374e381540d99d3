#include "Shell/Items/InventoryPriceViewModel.h"

#include "Exchange/ExchangeRules.h"
#include "Inventory/InventoryModel.h"
#include "Rules/MetaScopeEntry.h"

namespace Kvd::Inventory::Presentation {

DESCRIBE(InventoryPriceViewModel, BASE(Mvvm::IVersioned) PROPERTIES(inventoryItemsPrice, items, canTake, isFree,
                                      canExchange, exchangePrice) IMMUTABLE(inventoryItemsPrice, items, isFree))

static const MetaScopeEntry inventoryPriceRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.BindFactory<InventoryPriceViewModelFactory, InventoryPriceViewModel>();
});

InventoryPriceViewModel::InventoryPriceViewModel(const InventoryItemsPrice& price, std::shared_ptr<MetaModel> meta,
    std::shared_ptr<InventoryItemCountPairViewModelFactory> makeItem)
    : inventoryItemsPrice(price.Clone()), items(makeItem->CreateAll(price.GetItems())), _meta(std::move(meta)),
      _makeItem(std::move(makeItem)) {}

bool InventoryPriceViewModel::isFree() const { return InventoryModel::IsFree(inventoryItemsPrice); }

bool InventoryPriceViewModel::canExchange() const {
    return _meta->rules.Get<ExchangeRules>().CanExchange(inventoryItemsPrice);
}

std::shared_ptr<InventoryPriceViewModel> InventoryPriceViewModel::exchangePrice() const {
    const InventoryItemsPrice price =
        canExchange() ? _meta->rules.Get<ExchangeRules>().GetExchangePrice(inventoryItemsPrice) : InventoryItemsPrice();
    if (!_exchangePrice || !std::ranges::equal(_exchangePrice->inventoryItemsPrice.GetItems(), price.GetItems()))
        _exchangePrice = std::make_shared<InventoryPriceViewModel>(price, _meta, _makeItem);
    return _exchangePrice;
}

} // namespace Kvd::Inventory::Presentation
