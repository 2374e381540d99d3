#pragma once
#include "Screens/Advertising/InterstitialViewModel.h"
#include "Screens/Store/StoreViewModelsFactory.h"

// The kinds of store pages. Each is shown by the view of its name.
namespace Kvd::Store::View {

// Single products, sorted by their order; with DisabledLast, those that are sold out come after all others.
template<bool DisabledLast> struct ProductsPage : AbstractStorePageViewModel {
    ProductsPage(StoreFactory store, Ref<StoreCategoryRef> category, ProductFilter filter)
        : AbstractStorePageViewModel(std::move(store), category, std::move(filter)) {
        ListProducts(DisabledLast);
    }
};

// An entry for each group of products, made by this function of the factory.
template<auto GetProduct> struct GroupsPage : AbstractStorePageViewModel {
    GroupsPage(StoreFactory factory, Ref<StoreCategoryRef> category, ProductFilter filter)
        : AbstractStorePageViewModel(std::move(factory), category, std::move(filter)) {
        ListGroups([this](Ref<StoreProductGroupRef> group) { return ((*store).*GetProduct)(group, {}); });
    }
};

struct StorePageCurrencyViewModel final : ProductsPage<false> {
    using ProductsPage::ProductsPage;

    const std::shared_ptr<InterstitialViewModel> interstitial = std::make_shared<InterstitialViewModel>(store->meta);
};
DESCRIBED(StorePageCurrencyViewModel)

struct StorePageOffersViewModel final : ProductsPage<true> {
    using ProductsPage::ProductsPage;

    const std::shared_ptr<InterstitialViewModel> interstitial = std::make_shared<InterstitialViewModel>(store->meta);
};
DESCRIBED(StorePageOffersViewModel)

class StorePageDailyDealsViewModel final : public ProductsPage<false> {
public:
    using ProductsPage::ProductsPage;

    // Counts down to the next deals; none on an empty page.
    std::shared_ptr<TaskViewModel> updateTimer() const { return _updateTimer.value(); }

private:
    std::shared_ptr<TaskViewModel> FindUpdateTimer() const;

    const Query<TaskViewModel> _updateTimer{[this] { return FindUpdateTimer(); }, store->meta};
};
DESCRIBED(StorePageDailyDealsViewModel)

#define STORE_PAGE(Name, Base)                                                                                         \
    struct Name final : Base {                                                                                         \
        using Page = Base;                                                                                             \
        using Page::Page;                                                                                              \
    };                                                                                                                 \
    DESCRIBED(Name)
STORE_PAGE(StorePageEnergyViewModel, ProductsPage<false>)
STORE_PAGE(StorePageTrialsViewModel, ProductsPage<false>)
STORE_PAGE(StorePageExchangeEventViewModel, ProductsPage<true>)
STORE_PAGE(StorePageHordeEventViewModel, ProductsPage<true>)
STORE_PAGE(StorePageMysteryBoxesViewModel, GroupsPage<&StoreViewModelsFactory::GetProductGroup>)
STORE_PAGE(StorePagePersistentTokenViewModel, GroupsPage<&StoreViewModelsFactory::GetProductGroup>)
STORE_PAGE(StorePageQueueBoxesViewModel, GroupsPage<&StoreViewModelsFactory::GetQueueBoxProductGroup>)
#undef STORE_PAGE

} // namespace Kvd::Store::View
