#include "Shell/Items/ItemExtensions.h"

#include "Bindings/ContextualExtensions.h"

namespace Kvd::Inventory::Presentation {

DESCRIBE(IInventoryItemCountPairSelectionController)
DESCRIBE(IRewardStatusProvider)

template<class T> static std::shared_ptr<T> RequirePartner(const Mvvm::BindingContext& context) {
    if (std::shared_ptr<T> partner = context.GetParent<T>()) return partner;
    throw InvalidOperationException("There is no " + TypeOf<T>().name + " around the item's view.");
}

class InventoryItemCountPairViewModelExtension final {
public:
    InventoryItemCountPairViewModelExtension(
        std::shared_ptr<InventoryItemCountPairViewModel> item, const Mvvm::BindingContext& context)
        : _item(std::move(item)), _controller(RequirePartner<IInventoryItemCountPairSelectionController>(context)) {}

    bool isSelected() const { return _controller->selectedInventoryItemCountViewModel() == _item; }
    void Select() { _controller->selectedInventoryItemCountViewModel(_item); }

private:
    const std::shared_ptr<InventoryItemCountPairViewModel> _item;
    const std::shared_ptr<IInventoryItemCountPairSelectionController> _controller;
};
DESCRIBED(InventoryItemCountPairViewModelExtension)
DESCRIBE(InventoryItemCountPairViewModelExtension, PROPERTIES(isSelected) ACTIONS(Select))

class RewardsStatusExtension final {
public:
    RewardsStatusExtension(
        const std::shared_ptr<InventoryItemCountPairViewModel>& item, const Mvvm::BindingContext& context)
        : _item(item->inventoryItemCountPair.item), _provider(RequirePartner<IRewardStatusProvider>(context)) {}

    bool isClaimed() const { return _provider->isClaimed(); }
    bool isLocked() const { return _provider->isLocked(); }
    bool canClaim() const { return _provider->canClaim(); }
    bool isLockedOrClaimed() const { return isClaimed() || isLocked(); }
    bool hasExtraReward() const { return FindExtra(); }
    int64_t extraRewardCount() const { return hasExtraReward() ? *FindExtra() : 0; }
    bool isExtraRewardClaimed() const { return hasExtraReward() && _provider->isExtraRewardClaimed(); }

private:
    const int64_t* FindExtra() const {
        const auto* extras = _provider->extraRewards();
        return extras ? extras->Find(_item) : nullptr;
    }

    const Ref<InventoryRef> _item;
    const std::shared_ptr<IRewardStatusProvider> _provider;
};
DESCRIBED(RewardsStatusExtension)
DESCRIBE(RewardsStatusExtension, PROPERTIES(isClaimed, isLocked, canClaim, isLockedOrClaimed, hasExtraReward,
                                     extraRewardCount, isExtraRewardClaimed))

static const Mvvm::Extends<InventoryItemCountPairViewModel, InventoryItemCountPairViewModelExtension> itemSelection;
static const Mvvm::Extends<InventoryItemCountPairViewModel, RewardsStatusExtension> rewardsStatus;

} // namespace Kvd::Inventory::Presentation
