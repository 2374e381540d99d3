/*
 * Forwards a card's questions to the view model of one chosen product. Reads go through Shown, a
 * query that takes an id from Choose and a view model from MakeProduct. Choose hands the group's
 * current products to the subclass's Pick and remembers the answer for when the list is empty. A
 * purchase travels the other way, from the product's buy callback to OnBuy and on to the callback
 * given at construction.
 */
#pragma once
#include "Screens/Store/StoreViewModelsFactory.h"

namespace Kvd::Store::View {

// Shows a group of products as one card, and answers for it through one of them. When the group's last product has
// left the catalogue, it keeps answering through the one that it had.
class AbstractProductGroupViewModel : public IStoreProductViewModel {
public:
    int32_t version() const override { return store->version(); }

    StoreProductId productId() const override { return Shown()->productId(); }
    Ref<StoreProductRef> productRef() const override { return Shown()->productRef(); }
    Collection<StoreProductInventoryRewardViewModel> rewards() const override { return Shown()->rewards(); }
    std::shared_ptr<InventoryItemCountPairViewModel> firstReward() const override { return Shown()->firstReward(); }
    std::shared_ptr<StoreBuyButtonViewModel> buyButton() const override { return Shown()->buyButton(); }
    std::shared_ptr<TaskViewModel> removeTimer() const override { return Shown()->removeTimer(); }
    std::shared_ptr<TaskViewModel> purchaseLimit() const override { return Shown()->purchaseLimit(); }
    std::shared_ptr<PityCounterViewModel> mainPityCounter() const override { return Shown()->mainPityCounter(); }
    std::shared_ptr<PityCounterViewModel> altPityCounter() const override { return Shown()->altPityCounter(); }

    bool isDisabled() const override { return Shown()->isDisabled(); }
    bool isLocked() const override { return Shown()->isLocked(); }
    bool isHighlighted() const override { return Shown()->isHighlighted(); }
    bool isOtherInGroupHighlighted() const override { return false; }
    bool badgeVisible() const override { return Shown()->badgeVisible(); }
    bool IsDebugProductIdsVisible() const override { return store->catalog().IsDebugProductIdsVisible(); }

    void MarkAsShown() override {
        // The card stands for the whole group, so the products that it doesn't display are marked
        // along with the chosen one.
        for (const StoreProductId id : GetProducts()) store->storeModel->MarkAsShown(id);
    }
    void LocateProduct() override { Shown()->LocateProduct(); }

protected:
    // The query's lambdas lead to the pure virtual Pick, so nothing may evaluate Shown until the
    // subclass is under construction.
    AbstractProductGroupViewModel(
        StoreFactory factory, Ref<StoreProductGroupRef> group, StoreViewModelsFactory::OnBuyProduct onBuy)
        : store(std::move(factory)), _group(group), _onBuy(std::move(onBuy)),
          _shown([this] { return Choose(); }, [this](StoreProductId id) { return MakeProduct(id); }, store->meta) {}

    // Picks the product that stands for the group, from a list that is not empty.
    virtual StoreProductId Pick(List<StoreProductId> products) const = 0;
    virtual void OnBuy(StoreProductId productId) const {
        if (_onBuy) _onBuy(productId);
    }

    List<StoreProductId> GetProducts() const { return store->catalog().GetGroupProducts(_group); }
    const std::shared_ptr<IStoreProductViewModel>& Shown() const { return _shown.value(); }
    std::shared_ptr<IStoreProductViewModel> MakeProduct(StoreProductId id) const {
        // The callback holds a plain this, so it may run only while this group exists. It goes
        // through the virtual OnBuy, so a subclass can redirect the purchase.
        return store->GetProduct(id, [this, id] { OnBuy(id); });
    }

    const StoreFactory store;

private:
    StoreProductId Choose() const {
        // An empty list leaves _shownId as it was, which also keeps Pick's promise of a list with
        // entries.
        if (List<StoreProductId> products = GetProducts(); !products.IsEmpty()) _shownId = Pick(std::move(products));
        // Reached with no id only if the group has had no products at any evaluation so far.
        if (!_shownId) throw InvalidOperationException("The group has no product on offer.");
        return *_shownId;
    }

    const Ref<StoreProductGroupRef> _group;
    const StoreViewModelsFactory::OnBuyProduct _onBuy;
    // Mutable because Choose is const yet has to remember its last pick.
    mutable std::optional<StoreProductId> _shownId;
    const Query<IStoreProductViewModel> _shown;
};

} // namespace Kvd::Store::View
