#pragma once
#include "Rules/ClientGameAnalytics.h"
#include "Store/IStoreModel.h"
#include "Store/StoreServerProtocol.h"
#include "Text/Format.h"

namespace Kvd::Store::Model {

// Takes one kind of price.
class IStorePricePlugin {
public:
    virtual ~IStorePricePlugin() = default;

    virtual bool CanPurchaseInGamePlay() const = 0;
    // Returns whether the product was paid for; false at once unless `CanBuy` returns None.
    virtual Async<bool> Buy(StoreProductId productId) = 0;
    virtual CanBuyErrorCode CanBuy(StoreProductId productId) const = 0;
};

// Finds the plugin of a price by the exact class of its record.
class StorePluginProvider final {
public:
    template<std::derived_from<PriceBaseRef> TPrice> void Add(std::shared_ptr<IStorePricePlugin> plugin) {
        _plugins.Add(&TypeOf<TPrice>(), std::move(plugin));
    }
    // Throws for a price without a plugin.
    IStorePricePlugin& GetPlugin(Ref<PriceBaseRef> price) const {
        if (const auto* plugin = _plugins.Find(&TypeOf(*price))) return **plugin;
        throw InvalidOperationException(
            Format("No plugin for priceRef {0} of type {1}", price->id, TypeOf(*price).name));
    }

private:
    Map<const Type*, std::shared_ptr<IStorePricePlugin>> _plugins;
};
using IStorePluginProvider = StorePluginProvider;

// Checks what all prices share: the product is offered, unlocked and not used up.
template<std::derived_from<PriceBaseRef> TPrice> class AbstractStorePricePlugin : public IStorePricePlugin {
public:
    Async<bool> Buy(StoreProductId productId) final {
        if (CanBuy(productId) != CanBuyErrorCode::None) co_return false;
        co_return co_await StartBuyTransaction(productId);
    }
    CanBuyErrorCode CanBuy(StoreProductId productId) const final {
        if (!catalogRules.IsAvailable(productId)) return CanBuyErrorCode::InvalidProduct;
        if (catalogRules.IsLocked(productId)) return CanBuyErrorCode::Locked;
        if (catalogRules.IsDisabled(productId)) return CanBuyErrorCode::Unavailable;
        return CanTakePrice(PriceOf(productId));
    }

    TaskScope& GetTaskScope() const { return tasks; }

protected:
    AbstractStorePricePlugin(std::shared_ptr<MetaModel> model, std::shared_ptr<IClientGameAnalytics> analytics)
        : meta(std::move(model)), analytics(std::move(analytics)), store(meta->Get<StoreServerProtocol>()),
          catalogRules(store.rules.catalog) {}

    virtual Async<bool> StartBuyTransaction(StoreProductId productId) = 0;
    virtual CanBuyErrorCode CanTakePrice(const TPrice& price) const = 0;

    const TPrice& PriceOf(StoreProductId productId) const {
        const Ref<PriceBaseRef> price = catalogRules.GetPrice(productId);
        if (const Ref<TPrice> typed = price.As<TPrice>()) return *typed;
        throw InvalidOperationException(
            Format("Invalid price type passed {0}, expected {1}", TypeOf(*price).name, TypeOf<TPrice>().name));
    }
    StorePendingRewardAnalyticsData AnalyticsDataOf(StoreProductId productId, const String& transactionId = {}) const {
        const Ref<StoreProductRef> product = catalogRules.GetProductRef(productId);
        return {.transactionId = transactionId,
            .storeProductRef = WeakRef(product),
            .storeCategoryRef = product->categoryRef ? WeakRef(product->categoryRef) : WeakRef<StoreCategoryRef>(),
            .ecoSource = analytics->GetEcoSource(productId),
            .source = StorePendingRewardSource::Store,
            .distributionTag = product->distributionTag,
            .contentTag = product->contentTag};
    }

    const std::shared_ptr<MetaModel> meta;
    const std::shared_ptr<IClientGameAnalytics> analytics;
    const StoreServerProtocol& store;
    const StoreCatalogRules& catalogRules;
    mutable TaskScope tasks;
};

} // namespace Kvd::Store::Model

using Kvd::Store::Model::AbstractStorePricePlugin;
using Kvd::Store::Model::IStorePluginProvider;
