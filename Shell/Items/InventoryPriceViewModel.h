#pragma once
#include "Shell/Items/InventoryItemViewModels.h"

namespace Kvd::Inventory::Presentation {

// What something costs. Each of the items knows whether the player has enough of it.
class InventoryPriceViewModel final : public Mvvm::IVersioned {
public:
    InventoryPriceViewModel(const InventoryItemsPrice& price, std::shared_ptr<MetaModel> meta,
        std::shared_ptr<InventoryItemCountPairViewModelFactory> makeItem);

    int32_t version() const override { return _meta->version(); }
    bool canTake() const { return _meta->rules.inventory.CanTake(inventoryItemsPrice); }
    bool isFree() const;
    // Returns whether all of the items can be bought for another currency.
    bool canExchange() const;
    // Returns what buying them costs; an empty price when they are not for sale.
    std::shared_ptr<InventoryPriceViewModel> exchangePrice() const;

    const InventoryItemsPrice inventoryItemsPrice;
    const List<std::shared_ptr<InventoryItemCountPairViewModel>> items;

private:
    const std::shared_ptr<MetaModel> _meta;
    const std::shared_ptr<InventoryItemCountPairViewModelFactory> _makeItem;
    mutable std::shared_ptr<InventoryPriceViewModel> _exchangePrice;
};
DESCRIBED(InventoryPriceViewModel)

struct InventoryPriceViewModelFactory
    : std::function<std::shared_ptr<InventoryPriceViewModel>(const InventoryItemsPrice&)> {
    using function::function;
};

} // namespace Kvd::Inventory::Presentation

using Kvd::Inventory::Presentation::InventoryPriceViewModel;
using Kvd::Inventory::Presentation::InventoryPriceViewModelFactory;
