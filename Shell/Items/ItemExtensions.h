#pragma once
#include "Shell/Items/InventoryItemViewModels.h"

namespace Kvd::Inventory::Presentation {

// A view model in which one item can be selected. The views of its items bind
// "Kvd.Inventory.Presentation.InventoryItemCountPairViewModelExtension:isSelected" and ":Select".
struct IInventoryItemCountPairSelectionController {
    virtual ~IInventoryItemCountPairSelectionController() = default;
    virtual std::shared_ptr<InventoryItemCountPairViewModel> selectedInventoryItemCountViewModel() const = 0;
    virtual void selectedInventoryItemCountViewModel(std::shared_ptr<InventoryItemCountPairViewModel> item) = 0;
};
DESCRIBED(IInventoryItemCountPairSelectionController)

// A view model whose rewards can be claimed. The views of its items read the status through
// "Kvd.Inventory.Presentation.RewardsStatusExtension", as Views/Items/InventoryItemWithStatus does.
struct IRewardStatusProvider {
    virtual ~IRewardStatusProvider() = default;
    virtual bool isClaimed() const = 0;
    virtual bool isLocked() const = 0;
    virtual bool canClaim() const = 0;
    // Returns what comes on top of the rewards, or nullptr.
    virtual const Reference::InventoryItems* extraRewards() const { return nullptr; }
    virtual bool isExtraRewardClaimed() const { return false; }
};
DESCRIBED(IRewardStatusProvider)

} // namespace Kvd::Inventory::Presentation

using Kvd::Inventory::Presentation::IInventoryItemCountPairSelectionController;
using Kvd::Inventory::Presentation::IRewardStatusProvider;
