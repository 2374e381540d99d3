#pragma once
#include "Mvvm/ValueQuery.h"
#include "Mvvm/ViewModelCollection.h"
#include "Screens/Store/StoreBuyButtonViewModel.h"
#include "Shell/Common/MetaNavigator.h"
#include "Shell/Items/DropViewModels.h"
#include "Shell/Items/ItemInfoButtonViewModel.h"
#include "Shell/Items/PersistentTokenViewModel.h"
#include "Shell/Items/RegionPackViewModel.h"
#include "Shell/Items/TaskViewModel.h"

namespace Kvd::Store::View {

using Ibo::UI::Meta::ItemInfoButtonViewModel;
template<class T> using Collection = std::shared_ptr<Mvvm::ViewModelCollection<std::shared_ptr<T>>>;
template<class T> using Query = Mvvm::ValueQuery<std::shared_ptr<T>>;

// One reward of a product.
struct StoreProductInventoryRewardViewModel final {
    const std::shared_ptr<InventoryItemCountPairViewModel> item;
    const std::shared_ptr<ItemInfoButtonViewModel> itemInfoButton;
    const bool isChaseItem;
};
DESCRIBED(StoreProductInventoryRewardViewModel)

// What a product card shows. Reward counts are without their bonus.
struct IStoreProductViewModel : Mvvm::IVersioned {
    virtual StoreProductId productId() const = 0;
    virtual Ref<StoreProductRef> productRef() const = 0;
    Ref<StoreProductVisualRef> visualRef() const { return productRef()->visualRef; }
    LocalizedStringId name() const { return visualRef()->lidName; }
    LocalizedStringId description() const { return visualRef()->lidDescription; }

    // The chase item comes first.
    virtual Collection<StoreProductInventoryRewardViewModel> rewards() const = 0;
    // First item of the reward; none for a product without a reward.
    virtual std::shared_ptr<InventoryItemCountPairViewModel> firstReward() const = 0;
    int64_t firstRewardBonus() const {
        return firstReward() ? firstReward()->count() * visualRef()->bonusPercent / 100 : 0;
    }
    virtual std::shared_ptr<StoreBuyButtonViewModel> buyButton() const = 0;
    // Each of these four is none for a product that has no such thing.
    virtual std::shared_ptr<TaskViewModel> removeTimer() const = 0;
    virtual std::shared_ptr<TaskViewModel> purchaseLimit() const = 0;
    virtual std::shared_ptr<PityCounterViewModel> mainPityCounter() const = 0;
    virtual std::shared_ptr<PityCounterViewModel> altPityCounter() const = 0;

    virtual bool isDisabled() const = 0;
    virtual bool isLocked() const = 0;
    virtual bool isHighlighted() const = 0;
    virtual bool isOtherInGroupHighlighted() const = 0;
    virtual bool badgeVisible() const = 0;
    virtual bool IsDebugProductIdsVisible() const = 0;

    virtual void MarkAsShown() = 0;
    // Opens the place where the product is sold.
    virtual void LocateProduct() = 0;

    // What a card needs to choose its parts.
    String debugId() const { return productRef()->id.id; }
    bool hasDescription() const { return !description().IsEmpty(); }
    bool hasBackground() const { return !visualRef()->backgroundImage.IsNullOrEmpty(); }
    bool hasDiscount() const { return visualRef()->discountPercent > 0; }
    bool hasBonusValue() const { return visualRef()->bonusValuePercent > 0; }
    bool hasBonus() const { return firstRewardBonus() > 0; }
    bool needsTwoRows() const { return rewards()->Count() > 3; }
    // Returns the first reward if it is of this kind, or else none.
    std::shared_ptr<RandomDropViewModel> box() const { return FirstItemAs<RandomDropViewModel>(); }
    std::shared_ptr<RandomDropQueueViewModel> queueBox() const { return FirstItemAs<RandomDropQueueViewModel>(); }
    std::shared_ptr<RegionPackViewModel> regionPack() const { return FirstItemAs<RegionPackViewModel>(); }
    std::shared_ptr<PersistentTokenItemRefViewModel> token() const {
        return FirstItemAs<PersistentTokenItemRefViewModel>();
    }

private:
    template<class T> std::shared_ptr<T> FirstItemAs() const {
        return firstReward() ? std::dynamic_pointer_cast<T>(firstReward()->item) : nullptr;
    }
};
DESCRIBED(IStoreProductViewModel)

// One product of the catalogue. It can still be read after the product has left the catalogue.
class StoreProductViewModel : public IStoreProductViewModel {
public:
    StoreProductViewModel(StoreFactory store, StoreProductId productId, std::function<void()> onBuy);

