#include "Screens/Store/StoreViewModelsFactory.h"

#include "Inventory/InventoryModel.h"
#include "Screens/Store/StoreCategoryViewModel.h"
#include "Screens/Store/StorePages.h"
#include "Screens/Store/StoreProductGroupViewModel.h"
#include "Screens/Store/StoreProductQueueBoxGroupViewModel.h"

namespace Kvd::Store::View {

StoreViewModelsFactory::StoreViewModelsFactory(std::shared_ptr<MetaModel> meta, std::shared_ptr<MetaNavigator> uiModel,
    std::shared_ptr<IStoreModel> storeModel, OwnScope scope)
    : meta(std::move(meta)), uiModel(std::move(uiModel)), storeModel(std::move(storeModel)), scope(scope) {}

std::shared_ptr<StoreCategoryViewModel> StoreViewModelsFactory::GetStoreCategory(Ref<StoreCategoryRef> category) {
    return std::make_shared<StoreCategoryViewModel>(shared_from_this(), category);
}

std::shared_ptr<IStorePageViewModel> StoreViewModelsFactory::GetPage(
    Ref<StoreCategoryRef> category, ProductFilter filter) {
    const auto make = [&]<class Page>(Tag<Page>) -> std::shared_ptr<IStorePageViewModel> {
        return std::make_shared<Page>(shared_from_this(), category, std::move(filter));
    };
    switch (category->category) {
    case StoreCategory::Currency: return make(Tag<StorePageCurrencyViewModel>());
    case StoreCategory::DailyDeals: return make(Tag<StorePageDailyDealsViewModel>());
    case StoreCategory::MysteryBoxes: return make(Tag<StorePageMysteryBoxesViewModel>());
    case StoreCategory::Offers: return make(Tag<StorePageOffersViewModel>());
    case StoreCategory::Energy: return make(Tag<StorePageEnergyViewModel>());
    case StoreCategory::QueueBoxes: return make(Tag<StorePageQueueBoxesViewModel>());
    case StoreCategory::Trials: return make(Tag<StorePageTrialsViewModel>());
    case StoreCategory::ExchangeEvent: return make(Tag<StorePageExchangeEventViewModel>());
    case StoreCategory::HordeEvent: return make(Tag<StorePageHordeEventViewModel>());
    case StoreCategory::PersistentToken: return make(Tag<StorePagePersistentTokenViewModel>());
    default: return nullptr;
    }
}

std::shared_ptr<IStoreProductViewModel> StoreViewModelsFactory::GetProduct(StoreProductId productId, OnBuy onBuy) {
    return std::make_shared<StoreProductViewModel>(shared_from_this(), productId, std::move(onBuy));
}

std::shared_ptr<IStoreProductViewModel> StoreViewModelsFactory::GetSpecialProduct(
    StoreProductId productId, OnBuy onBuy) {
    return catalog().GetProductRef(productId)->catalogRef.As<StoreChainCatalogRef>()
               ? GetChainOfferProduct(productId, std::move(onBuy))
               : GetProduct(productId, std::move(onBuy));
}

std::shared_ptr<IStoreProductViewModel> StoreViewModelsFactory::GetChainOfferProduct(
    StoreProductId productId, OnBuy onBuy) {
    return std::make_shared<StoreChainOfferProductViewModel>(shared_from_this(), productId, std::move(onBuy));
}

std::shared_ptr<StoreProductGroupViewModel> StoreViewModelsFactory::GetProductGroup(
    Ref<StoreProductGroupRef> group, OnBuyProduct onBuy) {
    return std::make_shared<StoreProductGroupViewModel>(shared_from_this(), group, std::move(onBuy));
}

std::shared_ptr<StoreProductQueueBoxGroupViewModel> StoreViewModelsFactory::GetQueueBoxProductGroup(
    Ref<StoreProductGroupRef> group, OnBuyProduct onBuy) {
    return std::make_shared<StoreProductQueueBoxGroupViewModel>(shared_from_this(), group, std::move(onBuy));
}

std::shared_ptr<StoreProductListItemViewModel> StoreViewModelsFactory::GetProductListItem(
    std::shared_ptr<IStoreProductViewModel> product, int32_t index) {
    return std::make_shared<StoreProductListItemViewModel>(std::move(product), index);
}

std::shared_ptr<StoreBuyButtonViewModel> StoreViewModelsFactory::GetBuyButton(StoreProductId productId) {
    return std::make_shared<StoreBuyButtonViewModel>(shared_from_this(), productId);
}

std::shared_ptr<ItemInfoButtonViewModel> StoreViewModelsFactory::GetRewardInfoButton(
    Ref<InventoryRef> item, bool useStoreDescription) const {
    return (*scope->Resolve<Ibo::UI::Meta::ItemInfoButtonViewModelFactory>())(item, useStoreDescription);
}

std::shared_ptr<StoreProductInventoryRewardViewModel> StoreViewModelsFactory::GetInventoryReward(
    Ref<InventoryRef> item, int64_t count, bool isChaseItem) const {
    return std::make_shared<StoreProductInventoryRewardViewModel>(
        GetInventoryItemCountPair(item, count), GetRewardInfoButton(item, false), isChaseItem);
}

std::shared_ptr<StoreProductQueueBoxRewardViewModel> StoreViewModelsFactory::GetQueueBoxReward(
    const RandomDropQueueRewardId& reward) const {
    return std::make_shared<StoreProductQueueBoxRewardViewModel>(*this, reward);
}

std::shared_ptr<InventoryItemCountPairViewModel> StoreViewModelsFactory::GetInventoryItemCountPair(
    Ref<InventoryRef> item, int64_t count) const {
    return (*scope->Resolve<InventoryItemCountPairViewModelFactory>())({item, count});
}

std::shared_ptr<TaskViewModel> StoreViewModelsFactory::GetTask(
    const List<TaskProgress>& progress, Ref<TaskRef> task) const {
    const auto found = std::ranges::find(progress, task, &TaskProgress::taskRef);
    return found == progress.end() ? nullptr : (*scope->Resolve<TaskViewModelFactory>())(*found);
}

std::shared_ptr<TaskViewModel> StoreViewModelsFactory::GetTimer(StoreProductId productId, Ref<TaskRef> task) const {
    return task && catalog().IsAvailable(productId) ? GetTask(catalog().GetTimerTaskProgress(productId), task)
                                                    : nullptr;
}

Ref<RandomDropQueueRef> StoreViewModelsFactory::GetQueueOf(const StoreProductRef& product) const {
    const List<InventoryItemCountPair> items = EvaluateReward(product).GetItems();
    return items.IsEmpty() ? nullptr : items[0].item.As<RandomDropQueueRef>();
}

InventoryRewards StoreViewModelsFactory::EvaluateReward(const StoreProductRef& product) const {
    return scope->Resolve<InventoryModel>()->EvaluateReward(product.reward);
}

} // namespace Kvd::Store::View
