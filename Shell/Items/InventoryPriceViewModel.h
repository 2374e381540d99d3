#pragma once
#include "Shell/Items/InventoryItemViewModels.h"

namespace Kvd::Inventory::Presentation {

// What something costs. Each of the items knows whether the player has enough of it.
struct InventoryPriceViewModel final {
    InventoryPriceViewModel(const InventoryItemsPrice& price, const InventoryItemCountPairViewModelFactory& makeItem) {
        for (const InventoryItemCountPair& pair : price.GetItems()) items.Add(makeItem(pair));
    }

    List<std::shared_ptr<InventoryItemCountPairViewModel>> items;
};
DESCRIBED(InventoryPriceViewModel)

} // namespace Kvd::Inventory::Presentation

using Kvd::Inventory::Presentation::InventoryPriceViewModel;
