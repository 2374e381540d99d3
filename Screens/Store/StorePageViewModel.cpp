#include "Screens/Store/StorePageViewModel.h"

#include "Screens/Store/StoreViewModelsFactory.h"
#include "Store/StoreUIModel.h"

namespace Kvd::Store::View {

DESCRIBE(AbstractStorePageViewModel, BASE(Mvvm::IVersioned) PROPERTIES(products, categoryRef, isEmpty, scrollIndex,
                                         isAnyProductHighlighted) IMMUTABLE(products, categoryRef))

AbstractStorePageViewModel::AbstractStorePageViewModel(
    StoreFactory factory, Ref<StoreCategoryRef> category, ProductFilter filter)
    : categoryRef(category), store(std::move(factory)), _filter(std::move(filter)) {
    store->scope->Resolve<IStoreUIModel>()->OnCategorySelect(category);
}

// With the rules' version, since `isEmpty` and the timer of the daily deals follow the catalogue.
int32_t AbstractStorePageViewModel::version() const { return store->version() + _scrollRequests; }

bool AbstractStorePageViewModel::isAnyProductHighlighted() const {
    return std::ranges::any_of(*products, [](const auto& product) { return product->isHighlighted(); });
}

void AbstractStorePageViewModel::ShowProduct(StoreProductId productId) {
    const Ref<StoreProductRef> wanted = store->catalog().GetProductRef(productId);
    const Ref<StoreProductGroupRef> group = wanted ? wanted->groupRef : nullptr;
    for (int32_t i = 0; i < products->Count(); i++) {
        const IStoreProductViewModel& entry = *(*products)[i];
        if (group ? entry.productRef()->groupRef != group : entry.productId() != productId) continue;
        scrollIndex = i;
        _scrollRequests++;
        return;
    }
}

List<StoreProductId> AbstractStorePageViewModel::GetCategoryProducts() const {
    List<StoreProductId> ids = store->catalog().GetCategoryProducts(categoryRef);
    if (_filter) ids.RemoveIf(std::not_fn(_filter));
    return ids;
}

List<StoreProductId> AbstractStorePageViewModel::GetSortedProducts(bool disabledLast) const {
    List<StoreProductId> ids = GetCategoryProducts();
    store->catalog().SortByOrder(ids);
    if (disabledLast)
        std::stable_partition(
            ids.begin(), ids.end(), [this](StoreProductId id) { return !store->catalog().IsDisabled(id); });
    return ids;
}

// The filter does not apply to groups.
List<Ref<StoreProductGroupRef>> AbstractStorePageViewModel::GetSortedGroups() const {
    const StoreCatalogRules& catalog = store->catalog();
    List<StoreProductId> firsts = catalog.GetCategoryProducts(categoryRef);
    Set<Ref<StoreProductGroupRef>> seen;
    firsts.RemoveIf([&](StoreProductId id) { return !seen.Add(catalog.GetProductRef(id)->groupRef); });
    catalog.SortByOrder(firsts);
    List<Ref<StoreProductGroupRef>> groups;
    for (const StoreProductId id : firsts) groups.Add(catalog.GetProductRef(id)->groupRef);
    return groups;
}

void AbstractStorePageViewModel::ListProducts(bool disabledLast) {
    products = Collection<IStoreProductViewModel>::element_type::Create([this, disabledLast] {
        return GetSortedProducts(disabledLast);
    }, [this](StoreProductId id) { return store->GetProduct(id); }, store->meta);
}

void AbstractStorePageViewModel::ListGroups(
    std::function<std::shared_ptr<IStoreProductViewModel>(Ref<StoreProductGroupRef>)> getProduct) {
    products = Collection<IStoreProductViewModel>::element_type::Create(
        [this] { return GetSortedGroups(); }, std::move(getProduct), store->meta);
}

} // namespace Kvd::Store::View
