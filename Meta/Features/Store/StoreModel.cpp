/*
 * Finds products by reward, checks and starts purchases, and decides which products and categories
 * show a badge. Checks and purchases go to the plugin that matches the product's price. A badge
 * question becomes a bit mask chosen by category and platform, and each badge in the mask is then
 * tested against the catalogue, the price check or a time saved in the local preferences. Marking
 * as shown writes that time under the same key the badge tests read, and reports a change only if
 * something was written.
 */
#include "Store/StoreModel.h"

#include "Current/GameState.h"
#include "Records/Currencies.h"
#include "Records/PlayerConditions.h"
#include "Rules/MetaScopeEntry.h"
#include "Store/StoreUIModel.h"

namespace Kvd::Store::Model {

DESCRIBE(CanBuyErrorCode, VALUES(None, InvalidProduct, InsufficientFunds, CantGiveReward, IapLoading, Network,
                              Unavailable, Locked, AdNotReady, Unknown, Processing))

static const MetaScopeEntry storeModelRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Bind<IStoreModel, StoreModel>();
    scope.Bind<IStoreUIModel>();
});

StoreModel::StoreModel(std::shared_ptr<MetaModel> meta, Jub::DI::Provider<StorePluginProvider> plugins,
    std::shared_ptr<ILocalClientPrefs> prefs, std::shared_ptr<InventoryModel> inventory,
    std::shared_ptr<IClientGameAnalytics> analytics)
    : _meta(std::move(meta)), _rules(_meta->rules.Get<StoreRules>()), _plugins(std::move(plugins)),
      _prefs(std::move(prefs)), _inventory(std::move(inventory)), _analytics(std::move(analytics)) {}

// Returns nothing for a null item or when no product matches. If all matches are disabled, the
// first of them in catalogue order is still returned.
std::optional<StoreProductId> StoreModel::GetProductByReward(Ref<InventoryRef> item, StoreCategory category) const {
    if (!item) return {};
    const StoreCatalogRules& catalog = catalogRules();
    List<StoreProductId> products = catalog.GetAvailableProducts([&](const StoreProductRef& product) {
        // None stands for the main categories together, so a product outside them is found only
        // when its own category is asked for.
        const bool isListed = category == StoreCategory::None
                                  ? catalog.GetMainCategories().Contains(product.categoryRef)
                                  : product.categoryRef && product.categoryRef->category == category;
        return isListed && _inventory->CanDropFrom(product.reward, item);
    });
    catalog.SortByOrder(products);
    // The partition is stable, so the order set by SortByOrder survives in both halves: A
    // (disabled), B, C becomes B, C, A, and B is returned.
    std::ranges::stable_partition(products, [&](StoreProductId id) { return !catalog.IsDisabled(id); });
    return products.IsEmpty() ? std::nullopt : std::optional(products[0]);
}

CanBuyErrorCode StoreModel::CanBuy(StoreProductId productId) const {
    // The catalogue is asked first because the plugin is chosen by the product's price.
    return catalogRules().HasProduct(productId) ? PluginOf(productId).CanBuy(productId) : CanBuyErrorCode::Unavailable;
}

bool StoreModel::CanBuyAnyProductInCategory(Ref<StoreCategoryRef> category) const {
    return std::ranges::any_of(catalogRules().GetCategoryProducts(category),
        [this](StoreProductId id) { return CanBuy(id) == CanBuyErrorCode::None; });
}

Async<bool> StoreModel::BuyAsync(StoreProductId productId) {
    if (!catalogRules().HasProduct(productId)) co_return false;
    co_return co_await PluginOf(productId).Buy(productId);
}

int32_t StoreModel::ProductBadges(const StoreCategoryRef& category) const {
    // iOS has masks of its own, so the same category can show different badges there.
    const bool isIos = _meta->rules.gameState->currentPlatform == Platform::Ios;
    return static_cast<int32_t>(isIos ? category.productBadgesIOS : category.productBadges);
}

int32_t StoreModel::CategoryBadges(const StoreCategoryRef& category) const {
    const bool isIos = _meta->rules.gameState->currentPlatform == Platform::Ios;
    return static_cast<int32_t>(isIos ? category.categoryBadgesIOS : category.categoryBadges);
}

bool StoreModel::IsNew(StoreProductId productId) const {
    const Ref<StoreProductRef> product = catalogRules().GetProductRef(productId);
    return product && product->categoryRef && HasAnyBadge(productId, ProductBadges(*product->categoryRef));
}

bool StoreModel::IsNew(Ref<StoreCategoryRef> category) const {
    // Products are tested with the category's mask, not with their own, so a category can show a
    // badge that none of its products shows.
    return std::ranges::any_of(catalogRules().GetCategoryProducts(category),
        [&](StoreProductId id) { return HasAnyBadge(id, CategoryBadges(*category)); });
}

bool StoreModel::IsNewAny() const {
    return std::ranges::any_of(
        catalogRules().GetMainCategories(), [this](Ref<StoreCategoryRef> category) { return IsNew(category); });
}

void StoreModel::MarkAsShown(StoreProductId productId) {
    const Ref<StoreProductRef> product = catalogRules().GetProductRef(productId);
    if (product && product->categoryRef && TryMarkAsSeen(productId, ProductBadges(*product->categoryRef)))
        _meta->NotifyChanged();
}

