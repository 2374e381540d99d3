#pragma once
#include "Screens/Store/StoreProductViewModel.h"

namespace Kvd::Store::View {

// Returns whether a page lists the product. An empty function lists all.
using ProductFilter = std::function<bool(StoreProductId)>;

// The products of one category, in the order in which the player sees them. A kind of page says which entries it has.
class AbstractStorePageViewModel : public Mvvm::IVersioned {
public:
    int32_t version() const override;

    bool isEmpty() const { return products->Count() == 0; }
    bool isAnyProductHighlighted() const;
    // Asks the view to scroll to the product, or to the entry of its group. Does nothing when neither is listed.
    void ShowProduct(StoreProductId productId);

    const Ref<StoreCategoryRef> categoryRef;
    Collection<IStoreProductViewModel> products;
    int32_t scrollIndex = -1;

protected:
    AbstractStorePageViewModel(StoreFactory store, Ref<StoreCategoryRef> category, ProductFilter filter);

    // Returns the offered products of the category that pass the filter, in the catalogue's order.
    List<StoreProductId> GetCategoryProducts() const;
    // A subclass calls one of these two in its constructor.
    void ListProducts(bool disabledLast);
    void ListGroups(std::function<std::shared_ptr<IStoreProductViewModel>(Ref<StoreProductGroupRef>)> getProduct);

    const StoreFactory store;

private:
    List<StoreProductId> GetSortedProducts(bool disabledLast) const;
    List<Ref<StoreProductGroupRef>> GetSortedGroups() const;

    const ProductFilter _filter;
    int32_t _scrollRequests = 0;
};
DESCRIBED(AbstractStorePageViewModel)
using IStorePageViewModel = AbstractStorePageViewModel;

} // namespace Kvd::Store::View

using Kvd::Store::View::IStorePageViewModel;
