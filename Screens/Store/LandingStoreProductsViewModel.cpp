/*
 * Builds the sorted list of products for the landing screen. GetShownProducts decides which ids
 * are listed and which member of a group survives, and the factory turns each id into a view
 * model. The comparison set in the constructor then orders those view models by LandingOrderOf,
 * separately from the catalogue order used for the ids.
 */
#include "Screens/Store/LandingStoreProductsViewModel.h"

#include "Screens/Store/StorePopups.h"

namespace Kvd::Store::View {

DESCRIBE(LandingStoreProductsViewModel, BASE(Mvvm::IVersioned) PROPERTIES(products) IMMUTABLE(products))

static auto LandingOrderOf(const IStoreProductViewModel& product) {
    const auto timer = product.removeTimer();
    // False sorts before true, so featured products come after the others, and timed ones before
    // untimed ones when the orders are equal. Among timed products, 1 hour left precedes 5 hours.
    // The id settles the remaining ties.
    return std::tuple(product.visualRef()->isFeatured, product.productRef()->categoryRef->order,
        product.visualRef()->order, !timer, timer ? timer->timeLeftSpan() : TimeSpan(), product.productId().id);
}

// The collection is initialised before _store, so its lambdas may run only once the constructor's
// body is reached.
LandingStoreProductsViewModel::LandingStoreProductsViewModel(StoreFactory store)
    : products(Collection<IStoreProductViewModel>::element_type::Create([this] { return GetShownProducts(); },
          [this](StoreProductId id) { return _store->GetSpecialProduct(id); }, store->meta)),
      _store(std::move(store)) {
    products->sortingComparison([](const auto& a, const auto& b) {
        const auto first = LandingOrderOf(*a), second = LandingOrderOf(*b);
        return first < second ? -1 : int32_t{second < first};
    });
}

List<StoreProductId> LandingStoreProductsViewModel::GetShownProducts() const {
    const StoreCatalogRules& catalog = _store->catalog();
    const auto& tokens = _store->meta->rules.Get<PersistentTokenRules>();
    List<StoreProductId> ids = catalog.GetAvailableProducts([&](const StoreProductRef& product) {
        if (!product.visualRef->showOnHud) return false;
        const auto token = FindTokenOf(product, tokens);
        // A persistent token's product is left out while that token is active; one with no token
        // found stays listed.
        return product.categoryRef->category != StoreCategory::PersistentToken || !token || !tokens.IsActive(*token);
    });
    ids.RemoveIf([&](StoreProductId id) { return catalog.IsDisabled(id); });
    // Sorting has to come first, because the next call keeps the first of each group.
    catalog.SortByOrder(ids);
    catalog.KeepFirstOfEachGroup(ids);
    return ids;
}

} // namespace Kvd::Store::View
