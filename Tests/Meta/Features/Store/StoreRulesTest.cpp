#include "Features/PlayedGame.h"
#include "Heroes/HeroesRules.h"
#include "Inventory/InventoryModel.h"
#include "Records/Advertising.h"
#include "Records/Armory.h"
#include "Records/Currencies.h"
#include "Records/FindItem.h"
#include "Records/Heroes.h"
#include "Rules/Currencies/CurrencyRules.h"
#include "Store/StorePendingRewardsModel.h"
#include "Store/StoreServerProtocol.h"
#include "Support/ExpectedLog.h"

namespace Kvd::Test {

namespace {

class Purchases : public PlayedGame {
protected:
    StoreProductId Product(const char* id) {
        return store.catalog.GetStoreProductIdByRef(Record<StoreProductRef>(id)).value();
    }
    String IapOf(const char* product) {
        return Record<StoreProductRef>(product)->price.As<IapPriceRef>()->iapRef->productId;
    }

    StoreRules& store = rules->Get<StoreRules>();
    StorePendingRewardsRules& pending = rules->Get<StorePendingRewardsRules>();
};

} // namespace

TEST_F(Purchases, NeedTheKindOfPriceThatTheProductHas) {
    const int32_t version = rules->version();
    for (const char* product : {"product_amber_1", "product_suitcase", "product_energy_ads"})
        EXPECT_ANY_THROW(store.BuyForFree(Product(product), "free", {})) << product;
    EXPECT_ANY_THROW(store.BuyForInventory(Product("product_amber_1"), "items", {}));
    EXPECT_ANY_THROW(store.BeginBuyForAds(Product("product_amber_1"), {}));
    EXPECT_EQ(rules->version(), version);
}

TEST_F(Purchases, ForMoneyArePaidOnlyAfterTheirPaymentAndOnce) {
    const Tests::ExpectedLog log{"Probably duplicated call to EndBuyForIap"};
    const int64_t before = Balance("hc");
    const String iap = IapOf("product_amber_1");
    const StorePendingRewardId reward = store.BeginBuyForIap(Product("product_amber_1"), iap, {});
    EXPECT_ANY_THROW(pending.ConsumePendingReward(reward));
    store.EndBuyForIap(reward, "receipt", now, iap);
    store.EndBuyForIap(reward, "receipt", now, iap);
    EXPECT_EQ(store.GetTotalBoughtCount(Record<StoreProductRef>("product_amber_1")), 1);
    pending.ConsumePendingReward(reward);
    EXPECT_ANY_THROW(pending.ConsumePendingReward(reward));
    EXPECT_EQ(Balance("hc"), before + 100);
}

TEST_F(Purchases, ForMoneyAreNotValidatedByAnAdvert) {
    const StorePendingRewardId reward = store.BeginBuyForIap(Product("product_amber_1"), IapOf("product_amber_1"), {});
    const AdShowId show = rules->Get<AdShowRules>().BeginAdShow(Record<AdPlacementRef>("ad_energy"), reward);
    try {
        store.EndBuyForAds(show, true, "advert", {});
    } catch (const InvalidOperationException&) {
    }
    EXPECT_FALSE(pending.HasValidatedReward());
}

TEST_F(Purchases, ForAnAdvertAreSkippedOnlyWithTheToken) {
    EXPECT_ANY_THROW(store.BuyForAdsWithSkip(Product("product_energy_ads"), {.transactionId = "skip"}));
    EXPECT_TRUE(pending.GetIds().IsEmpty());
    rules->inventory.Give(Record<StoreProductRef>("product_ads_skip")->reward);
    store.BuyForAdsWithSkip(Product("product_energy_ads"), {.transactionId = "skip"});
    EXPECT_TRUE(pending.HasValidatedReward());
}

TEST_F(Purchases, ForAnAdvertNeedItsEnd) {
    store.EndBuyForAds(store.BeginBuyForAds(Product("product_energy_ads"), {}), false, "closed", {});
    EXPECT_FALSE(pending.HasValidatedReward());
    Wait(TimeSpan::Hour);
    store.EndBuyForAds(store.BeginBuyForAds(Product("product_energy_ads"), {}), true, "watched", {});
    EXPECT_TRUE(pending.HasValidatedReward());
}

TEST_F(Purchases, GiveWhatTheShopIsSaidToHave) {
    const InventoryModel inventory(meta);
    const auto category = [](const Ref<ItemRetrievePlaceRef>& place) {
        return place.As<ItemRetrievePlaceBankRef>()           ? StoreCategory::Currency
               : place.As<ItemRetrievePlaceDailyDealsRef>()   ? StoreCategory::DailyDeals
               : place.As<ItemRetrievePlaceMysteryBoxesRef>() ? StoreCategory::MysteryBoxes
               : place.As<ItemRetrievePlaceOffersRef>()       ? StoreCategory::Offers
               : place.As<ItemRetrievePlaceQueueBoxesRef>()   ? StoreCategory::QueueBoxes
                                                              : StoreCategory::None;
    };
    const auto check = [&](Ref<InventoryRef> item) {
        for (const auto& place : item->retrievePlaces)
            if (const StoreCategory page = category(place); page != StoreCategory::None)
                EXPECT_TRUE(std::ranges::any_of(reference->GetAll<StoreProductRef>(),
                    [&](const auto& product) {
                    return product->categoryRef && product->categoryRef->category == page &&
                           inventory.CanDropFrom(product->reward, item);
                })) << item->id.id.View()
                    << " is said to be found at " << place->id.id.View();
    };
    for (const auto& currency : reference->GetAll<CurrencyRef>()) check(currency);
    for (const auto& part : reference->GetAll<HeroPartRef>()) check(part);
}

// References, night hours and stamps are for heroes and weapons alone.
TEST_F(Purchases, BringNothingThatNoHeroOrWeaponCanTake) {
    CompleteRegions(11);
    const auto isOffered = [&](const auto& product) { return rules->conditionRules.IsMet(product->enableCondition); };
    const auto findOffers = [&] {
        std::set<std::string_view> offers;
        for (int32_t day = 0; day < 14; day++) { // with each event
            ComeBackAfter(TimeSpan::Day);
            for (const auto& product : reference->GetAll<StoreProductRef>())
                for (const char* item : {"id_random_references", "hero_exp", "weapon_upgrade_token"})
                    if (product->reward.Count() == 1 && product->reward.GetAmount(Record<InventoryRef>(item)) > 0 &&
                        isOffered(product))
                        offers.insert(product->id.id.View());
        }
        return offers;
    };
    EXPECT_EQ(findOffers(),
        (std::set<std::string_view>{"product_daily_references", "product_daily_stamp", "product_horde_token",
            "product_lost_stamp", "product_trials_hours", "product_trials_stamp"}));

    for (const Ref<HeroRef> hero : reference->GetAll<HeroRef>()) {
        EXPECT_TRUE(isOffered(Record<StoreProductRef>("product_daily_references")));
        EXPECT_TRUE(isOffered(Record<StoreProductRef>("product_trials_hours")));
        ChangeBoth([&](PlayRules& side) {
            auto& heroes = side.Get<HeroesRules>();
            const HeroId id = heroes.GetHeroByRef(hero);
            while (!heroes.IsMaxEvolution(id)) {
                side.inventory.Give(InventoryRewards(heroes.GetEvolutionPrice(id).items));
                heroes.EvoluteHero(id);
            }
            while (!heroes.IsMaxLevel(id)) {
                side.inventory.Give(InventoryRewards(heroes.GetLevelUpPrice(id).items));
                heroes.LevelUpHero(id);
            }
        });
    }
    for (const Ref<WeaponSkinRef> skin : reference->GetAll<WeaponSkinRef>()) {
        EXPECT_TRUE(isOffered(Record<StoreProductRef>("product_daily_stamp"))) << skin->id.id.View();
        ChangeBoth([&](PlayRules& side) {
            side.inventory.Give(InventoryRewards(Ref<InventoryRef>(skin), 1));
            for (const auto& rarity : reference->GetAll<RareWeaponRewardRef>())
                if (rarity->weaponSkinRef == skin) side.inventory.Give(InventoryRewards(Ref<InventoryRef>(rarity), 1));
            for (const auto& perk : reference->GetAll<PerkRewardRef>())
                if (perk->weaponSkinRef == skin) side.inventory.Give(InventoryRewards(Ref<InventoryRef>(perk), 1));
        });
    }
    EXPECT_EQ(findOffers(), std::set<std::string_view>());
}

// All prices of one thing: on its page of the shop, and in the window that opens where it is missing.
TEST_F(Purchases, CostNoMoreWhereMoreIsBought) {
    struct Offer {
        Ref<StoreProductRef> product;
        InventoryItemCountPair goods, price;
    };
    std::vector<Offer> offers;
    for (const auto& product : reference->GetAll<StoreProductRef>()) {
        const auto price = product->price.As<InventoryPriceRef>();
        if (price && price->inventoryPrice.Count() == 1 && product->reward.Count() == 1)
            offers.push_back({product, product->reward.GetItems()[0], price->inventoryPrice.GetItems()[0]});
    }
    for (const Offer& offer : offers) {
        const auto& [item, count] = offer.goods;
        for (const Offer& smaller : offers)
            if (smaller.product->categoryRef == offer.product->categoryRef && smaller.goods.item == item &&
                smaller.price.item == offer.price.item && smaller.goods.count < count)
                EXPECT_LE(offer.price.count * smaller.goods.count, smaller.price.count * count)
                    << offer.product->id.id.View() << " or " << smaller.product->id.id.View();
        const auto currency = item.As<CurrencyRef>();
        if (currency && currency->exchangePriceItemRef == offer.price.item)
            EXPECT_LE(
                offer.price.count, rules->Get<CurrencyRules>().GetExchangePrice(currency, count).GetItems()[0].count)
                << offer.product->id.id.View();
    }
}

} // namespace Kvd::Test
