#pragma once
#include "Store/IStoreModel.h"

namespace Kvd::Store::Model {

// A store that sells nothing, for a match without the meta game. What needs a product throws. Not used by the game.
class StubStoreModel : public IStoreModel {
public:
    void catalogRules(const StoreCatalogRules* catalog) { _catalog = catalog; }
    const StoreCatalogRules& catalogRules() const override {
        if (!_catalog) throw NullReferenceException();
        return *_catalog;
    }
    std::optional<StoreProductId> GetProductByReward(Ref<InventoryRef>, StoreCategory) const override { return {}; }
    bool IsGamePlayPurchaseEnabled() const override { return false; }
    bool IsGamePlayPurchaseEnabledForProduct(StoreProductId) const override { return false; }

    CanBuyErrorCode CanBuy(StoreProductId) const override { Refuse(); }
    bool CanBuyAnyProductInCategory(Ref<StoreCategoryRef>) const override { Refuse(); }
    Async<bool> BuyAsync(StoreProductId) override { Refuse(); }
    bool IsNew(StoreProductId) const override { Refuse(); }
    bool IsNew(Ref<StoreCategoryRef>) const override { Refuse(); }
    bool IsNewAny() const override { Refuse(); }
    void MarkAsShown(StoreProductId) override { Refuse(); }
    void MarkAsShown(Ref<StoreCategoryRef>) override { Refuse(); }
    int32_t GetTotalBoughtCount(StoreProductId) const override { Refuse(); }
    int32_t GetTotalBoughtCount(Ref<StoreProductRef>) const override { Refuse(); }

private:
    [[noreturn]] static void Refuse() { throw NotSupportedException("There is no store."); }

    const StoreCatalogRules* _catalog = nullptr;
};

} // namespace Kvd::Store::Model

using Kvd::Store::Model::StubStoreModel;
