#pragma once
#include "DI/OwnScope.h"
#include "Rules/Drops/RandomDropQueueRules.h"
#include "Screens/Store/StorePageViewModel.h"

namespace Kvd::Store::View {

class StoreCategoryViewModel;
class StoreProductGroupViewModel;
class StoreProductQueueBoxGroupViewModel;
class StoreProductQueueBoxRewardViewModel;

// Builds every view model inside the store's screens, a new one at each call, and holds the models that they all read.
// Other screens embed its buy buttons, products and pages:
//
//     buyButton = store->GetBuyButton(productId);     { "content": "{buyButton}" }
class StoreViewModelsFactory final : public std::enable_shared_from_this<StoreViewModelsFactory> {
public:
    using OnBuy = std::function<void()>;
    using OnBuyProduct = std::function<void(StoreProductId)>;

    StoreViewModelsFactory(std::shared_ptr<MetaModel> meta, std::shared_ptr<MetaNavigator> uiModel,
        std::shared_ptr<IStoreModel> storeModel, OwnScope scope);

    std::shared_ptr<StoreCategoryViewModel> GetStoreCategory(Ref<StoreCategoryRef> category);
    // Returns none for a kind of category that has no page.
    std::shared_ptr<IStorePageViewModel> GetPage(Ref<StoreCategoryRef> category, ProductFilter filter = {});
    // `onBuy` runs when the buy button starts a purchase.
    std::shared_ptr<IStoreProductViewModel> GetProduct(StoreProductId productId, OnBuy onBuy = {});
    // Like GetProduct, but a step of a chain shows the chain's timer.
    std::shared_ptr<IStoreProductViewModel> GetSpecialProduct(StoreProductId productId, OnBuy onBuy = {});
    std::shared_ptr<IStoreProductViewModel> GetChainOfferProduct(StoreProductId productId, OnBuy onBuy = {});
    std::shared_ptr<StoreProductGroupViewModel> GetProductGroup(
        Ref<StoreProductGroupRef> group, OnBuyProduct onBuy = {});
    std::shared_ptr<StoreProductQueueBoxGroupViewModel> GetQueueBoxProductGroup(
        Ref<StoreProductGroupRef> group, OnBuyProduct onBuy = {});
    static std::shared_ptr<StoreProductListItemViewModel> GetProductListItem(
        std::shared_ptr<IStoreProductViewModel> product, int32_t index);
    std::shared_ptr<StoreBuyButtonViewModel> GetBuyButton(StoreProductId productId);
    std::shared_ptr<ItemInfoButtonViewModel> GetRewardInfoButton(
        Ref<InventoryRef> item, bool useStoreDescription = true) const;
    std::shared_ptr<StoreProductInventoryRewardViewModel> GetInventoryReward(
        Ref<InventoryRef> item, int64_t count, bool isChaseItem) const;
    std::shared_ptr<StoreProductQueueBoxRewardViewModel> GetQueueBoxReward(const RandomDropQueueRewardId& reward) const;
    std::shared_ptr<InventoryItemCountPairViewModel> GetInventoryItemCountPair(
        Ref<InventoryRef> item, int64_t count) const;

    // Returns the view model of one task in a progress list, or none when the list lacks it.
    std::shared_ptr<TaskViewModel> GetTask(const List<TaskProgress>& progress, Ref<TaskRef> task) const;
    // Returns the same for a task within the one that removes the product; none once the product is gone.
    std::shared_ptr<TaskViewModel> GetTimer(StoreProductId productId, Ref<TaskRef> task) const;
    // Returns the queue box that is the first item of the product's reward, or none.
    Ref<RandomDropQueueRef> GetQueueOf(const StoreProductRef& product) const;
    InventoryRewards EvaluateReward(const StoreProductRef& product) const;
    bool IsHighlighted(StoreProductId productId) const {
        return uiModel->IsElementHighlighted(UIElementIdFactory::StoreProduct(productId));
    }
    const StoreCatalogRules& catalog() const { return storeModel->catalogRules(); }
    // Changes with the rules and with the tutorial's highlights.
    int32_t version() const { return meta->version() + uiModel->version(); }

    const std::shared_ptr<MetaModel> meta;
    const std::shared_ptr<MetaNavigator> uiModel;
    const std::shared_ptr<IStoreModel> storeModel;
    const OwnScope scope;
    // The queue box whose buy button was pressed last.
    std::weak_ptr<const StoreProductQueueBoxGroupViewModel> openedBox;
};
using IStoreViewModelsFactory = StoreViewModelsFactory;

} // namespace Kvd::Store::View

using Kvd::Store::View::IStoreViewModelsFactory;
