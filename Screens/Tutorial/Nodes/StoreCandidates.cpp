/*
 * Looks through the store, talents, quests and weapons for something a lesson can use, and writes
 * it into fields that other nodes can read. Run() returns whether anything was found, so the
 * results should be read only after a success. Product searches share CacheFirst(), which filters
 * and ranks one store category and notes how often the chosen product had been bought by then. The
 * weapon search instead keeps the lowest price seen while it visits the rarities.
 */
#include "Records/Currencies.h"
#include "Records/Prices.h"
#include "Records/Quests.h"
#include "Records/RandomDrops.h"
#include "Records/Talents.h"
#include "Screens/Armory/WeaponUpgradeViewModels.h"
#include "Screens/Tutorial/Nodes/TutorialTasks.h"

// Actions that choose the product, talent, quest or weapon for a lesson. They fail when there is none.
namespace Kvd::Tutorial::BehaviourTree {

namespace {

// Returns the amount when the price consists of this item alone.
std::optional<int64_t> PriceIn(Ref<PriceBaseRef> price, Ref<InventoryRef> item) {
    // Other kinds of price, such as a free one, do not convert and end as no amount.
    const auto items = price.As<InventoryPriceRef>();
    // The count is checked before element 0 is read. A price of 300 coins gives 300 when coins are
    // asked for, while 300 coins plus one key gives nothing, as a single amount could not express
    // it.
    if (!items || items->inventoryPrice.Count() != 1) return std::nullopt;
    const InventoryItemCountPair only = items->inventoryPrice.GetItems()[0];
    return only.item == item ? std::optional(only.count) : std::nullopt;
}

// Takes the category as input and gives the product id and its bought count as output. Derived
// searches add only their own test of what is suitable.
struct ProductSearch : InstantAction {
    EntityRefId storeCategoryRef;
    std::optional<StoreProductId> cachedStoreProductId;
    std::optional<int32_t> cachedBoughtCount;

protected:
    // Caches the suitable product of the category that can be bought and is shown first. Among products of one order,
    // those of the group, and within it of the count, that comes first in the catalogue win.
    bool CacheFirst(const std::function<bool(const StoreProductRef&)>& isSuitable) {
        const List<StoreProductId> products = catalog().GetCategoryProducts(Record<StoreCategoryRef>(storeCategoryRef));
        // A smaller rank is shown earlier. Take products A, B and C of equal order, where A and C
        // share a group but differ in count. Their ranks are (order, 0, 0), (order, 1, 1) and
        // (order, 0, 2), so the sequence is A, C, B. If A cannot be bought, C wins although B
        // stands before it in the catalogue.
        const auto rank = [&](StoreProductId id) {
            const StoreProductRef& product = *catalog().GetProductRef(id);
            // Scans the whole category, including products that are unsuitable or cannot be
            // bought, because they still determine the place of their group. The product itself
            // matches, so the search always finds something.
            const auto firstOf = [&](bool sameCount) {
                return std::ranges::find_if(products, [&](StoreProductId otherId) {
                    const StoreProductRef& other = *catalog().GetProductRef(otherId);
                    return other.groupRef == product.groupRef &&
                           (!sameCount || other.visualRef->count == product.visualRef->count);
                });
            };
            // The last two parts are iterators into the same list, so comparing them compares
            // positions in the catalogue.
            return std::tuple(product.visualRef->order, firstOf(false), firstOf(true));
        };
        // Cleared first, since an id left from an earlier run would compete in the loop and make a
        // failed search look successful.
        cachedStoreProductId.reset();
        // The strict comparison leaves the earlier product in place when ranks are equal.
        for (const StoreProductId id : products)
            if (isSuitable(*catalog().GetProductRef(id)) && game().storeModel->CanBuy(id) == CanBuyErrorCode::None &&
                (!cachedStoreProductId || rank(id) < rank(*cachedStoreProductId)))
                cachedStoreProductId = id;
        // Noted at the time of choosing, so that a later purchase shows as a higher total in
        // BtTutorialIsProductIdBought.
        if (cachedStoreProductId) cachedBoughtCount = game().storeModel->GetTotalBoughtCount(*cachedStoreProductId);
        return cachedStoreProductId.has_value();
    }
};
DESCRIBE(ProductSearch, BASE(ActionTask) FIELDS(storeCategoryRef, cachedStoreProductId, cachedBoughtCount))

// Not used by the game.
struct BtTutorialCachePurchasableStoreProduct final : ProductSearch {
    bool Run() override {
        // Accepts every product, which leaves the category, CanBuy() and the rank to decide.
        return CacheFirst([](const StoreProductRef&) { return true; });
    }
};
DESCRIBE(BtTutorialCachePurchasableStoreProduct, BASE(ProductSearch))

// A product that sells the box for the currency, or for nothing.
struct BtTutorialCacheMysteryBox final : ProductSearch {
    EntityRefId randomDropCollectionRef, currencyRef;
    // Lets free products through in addition to those priced in the currency, not in place of
    // them.
    bool isFreePriceAllowed = false;
    // The chosen product as a record id, for nodes that identify products by record and not by
    // store id.
    std::optional<EntityRefId> cachedStoreProductRef;

