/*
 * Joins the store's rules, price plugins and local preferences behind one interface. Questions
 * about the catalogue and bought counts pass straight to the rules, while a product's price
 * selects the plugin that checks and sells it. Apart from the cached preference keys, the object
 * holds no changing state of its own.
 */
#pragma once
#include "DI/Scope.h"
#include "Inventory/InventoryModel.h"
#include "Rules/ILocalClientPrefs.h"
#include "Store/StorePricePlugin.h"

namespace Kvd::Store::Model {

// Hands each purchase to the plugin of its price, and keeps the badges in the player's local preferences.
class StoreModel final : public IStoreModel {
public:
    StoreModel(std::shared_ptr<MetaModel> meta, Jub::DI::Provider<StorePluginProvider> plugins,
        std::shared_ptr<ILocalClientPrefs> prefs, std::shared_ptr<InventoryModel> inventory,
        std::shared_ptr<IClientGameAnalytics> analytics);

    const StoreCatalogRules& catalogRules() const override { return _rules.catalog; }
    std::optional<StoreProductId> GetProductByReward(Ref<InventoryRef> item, StoreCategory category) const override;

    CanBuyErrorCode CanBuy(StoreProductId productId) const override;
    bool CanBuyAnyProductInCategory(Ref<StoreCategoryRef> category) const override;
    Async<bool> BuyAsync(StoreProductId productId) override;

    bool IsNew(StoreProductId productId) const override;
    bool IsNew(Ref<StoreCategoryRef> category) const override;
    bool IsNewAny() const override;
    void MarkAsShown(StoreProductId productId) override;
    void MarkAsShown(Ref<StoreCategoryRef> category) override;

    int32_t GetTotalBoughtCount(StoreProductId productId) const override {
        return GetTotalBoughtCount(catalogRules().GetProductRef(productId));
    }
    int32_t GetTotalBoughtCount(Ref<StoreProductRef> product) const override {
        return _rules.GetTotalBoughtCount(product);
    }
    bool IsGamePlayPurchaseEnabled() const override { return catalogRules().IsGamePlayPurchaseEnabled(); }
    bool IsGamePlayPurchaseEnabledForProduct(StoreProductId productId) const override {
        // With the store-wide switch off, the answer is false without a plugin lookup.
        return IsGamePlayPurchaseEnabled() && PluginOf(productId).CanPurchaseInGamePlay();
    }

private:
    // The provider is called at each use and not in the constructor, so building the model does
    // not need the plugins yet.
    IStorePricePlugin& PluginOf(StoreProductId productId) const {
        return _plugins()->GetPlugin(catalogRules().GetPrice(productId));
    }
    // A mask is a set of BadgeTypes.
    int32_t ProductBadges(const StoreCategoryRef& category) const;
    int32_t CategoryBadges(const StoreCategoryRef& category) const;
    bool HasAnyBadge(StoreProductId productId, int32_t mask) const;
    bool HasBadge(StoreProductId productId, BadgeTypes badge) const;
    bool HasFreeStep(const StoreChainCatalogRef& chain) const;
    bool IsSeenSinceOffered(StoreProductId productId) const;
    // Returns whether a time was written. It does not notify, so that a caller marking many
    // products can send one notification at the end.
    bool TryMarkAsSeen(StoreProductId productId, int32_t mask);
    const String& KeyOf(StoreProductId productId) const;

    const std::shared_ptr<MetaModel> _meta;
    // Must stay declared after _meta: members are initialised in declaration order, and this
    // reference is taken from _meta.
    const StoreRules& _rules;
    const Jub::DI::Provider<StorePluginProvider> _plugins;
    const std::shared_ptr<ILocalClientPrefs> _prefs;
    const std::shared_ptr<InventoryModel> _inventory;
    const std::shared_ptr<IClientGameAnalytics> _analytics;
    // Filled by KeyOf, a const method, hence mutable. Entries are never removed, so a key once
    // built can be read without another catalogue lookup.
    mutable Map<StoreProductId, String> _keys;
};

} // namespace Kvd::Store::Model