void StoreModel::MarkAsShown(Ref<StoreCategoryRef> category) {
    bool isAnyMarked = false;
    for (const StoreProductId id : catalogRules().GetCategoryProducts(category)) {
        // Bits that the products show themselves are taken out: with a category mask of 6 and a
        // product mask of 2, only 4 can cause a write. The |= still runs the call for each
        // product, where a short-circuiting || would stop after the first success.
        isAnyMarked |= TryMarkAsSeen(id, CategoryBadges(*category) & ~ProductBadges(*category));
        if (catalogRules().GetPrice(id).As<OfferwallPriceRef>())
            _analytics->LogAdOfferOfferwall(catalogRules().GetProductRef(id));
    }
    if (isAnyMarked) _meta->NotifyChanged();
}

bool StoreModel::TryMarkAsSeen(StoreProductId productId, int32_t mask) {
    const auto removable = static_cast<int32_t>(catalogRules().storeSettings()->removableBadges);
    // Nothing is written unless a removable badge from the mask is showing now. With a mask of 6
    // and removable badges of 4, only 4 is tested.
    if (!HasAnyBadge(productId, mask & removable)) return false;
    _prefs->SetLong(KeyOf(productId), _meta->rules.utcTime().UnixMilliseconds());
    return true;
}

bool StoreModel::HasAnyBadge(StoreProductId productId, int32_t mask) const {
    using enum BadgeTypes;
    // The mask is tested before HasBadge, so the price and preference checks run only for badges
    // that were asked for.
    return std::ranges::any_of(std::array{Free, New, Periodic, CanBuy, Ad, FreeChain, NewOfferwallSale},
        [&](BadgeTypes badge) { return (mask & static_cast<int32_t>(badge)) && HasBadge(productId, badge); });
}

bool StoreModel::HasBadge(StoreProductId productId, BadgeTypes badge) const {
    // The product must still be known to the catalogue, because its record is dereferenced here.
    const StoreProductRef& product = *catalogRules().GetProductRef(productId);
    const auto canBuy = [&] { return CanBuy(productId) == CanBuyErrorCode::None; };
    switch (badge) {
    case BadgeTypes::None: return false;
    case BadgeTypes::Free: return product.price.As<FreePriceRef>() && canBuy();
    // Goes away once a time is saved under the key, whereas Periodic comes back when the product
    // is offered anew.
    case BadgeTypes::New: return !_prefs->HasKey(KeyOf(productId));
    case BadgeTypes::Periodic: return !IsSeenSinceOffered(productId);
    case BadgeTypes::CanBuy: {
        const auto price = product.price.As<InventoryPriceRef>();
        const auto isInPrice = [&](Ref<InventoryRef> item) { return price->inventoryPrice.items.Contains(item); };
        // The null test must stay in front, because isInPrice dereferences the price. One listed
        // currency in the price is enough.
        return price && std::ranges::any_of(catalogRules().storeSettings()->badgeCanBuyCurrencies, isInPrice) &&
               canBuy();
    }
    case BadgeTypes::Ad: return product.price.As<AdsPriceRef>() && canBuy();
    case BadgeTypes::FreeChain: {
        const auto chain = product.catalogRef.As<StoreChainCatalogRef>();
        return chain && HasFreeStep(*chain);
    }
    case BadgeTypes::NewOfferwallSale:
        return product.price.As<OfferwallPriceRef>() && product.visualRef->count > 1 && !IsSeenSinceOffered(productId);
    }
    return false;
}

bool StoreModel::HasFreeStep(const StoreChainCatalogRef& chain) const {
    return std::ranges::any_of(chain.products, [this](Ref<StoreProductRef> step) {
        // A step counts only while it is available, free, unlocked and enabled. CanBuy is not
        // asked, and one such step gives the whole chain its badge.
        const std::optional<StoreProductId> id = catalogRules().GetAvailableProductId(step);
        return id && step->price.As<FreePriceRef>() && !catalogRules().IsLocked(*id) && !catalogRules().IsDisabled(*id);
    });
}

bool StoreModel::IsSeenSinceOffered(StoreProductId productId) const {
    const String& key = KeyOf(productId);
    // The saved time goes through BegunAt before the comparison. A result of 10:00 against a
    // creation time of 12:00 means not seen, and equal times mean seen. A missing key also means
    // not seen.
    return _prefs->HasKey(key) && _meta->rules.BegunAt(DateTime::FromUnixMilliseconds(_prefs->GetLong(key))) >=
                                      catalogRules().GetCreationTime(productId);
}

// The products of a group share one key, which outlasts their ids.
const String& StoreModel::KeyOf(StoreProductId productId) const {
    if (!_keys.Contains(productId)) {
        const Ref<StoreProductGroupRef> group = catalogRules().GetProductRef(productId)->groupRef;
        // A product with id 7 and no group gets IsNew7. With a group, the group's id is used
        // instead, so seeing one product also marks the others in its group.
        _keys.Add(productId, group ? "IsNewGroup" + group->id.id : Format("IsNew{0}", productId.id));
    }
    return _keys.Get(productId);
}

} // namespace Kvd::Store::Model
