#pragma once
#include "Current/Store.h"
#include "Records/Prices.h"
#include "Records/Store.h"
#include "Rules/PlayRules.h"
#include "Rules/Rows.h"

namespace Kvd::Store::Rules {

struct TimePeriod {
    DateTime startTime, endTime;
};

// Which products are on offer. A product is added by its catalogue, leaves into a cooldown, and may then be added again
// under a new id.
class StoreCatalogRules final : public IUpdateRules {
public:
    explicit StoreCatalogRules(PlayRules& rules);

    Ref<StoreSettingsRef> storeSettings() const;
    const List<Ref<StoreCategoryRef>>& GetMainCategories() const { return storeSettings()->mainCategories; }
    bool IsDebugProductIdsVisible() const { return _common->showDebugProductIds; }
    bool IsOfferPopupsSuppressed() const { return _common->suppressOfferPopups; }
    bool IsGamePlayPurchaseEnabled() const {
        return _rules.conditionRules.IsMet(storeSettings()->showGameplayPurchaseCondition);
    }
    bool IsGamePlayIapPurchaseEnabled() const {
        return _rules.conditionRules.IsMet(storeSettings()->showGameplayIapCondition);
    }

    List<StoreProductId> GetAvailableProducts() const {
        return IdsOf(_products.Where(&StoreProductState::status, StoreProductStatus::Added));
    }
    template<std::predicate<const StoreProductRef&> F> List<StoreProductId> GetAvailableProducts(F accepts) const {
        List<StoreProductId> ids;
        for (const Row& row : _products.Where(&StoreProductState::status, StoreProductStatus::Added))
            if (accepts(*row->productRef)) ids.Add(row.id());
        return ids;
    }
    List<StoreProductId> GetCategoryProducts(Ref<StoreCategoryRef> category) const {
        return GetAvailableProducts([&](const StoreProductRef& product) { return product.categoryRef == category; });
    }
    // Returns the group's offered products; for no group, those that have none.
    List<StoreProductId> GetGroupProducts(Ref<StoreProductGroupRef> group) const {
        return GetAvailableProducts([&](const StoreProductRef& product) { return product.groupRef == group; });
    }
    // Sorts by the `order` of the visual records, and is stable.
    void SortByOrder(List<StoreProductId>& products) const;
    // Removes all but the first product of each group. Products without a group stay.
    void KeepFirstOfEachGroup(List<StoreProductId>& products) const;
    // Includes the products on cooldown.
    List<StoreProductId> GetAllProducts() const { return IdsOf(_products.All()); }
    std::optional<StoreProductId> GetStoreProductIdByRef(Ref<StoreProductRef> product) const;
    // Returns the id only while the product is on offer.
    std::optional<StoreProductId> GetAvailableProductId(Ref<StoreProductRef> product) const;

    // Accepts an unknown id, like IsAvailable and GetProductRef; other queries throw for one.
    bool HasProduct(StoreProductId id) const { return bool(_products.Find(id)); }
    bool IsAvailable(StoreProductId id) const {
        return HasProduct(id) && _products.Get(id)->status == StoreProductStatus::Added;
    }
    Ref<StoreProductRef> GetProductRef(StoreProductId id) const {
        return HasProduct(id) ? _products.Get(id)->productRef : nullptr;
    }

    Ref<PriceBaseRef> GetPrice(StoreProductId id) const { return _products.Get(id)->productRef->price; }
    static Ref<PriceBaseRef> GetPrice(Ref<StoreProductRef> product) { return product->price; }
    const InventoryRewards& GetReward(StoreProductId id) const { return _products.Get(id)->productRef->reward; }
    DateTime GetCreationTime(StoreProductId id) const { return _rules.BegunAt(_products.Get(id)->creationDate); }
    // Returns whether the product is on offer but used up, typically by its purchase limit.
    bool IsDisabled(StoreProductId id) const;
    bool IsLocked(StoreProductId id) const;
    // The progress of the task that removes the product, and of the one that disables it; empty unless it is on offer.
    List<TaskProgress> GetTimerTaskProgress(StoreProductId id) const {
        return ProgressOf(id, &StoreProductState::removeTask);
    }
    List<TaskProgress> GetLimitTaskProgress(StoreProductId id) const {
        return ProgressOf(id, &StoreProductState::disableTask);
    }
    // Returns the first period in the product's enable condition, if any.
    static std::optional<TimePeriod> GetTimePeriod(Ref<StoreProductRef> product);

private:
    using Row = Tracked<StoreProductState>;

    void Update() override;

    Row Find(Ref<StoreProductRef> product) const { return _products.Find(&StoreProductState::productRef, product); }
    List<TaskProgress> ProgressOf(StoreProductId id, std::shared_ptr<Task> StoreProductState::* task) const;
    bool IsPriceBlocked(Ref<StoreProductRef> product) const;
    bool CanAdd(Ref<StoreProductRef> product) const;
    bool TryAdd(Ref<StoreProductRef> product);
    void Add(Ref<StoreProductRef> product);
    // Returns whether nothing ends the offer of the product now.
    bool CanStay(const Row& row) const;
    void ExpireProducts();
    void Roll(const StoreProductCatalogRef& catalog);
    void Roll(const StoreWeightedCatalogRef& catalog);
    void Roll(const StoreChainCatalogRef& chain);

    PlayRules& _rules;
    TrackedTable<StoreProductState> _products;
    Tracked<StoreCommonState> _common;
};

} // namespace Kvd::Store::Rules

using Kvd::Store::Rules::StoreCatalogRules;
using Kvd::Store::Rules::TimePeriod;
