#pragma once
#include "Records/Forward/Conditions.h"
#include "Records/Forward/Game.h"
#include "Records/Forward/Store.h"
#include "Records/InventoryRewards.h"

namespace Kvd::Partners::Rules {

enum class Partner : int32_t { Unknown, AppStore, GooglePlay, GalaxyStore, Tarnhill, RuStore, Steam };

} // namespace Kvd::Partners::Rules

namespace Features::Store::Editor {

enum class WeaponPerkProductPurchaseMode : int32_t { Ordered, All, Custom };

enum class WeaponSkinUpgradeProductPurchaseMode : int32_t { Ordered, All, Custom };

} // namespace Features::Store::Editor

namespace Kvd::Store::Reference {

enum class BadgeTypes : int32_t {
    None = 1,
    Free,
    New = 4,
    Periodic = 8,
    CanBuy = 16,
    Ad = 32,
    FreeChain = 64,
    NewOfferwallSale = 128
};

enum class StoreBuyOriginAnalytics : int32_t {
    Unknown,
    Popup,
    Offers,
    Bank,
    Sidearms,
    Chapters,
    BattlePass,
    Gameplay,
    Chain,
    Event_Chest,
    Carousel,
    Landing,
};

// What the showings of an offer are counted by: the product, its group or its catalogue.
struct StoreKeyRef : EntityRef {

protected:
    StoreKeyRef() = default;
};

struct StoreProductGroupRef : StoreKeyRef {};

// Decides which of its products are offered.
struct StoreCatalogBaseRef : StoreKeyRef {
    int32_t limit = 0; // most products that are offered at a time; below 0 is no limit
};

// Offers the first ones that can be had.
struct StoreProductCatalogRef : StoreCatalogBaseRef {
    List<Ref<StoreProductRef>> products; // the most important first
};

// Offers some by chance.
struct StoreWeightedCatalogRef : StoreCatalogBaseRef {
    bool countLimitsWhileOnCooldown = false; // products that were just offered take a place, too
    List<Ref<StoreCatalogEntryRef>> entries;
};

struct StoreCatalogEntryRef : EntityRef {
    Ref<StoreProductRef> productRef;
    int32_t weight = 0;
};

// Offers that are bought one after the other.
struct StoreChainCatalogRef : StoreCatalogBaseRef {
    Ref<ColorRef> colorRef;
    LocalizedStringId lidName;
    int32_t pageLimit = 0; // how many are shown; 0 shows all
    String popupBackImage;
    String popupImage;
    List<Ref<StoreProductRef>> products;
    Ref<ScheduleRef> scheduleRef; // when it can start
    Ref<ConditionRef> startCondition;
    Ref<TaskRef> timerTaskRef; // task whose time left is shown
};

// What is sold, for what, and when.
struct StoreProductRef : StoreKeyRef {
    Ref<StoreCatalogBaseRef> catalogRef; // catalogue that decides when it is offered; none leaves it to the conditions
    Ref<StoreCategoryRef> categoryRef;
    String contentTag;
    Ref<TaskRef> cooldownTask; // starts when the offer ends; when it completes, the offer can come again
    Ref<TaskRef> disableTask;  // starts with the offer; when it completes, the product can't be bought any more
    String distributionTag;
    Ref<ConditionRef> enableCondition; // the offer ends when it is no longer met
    Ref<StoreProductGroupRef> groupRef;
    Ref<PriceBaseRef> price;
    Ref<TaskRef> removeTask; // starts with the offer; when it completes, the product goes
    InventoryRewards reward;
    Ref<ConditionRef> unlockCondition; // shown but locked until then
    Ref<StoreProductVisualRef> visualRef;
};

// How a product is shown, also by itself in a popup.
struct StoreProductVisualRef : EntityRef {
    String altIcon;
    String altPityCounterLid;
    Ref<PityCounterRef> altPityCounterRef;
    String backgroundAltImage;
    String backgroundImage;
    int32_t bonusPercent = 0; // bonus that is shown, in percent of the first reward
    int32_t bonusValuePercent = 0;
    Ref<InventoryRef> chaseItemRef; // the prize that is shown before all others
    int32_t count = 0;              // number on the buy button; 0 is 1
    int32_t discountPercent = 0;
    bool hasPopup = false;
    bool hideBackgroundImageInStore = false;
    Ref<ColorRef> hudBackgroundColor;
    Ref<ColorRef> hudCornerColor;
    String hudIcon;
    String icon;
    bool isBigProduct = false;
    bool isFeatured = false;
    LocalizedStringId lidDescription;
    LocalizedStringId lidName;
    String mainPityCounterLid;
    Ref<PityCounterRef> mainPityCounterRef;
    float order = 0;                           // lowest first
    LocalizedStringId overrideLoadingLid;      // empty for the usual one
    LocalizedStringId overrideNotAvailableLid; // empty for the usual one
    TimeSpan popupCooldown;                    // time from one showing of the popup to the next
    int32_t popupLimit = 0;                    // how often the popup opens at most
    Ref<TaskRef> popupResetTaskRef; // starts with the first showing; when it completes, counting starts again
    Ref<TaskRef> purchaseLimitTask;
    Ref<EntitySorterRef> rewardSorterRef;
    bool showOnHud = false; // has a button in the main menu
    bool showTimerOnlyOnDisable = false;
    Ref<StorePrefabRef> storePrefabRef;
    String subGroupingKey;
    Ref<TaskRef> timerTask;
};

struct StorePrefabRef : EntityRef {
    String prefabPath;
};

struct StoreSettingsRef : EntityRef {
    String adRewardCaptionLid;
    List<Ref<CurrencyRef>> badgeCanBuyCurrencies; // currencies whose prices give a badge when the player can pay them
    Ref<StoreCategoryRef> currencyCategoryRef;
    String defaultContentTag;
    String defaultDistributionTag;
    Ref<StoreCategoryRef> energyCategoryRef;
    Ref<StoreCategoryRef> freePerksCategory;
    String iapProductNotAvailableLid;
    Ref<StoreCategoryRef> landingCVACategoryRef;
    List<Ref<StoreCategoryRef>> mainCategories;
    Ref<StoreCategoryRef> mysteryBoxCategoryRef;
    TimeSpan offerPopupPeriodTimeSpan;
    LocalizedStringId offerwallRewardCaptionLid;
    Ref<StoreCategoryRef> oneTimeOffersCategoryRef;
    List<Partner> partnersWithDisabledAds;
    int32_t pendingRewardsLimit = 0; // the oldest ones go; 0 is no limit
    Ref<PendingScreenBlockerRef> pendingScreenBlockerRef;
    BadgeTypes removableBadges{}; // gone once they were seen
    String restorePurchaseNotAvailableLid;
    String rewardCaptionLid;
    bool showBuyConfirmForHC = false;
    Ref<ConditionRef> showGameplayIapCondition;
    Ref<ConditionRef> showGameplayPurchaseCondition;
    WeaponSkinUpgradeProductPurchaseMode skinUpgradePurchaseMode{};
    Ref<StoreProductRef> testIapProductRef;
    int32_t transactionPurchaseTimeThresholdMinutes = 0; // minutes in which a payment still finds its purchase; 0 is 60
    WeaponPerkProductPurchaseMode weaponPerkPurchaseMode{};
};

// One member of each kind. Not used by the game.
struct TestRef : EntityRef {
    bool testBool = false;
    StoreCategory testCategory{};
    Map<Ref<EntityRef>, int32_t> testDictionary;
    Ref<EntityRef> testEntityRef;
    EntityRefId testEntityRefId;
    int32_t testInt = 0;
    InventoryItemsPrice testInventoryItemsPrice;
    InventoryRewards testInventoryRewards;
    List<String> testList;
    LocalizedStringId testLocalizedStringId;
    String testString;
};

} // namespace Kvd::Store::Reference