    bool Run() override {
        // The currency may be left out; no record is then looked up, and PriceIn() compares with
        // null.
        const Ref<CurrencyRef> currency = currencyRef.IsEmpty() ? nullptr : Record<CurrencyRef>(currencyRef);
        const Ref<InventoryRef> box = Record<RandomDropCollectionRef>(randomDropCollectionRef);
        // CacheFirst() clears only the fields of the base class, so this one has to be cleared
        // here.
        cachedStoreProductRef.reset();
        // PriceIn() serves as a yes or no here: its result is true when it holds an amount, even
        // an amount of 0.
        const bool isFound = CacheFirst([&](const StoreProductRef& product) {
            return product.reward.Contains(box) &&
                   ((isFreePriceAllowed && product.price.As<FreePriceRef>()) || PriceIn(product.price, currency));
        });
        // The id is dereferenced only after a success, when it surely has a value.
        if (isFound) cachedStoreProductRef = catalog().GetProductRef(*cachedStoreProductId)->id;
        return isFound;
    }
};
DESCRIBE(BtTutorialCacheMysteryBox,
    BASE(ProductSearch) FIELDS(randomDropCollectionRef, currencyRef, isFreePriceAllowed, cachedStoreProductRef))

struct BtTutorialCacheFirstCommonTalent final : InstantAction {
    // Written only on success; a failed run leaves it as it was.
    EntityRefId talentRef;

    bool Run() override {
        const PlayerTalentsRules& talents = game().playerTalentsModel->rules;
        for (const PlayerTalentId talent : talents.GetAllPlayerTalents()) {
            // Takes the first talent, in the order of the rules, that has sorting order 1 and can
            // be purchased now. A blocked one is passed over and the search goes on.
            if (talents.GetTalentRef(talent)->sortingOrder != 1 ||
                talents.CanPurchaseTalent(talent) != CanPurchasePlayerTalentErrorCode::None)
                continue;
            talentRef = talents.GetTalentRef(talent)->id;
            return true;
        }
        return false;
    }
};
DESCRIBE(BtTutorialCacheFirstCommonTalent, BASE(ActionTask) FIELDS(talentRef))

// A quest of the first exchange event that can be claimed. A later one wins unless one of its two orders is greater.
struct BtTutorialCacheCompletedQuest final : InstantAction {
    EntityRefId questPoolsGroup;
    QuestId bbQuestId;

