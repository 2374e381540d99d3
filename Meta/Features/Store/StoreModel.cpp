#include "Store/StoreModel.h"

#include "Current/Store.h"
#include "Rules/MetaModel.h"
#include "Rules/MetaRegistration.h"

namespace Kvd::Store::Model {

DESCRIBE(CanBuyErrorCode, VALUES(None, InvalidProduct, InsufficientFunds, CantGiveReward, IapLoading, Network,
                              Unavailable, Locked, AdNotReady, Unknown, Processing))

namespace {

// Knows what was bought before; nobody takes a price for more.
class StoreModel final : public IStoreModel {
public:
    explicit StoreModel(std::shared_ptr<MetaModel> meta)
        : _products(meta->rules.state), _trackers(meta->rules.state), _meta(std::move(meta)) {}

    std::optional<StoreProductId> GetStoreProductIdByRef(Ref<StoreProductRef> product) const override {
        const auto row = _products.Find(&StoreProductState::productRef, product);
        return row ? std::optional(row.id()) : std::nullopt;
    }
    CanBuyErrorCode CanBuy(StoreProductId) const override { return CanBuyErrorCode::Unavailable; }
    void Buy(StoreProductId) override {}
    int32_t GetTotalBoughtCount(StoreProductId productId) const override {
        const Ref<StoreProductRef> product = _products.Get(productId)->productRef;
        return _trackers.GetOrDefault(&StoreProductTrackerState::productRef, product).totalBoughtCount;
    }

private:
    TrackedTable<StoreProductState> _products;
    TrackedTable<StoreProductTrackerState> _trackers;
    std::shared_ptr<MetaModel> _meta;
};

const MetaRegistration storeModelRegistration(
    [](Jub::DI::IScopeConfiguration& scope) { scope.Bind<IStoreModel, StoreModel>(); });

} // namespace
} // namespace Kvd::Store::Model