namespace Portable::Reference {

enum class StoreCategory : int32_t {
    None,
    Currency,
    DailyDeals,
    MysteryBoxes,
    Offers,
    Events,
    Energy = 7,
    BattlePass = 9,
    QueueBoxes,
    Trials,
    ExchangeEvent,
    HordeEvent,
    WeaponRarityUpgrade,
    WeaponPerks,
    Chain,
    LandingCVA,
    PersistentToken,
};

enum class StorePopupKeyType : int32_t { Default, Group, Catalog };

// A page of the store.
struct StoreCategoryRef : EntityRef {
    StoreCategory category{};
    BadgeTypes categoryBadges{};
    BadgeTypes categoryBadgesIOS{}; // badges on iOS, in place of categoryBadges
    bool hideEmpty = false;
    String icon;
    bool ignoreCommonPopupsCooldown = false;
    String lidName;
    LocalizedStringId lidProductLocked;
    float order = 0;
    StorePopupKeyType popupKeyType{}; // what showings are counted by
    BadgeTypes productBadges{};
    BadgeTypes productBadgesIOS{}; // badges on iOS, in place of productBadges
    List<Ref<StoreProductRef>> productRefs;
    StoreBuyOriginAnalytics trackingOrigin{};
};

} // namespace Portable::Reference

namespace Kvd::Features::CallToAction::Reference {

// What a button leads to.
struct CallToActionRef : EntityRef {};

struct VoidCallToActionRef : CallToActionRef {};

} // namespace Kvd::Features::CallToAction::Reference

namespace Kvd::Features::Store::CallToAction::Reference {

struct WatchAdActionRef : CallToActionRef {
    Ref<StoreProductRef> adProduct;
};

} // namespace Kvd::Features::Store::CallToAction::Reference