    bool Run() override {
        const ExchangeEventsRules& events = game().exchangeEventsModel->rules;
        const QuestRules& quests = game().questsModel->rules;
        const List<ExchangeEventId> all = events.GetAllEvents();
        // Needed before all[0] is read below.
        if (all.IsEmpty()) return false;
        const Ref<QuestPoolsGroupRef> group = Record<QuestPoolsGroupRef>(questPoolsGroup);
        std::optional<std::pair<int32_t, int32_t>> chosen; // the orders of the quest and of its pool
        for (const Ref<QuestPoolRef> pool : events.GetQuestPools(all[0])) {
            // Only pools of the requested group take part; a pool of another group is skipped with
            // all its quests.
            if (pool->poolGroupRef != group) continue;
            for (const QuestId quest : quests.GetQuestsOfPool(pool)) {
                const int32_t order = quests.GetQuestRef(quest)->order;
                if (quests.CanClaim(quest) != QuestClaimErrorCode::None) continue;
                // Both orders must be no greater than those of the chosen quest. After (2, 5),
                // another (2, 5) replaces it, but (1, 6) does not because of its pool, nor does
                // (3, 1) because of its quest. This is not a comparison of pairs, so the result
                // depends on the order of visiting.
                if (chosen && (chosen->first < order || chosen->second < pool->order)) continue;
                chosen = {order, pool->order};
                bbQuestId = quest;
            }
        }
        return chosen.has_value();
    }
};
DESCRIBE(BtTutorialCacheCompletedQuest, BASE(ActionTask) FIELDS(questPoolsGroup, bbQuestId))

// The cheapest rarity of an unlocked main weapon that is sold for the currency, whether or not the player has enough.
// Not used by the game.
struct BtTutorialTryCacheWeaponSkinRarityTutorialData final : InstantAction {
    EntityRefId currency;
    // Together with weaponSkinRarityRefId these describe one find, and Consider() writes all four
    // at once.
    EntityRefId weaponGroupRefId, weaponSkinRefId, storeProductRefId;
    WeaponSkinRarityRefId weaponSkinRarityRefId;

    bool Run() override {
        const Ref<CurrencyRef> currencyRef = Record<CurrencyRef>(currency);
        // Emptied first, so that a search without a result does not leave the group and skin of an
        // earlier one.
        weaponGroupRefId = weaponSkinRefId = {};
        List<WeaponSkinId> skins = armory().GetAllWeapons();
        // Sorts weapons by their group and keeps the given order within a group. This decides
        // ties, since the first of several equal prices wins.
        std::ranges::stable_sort(
            skins, {}, [&](WeaponSkinId skin) { return armory().GetSkinRef(skin)->groupRef->sortingOrder; });
        // The lowest accepted price so far, without a value until the first find. It therefore
        // also tells whether the search succeeded.
        std::optional<int64_t> cheapest;
        for (const WeaponSkinId skin : skins)
            if (armory().IsUnlocked(skin) && !armory().IsSideArm(skin))
                for (const WeaponSkinRarityRefId rarity : armory().GetRarities(skin))
                    for (const Ref<StoreProductRef> product : armory().GetRarityStoreProducts(rarity))
                        Consider(rarity, product, PriceIn(product->price, currencyRef), cheapest);
        return cheapest.has_value();
    }

private:
    // Takes the product over if it beats the cheapest so far, and otherwise changes nothing.
    void Consider(WeaponSkinRarityRefId rarity, Ref<StoreProductRef> product, std::optional<int64_t> price,
        std::optional<int64_t>& cheapest) {
        const std::optional<StoreProductId> id = catalog().GetStoreProductIdByRef(product);
        // Drops products not sold for the currency alone, those missing from the catalogue and
        // those that are not cheaper. Of the prices 300, 200 and 200, the second is kept, because
        // the third only equals it.
        if (!price || !id || (cheapest && *price >= *cheapest)) return;
        const CanBuyErrorCode answer = game().storeModel->CanBuy(*id);
        // Lack of funds is accepted, as the player may still earn the amount; every other obstacle
        // rules the product out.
        if (answer != CanBuyErrorCode::None && answer != CanBuyErrorCode::InsufficientFunds) return;
        // Lowered only after all tests, so a cheap product that cannot be bought does not shut out
        // a dearer one that can.
        cheapest = price;
        weaponSkinRarityRefId = rarity;
        storeProductRefId = product->id;
        weaponSkinRefId = armory().GetSkinRef(rarity.skinId)->id;
        weaponGroupRefId = armory().GetSkinRef(rarity.skinId)->groupRef->id;
    }
};
DESCRIBE(BtTutorialTryCacheWeaponSkinRarityTutorialData,
    BASE(ActionTask) FIELDS(currency, weaponGroupRefId, weaponSkinRefId, storeProductRefId, weaponSkinRarityRefId))

} // namespace

} // namespace Kvd::Tutorial::BehaviourTree