    int32_t version() const override;

    StoreProductId productId() const override { return _productId; }
    Ref<StoreProductRef> productRef() const override { return _productRef; }
    Collection<StoreProductInventoryRewardViewModel> rewards() const override { return _rewards; }
    Collection<StoreProductInventoryRewardViewModel> rewardsWithoutChase() const { return _rewardsWithoutChase; }
    std::shared_ptr<InventoryItemCountPairViewModel> firstReward() const override { return _firstReward; }
    std::shared_ptr<ItemInfoButtonViewModel> itemInfoButton() const { return _itemInfoButton; }
    std::shared_ptr<StoreBuyButtonViewModel> buyButton() const override { return _buyButton; }
    std::shared_ptr<TaskViewModel> removeTimer() const override { return _removeTimer.value(); }
    std::shared_ptr<TaskViewModel> purchaseLimit() const override { return _purchaseLimit.value(); }
    std::shared_ptr<PityCounterViewModel> mainPityCounter() const override { return _mainPityCounter; }
    std::shared_ptr<PityCounterViewModel> altPityCounter() const override { return _altPityCounter; }

    bool isDisabled() const override;
    bool isLocked() const override { return _buyButton->isLocked(); }
    bool isHighlighted() const override { return _buyButton->isHighlighted(); }
    bool isOtherInGroupHighlighted() const override;
    bool badgeVisible() const override { return _badgeVisible.value(); }
    bool IsDebugProductIdsVisible() const override;

    void MarkAsShown() override;
    void LocateProduct() override;

protected:
    virtual std::shared_ptr<TaskViewModel> FindRemoveTimer() const;

    const StoreFactory store;

private:
    List<InventoryItemCountPair> GetBaseRewards(bool withChaseItem) const;
    Collection<StoreProductInventoryRewardViewModel> MakeRewards(bool withChaseItem) const;
    std::shared_ptr<PityCounterViewModel> MakePityCounter(Ref<PityCounterRef> counter, const String& name) const;

    const StoreProductId _productId;
    const Ref<StoreProductRef> _productRef;
    const std::shared_ptr<StoreBuyButtonViewModel> _buyButton;
    const Collection<StoreProductInventoryRewardViewModel> _rewards, _rewardsWithoutChase;
    const Query<TaskViewModel> _removeTimer, _purchaseLimit;
    const Mvvm::ValueQuery<bool> _badgeVisible;
    const std::shared_ptr<PityCounterViewModel> _mainPityCounter, _altPityCounter;
    std::shared_ptr<InventoryItemCountPairViewModel> _firstReward;
    std::shared_ptr<ItemInfoButtonViewModel> _itemInfoButton;
    Disposable _purchases;
};
DESCRIBED(StoreProductViewModel)

// A step of a chain of offers, whose timer is the chain's.
class StoreChainOfferProductViewModel final : public StoreProductViewModel {
public:
    using StoreProductViewModel::StoreProductViewModel;

private:
    std::shared_ptr<TaskViewModel> FindRemoveTimer() const override;
};
DESCRIBED(StoreChainOfferProductViewModel)

// A product with its position in a list.
struct StoreProductListItemViewModel final {
    bool isFirst() const { return index == 0; }

    const std::shared_ptr<IStoreProductViewModel> item;
    const int32_t index;
};
DESCRIBED(StoreProductListItemViewModel)

// Opens the place where a product is sold, and finishes when the window that it opened is closed.
struct LocateStoreProduct : std::function<Async<>(StoreProductId productId)> {
    using function::function;
};

} // namespace Kvd::Store::View

using Kvd::Store::View::IStoreProductViewModel;
using Kvd::Store::View::LocateStoreProduct;
using Kvd::Store::View::StoreProductViewModel;
