#pragma once
#include "Mvvm/ViewModelEvent.h"
#include "Screens/Store/AbstractProductGroupViewModel.h"
#include "Shell/Widgets/ScreenLockerDeactivateOnUnbindView.h"

namespace Kvd::Store::View {

// One item of a queue box.
class StoreProductQueueBoxRewardViewModel final : public Mvvm::IVersioned {
public:
    StoreProductQueueBoxRewardViewModel(const StoreViewModelsFactory& store, const RandomDropQueueRewardId& reward);

    int32_t version() const override { return _meta->version(); }
    // Returns whether it is still in the box.
    bool isAvailable() const { return _rules.IsRewardAwailable(_rewardId); }
    bool isJustDropped() const { return _rules.IsRewardJustDropped(_rewardId); }

private:
    const std::shared_ptr<MetaModel> _meta;
    const RandomDropQueueRules& _rules;
    const RandomDropQueueRewardId _rewardId;

public:
    const std::shared_ptr<InventoryItemCountPairViewModel> item;
    const std::shared_ptr<ItemInfoButtonViewModel> itemInfoButton;
};
DESCRIBED(StoreProductQueueBoxRewardViewModel)

// A box that gives each of its items once. Its group has a product for each draw, in the order of their catalogue.
class StoreProductQueueBoxGroupViewModel final
    : public AbstractProductGroupViewModel,
      public IScreenLockerViewModel,
      public std::enable_shared_from_this<StoreProductQueueBoxGroupViewModel> {
public:
    // Throws unless the current product's first reward is a queue box.
    StoreProductQueueBoxGroupViewModel(
        StoreFactory store, Ref<StoreProductGroupRef> group, StoreViewModelsFactory::OnBuyProduct onBuy);

    std::shared_ptr<IStoreProductViewModel> currentProduct() const { return Shown(); }
    int32_t totalItemsCount() const { return _queues.GetTotalItemsCount(_queueId); }
    int32_t existsItemsCount() const { return _queues.GetExistsItemsCount(_queueId); }
    int32_t outItemsCount() const { return totalItemsCount() - existsItemsCount(); }

    bool isScreenLocked() const override { return _isScreenLocked.value(); }
    void ActivateScreenLocker() override;
    void DeactivateScreenLocker() override;

    // Lets its view run a highlight through the items up to the one just drawn. Completes when that has ended; at once
    // without a view, or when that was the last one.
    Async<> PresentDrop() const;

private:
    const ReactiveProperty<bool> _isScreenLocked{false};

public:
    const Ref<RandomDropQueueRef> randomDropQueueRef;
    const Collection<StoreProductQueueBoxRewardViewModel> queueBoxRewards;
    // The weapon that the box advertises; at most one of the two is set.
    std::shared_ptr<IInventoryItemViewModel> exoticWeapon, singleElementalWeapon;
    const std::shared_ptr<ViewModelEvent> onBuyPressed = std::make_shared<ViewModelEvent>(),
                                          onDropped = std::make_shared<ViewModelEvent>();

private:
    StoreProductId Pick(List<StoreProductId> products) const override;
    void OnBuy(StoreProductId productId) const override;
    void FindAdvertisedWeapon();

    const RandomDropQueueRules& _queues;
    const RandomDropQueueId _queueId;
    std::optional<Disposable> _locker;
};
DESCRIBED(StoreProductQueueBoxGroupViewModel)

} // namespace Kvd::Store::View
