#include "Screens/Store/StoreProductGroupViewModel.h"

namespace Kvd::Store::View {

DESCRIBE(StoreProductGroupViewModel, BASE(IStoreProductViewModel) PROPERTIES(groupProducts, sampleProduct))

StoreProductGroupViewModel::StoreProductGroupViewModel(
    StoreFactory factory, Ref<StoreProductGroupRef> group, StoreViewModelsFactory::OnBuyProduct onBuy)
    : AbstractProductGroupViewModel(std::move(factory), group, std::move(onBuy)),
      groupProducts(Collection<IStoreProductViewModel>::element_type::Create(
          [this] { return PickVariants(); }, [this](StoreProductId id) { return MakeProduct(id); }, store->meta)),
      _removeTimer([this] { return FindRemoveTimer(); }, store->meta), _badgeVisible([this] {
          return std::ranges::any_of(GetProducts(), [this](StoreProductId id) { return store->storeModel->IsNew(id); });
      }, store->meta) {}

bool StoreProductGroupViewModel::isHighlighted() const {
    return std::ranges::any_of(GetProducts(), [this](StoreProductId id) { return store->IsHighlighted(id); });
}

List<StoreProductId> StoreProductGroupViewModel::PickVariants() const {
    const StoreCatalogRules& catalog = store->catalog();
    Map<String, List<StoreProductId>> subGroups;
    for (const StoreProductId id : GetProducts()) {
        const Ref<StoreProductRef> product = catalog.GetProductRef(id);
        const bool isGift = product->price.As<AdsPriceRef>() || product->price.As<FreePriceRef>();
        if (isGift && catalog.IsDisabled(id)) continue;
        const String key = product->visualRef->subGroupingKey.IsNull() ? "" : product->visualRef->subGroupingKey;
        if (!subGroups.Contains(key)) subGroups.Add(key, {});
        subGroups.Get(key).Add(id);
    }

    List<StoreProductId> picks;
    for (auto& [key, products] : subGroups) {
        catalog.SortByOrder(products);
        const auto affordable = std::ranges::find_if(
            products, [this](StoreProductId id) { return store->storeModel->CanBuy(id) == CanBuyErrorCode::None; });
        picks.Add(affordable == products.end() ? products.Last() : *affordable);
    }
    const auto keyOf = [&](StoreProductId id) {
        const StoreProductVisualRef& visual = *catalog.GetProductRef(id)->visualRef;
        return std::pair(visual.count, visual.order);
    };
    picks.Sort([&](StoreProductId a, StoreProductId b) { return keyOf(a) < keyOf(b); });
    return picks;
}

std::shared_ptr<TaskViewModel> StoreProductGroupViewModel::FindRemoveTimer() const {
    for (const StoreProductId id : GetProducts()) {
        const StoreProductVisualRef& visual = *store->catalog().GetProductRef(id)->visualRef;
        if (visual.showTimerOnlyOnDisable && !store->catalog().IsDisabled(id)) continue;
        if (auto timer = store->GetTimer(id, visual.timerTask)) return timer;
    }
    return nullptr;
}

} // namespace Kvd::Store::View
