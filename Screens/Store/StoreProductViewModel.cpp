#include "Screens/Store/StoreProductViewModel.h"

#include "Screens/Store/StoreViewModelsFactory.h"

namespace Kvd::Store::View {

DESCRIBE(StoreProductInventoryRewardViewModel, PROPERTIES(item, itemInfoButton, isChaseItem))
DESCRIBE(IStoreProductViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(productId, productRef, visualRef, name, description, rewards, firstReward,
        firstRewardBonus, buyButton, removeTimer, purchaseLimit, mainPityCounter, altPityCounter)
        PROPERTIES(isDisabled, isLocked, isHighlighted, isOtherInGroupHighlighted, badgeVisible,
            IsDebugProductIdsVisible, debugId, hasDescription, hasBackground, hasDiscount, hasBonusValue, hasBonus,
            needsTwoRows, box, queueBox, regionPack, token) ACTIONS(MarkAsShown, LocateProduct))
DESCRIBE(StoreProductViewModel, BASE(IStoreProductViewModel) PROPERTIES(rewardsWithoutChase, itemInfoButton))
DESCRIBE(StoreChainOfferProductViewModel, BASE(StoreProductViewModel))
DESCRIBE(StoreProductListItemViewModel, PROPERTIES(item, index, isFirst))

StoreProductViewModel::StoreProductViewModel(
    StoreFactory factory, StoreProductId productId, std::function<void()> onBuy)
    : store(std::move(factory)), _productId(productId), _productRef(store->catalog().GetProductRef(productId)),
      _buyButton(store->GetBuyButton(productId)), _rewards(MakeRewards(true)), _rewardsWithoutChase(MakeRewards(false)),
      _removeTimer([this] { return FindRemoveTimer(); }, store->meta),
      _purchaseLimit(
          [this]() -> std::shared_ptr<TaskViewModel> {
              if (!store->catalog().IsAvailable(_productId)) return nullptr;
              return store->GetTask(store->catalog().GetLimitTaskProgress(_productId), visualRef()->purchaseLimitTask);
          }, store->meta),
      _badgeVisible([this] { return store->storeModel->IsNew(_productId); }, store->meta),
      _mainPityCounter(MakePityCounter(visualRef()->mainPityCounterRef, visualRef()->mainPityCounterLid)),
      _altPityCounter(MakePityCounter(visualRef()->altPityCounterRef, visualRef()->altPityCounterLid)) {
    if (onBuy) _purchases = _buyButton->onBuy.Subscribe([onBuy = std::move(onBuy)](StoreProductId) { onBuy(); });

    const List<InventoryItemCountPair> items = GetBaseRewards(true);
    const Ref<InventoryRef> chaseItem = visualRef()->chaseItemRef;
    if (chaseItem && (items.IsEmpty() || items[0].item != chaseItem))
        throw InvalidOperationException("The reward of " + _productRef->id.id + " lacks its chase item.");
    if (items.IsEmpty()) return;
    _firstReward = store->GetInventoryItemCountPair(items[0].item, items[0].count);
    _itemInfoButton = store->GetRewardInfoButton(items[0].item);
}

// The counts of the static data include the bonus, which a card shows apart.
List<InventoryItemCountPair> StoreProductViewModel::GetBaseRewards(bool withChaseItem) const {
    const StoreProductVisualRef& visual = *_productRef->visualRef;
    List<InventoryItemCountPair> items = store->EvaluateReward(*_productRef).GetItems();
    if (visual.bonusPercent != 0)
        for (InventoryItemCountPair& pair : items)
            pair.count =
                CastToInteger<int32_t>(RoundToEven(double{float(pair.count) / (1 + visual.bonusPercent / 100.0f)}));
    const auto isChaseItem = [&](const InventoryItemCountPair& pair) { return pair.item == visual.chaseItemRef; };
    if (withChaseItem)
        std::stable_partition(items.begin(), items.end(), isChaseItem);
    else
        items.RemoveIf(isChaseItem);
    return items;
}

Collection<StoreProductInventoryRewardViewModel> StoreProductViewModel::MakeRewards(bool withChaseItem) const {
    return Collection<StoreProductInventoryRewardViewModel>::element_type::Create(
        [this, withChaseItem] { return GetBaseRewards(withChaseItem); }, [this](const InventoryItemCountPair& pair) {
        return store->GetInventoryReward(pair.item, pair.count, pair.item == visualRef()->chaseItemRef);
    }, store->meta);
}

std::shared_ptr<PityCounterViewModel> StoreProductViewModel::MakePityCounter(
    Ref<PityCounterRef> counter, const String& name) const {
    if (!counter) return nullptr;
    auto made = (*store->scope->Resolve<PityCounterViewModelFactory>())(counter);
    made->ownNameLid = LocalizedStringId(name);
    return made;
}

std::shared_ptr<TaskViewModel> StoreProductViewModel::FindRemoveTimer() const {
    if (visualRef()->showTimerOnlyOnDisable && !isDisabled()) return nullptr;
    return store->GetTimer(_productId, visualRef()->timerTask);
}

std::shared_ptr<TaskViewModel> StoreChainOfferProductViewModel::FindRemoveTimer() const {
    return store->GetTimer(productId(), productRef()->catalogRef.As<StoreChainCatalogRef>()->timerTaskRef);
}

int32_t StoreProductViewModel::version() const { return store->version(); }

bool StoreProductViewModel::isDisabled() const {
    return store->catalog().IsAvailable(_productId) && store->catalog().IsDisabled(_productId);
}

bool StoreProductViewModel::isOtherInGroupHighlighted() const {
    return !isHighlighted() && std::ranges::any_of(store->catalog().GetGroupProducts(_productRef->groupRef),
                                   [this](StoreProductId other) { return store->IsHighlighted(other); });
}

bool StoreProductViewModel::IsDebugProductIdsVisible() const { return store->catalog().IsDebugProductIdsVisible(); }
void StoreProductViewModel::MarkAsShown() { store->storeModel->MarkAsShown(_productId); }
void StoreProductViewModel::LocateProduct() { (*store->scope->Resolve<LocateStoreProduct>())(_productId).Detach(); }

} // namespace Kvd::Store::View
