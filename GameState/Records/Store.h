#pragma once
#include "Records/Forward.h"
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

struct StoreKeyRef : EntityRef {

protected:
    StoreKeyRef() = default;
};

struct StoreProductGroupRef : StoreKeyRef {};

struct StoreCatalogBaseRef : StoreKeyRef {
    int32_t limit = 0;
};

struct StoreProductCatalogRef : StoreCatalogBaseRef {
    List<Ref<StoreProductRef>> products;
};

struct StoreWeightedCatalogRef : StoreCatalogBaseRef {
    bool countLimitsWhileOnCooldown = false;
    List<Ref<StoreCatalogEntryRef>> entries;
};

struct StoreCatalogEntryRef : EntityRef {
    Ref<StoreProductRef> productRef;
    int32_t weight = 0;
};

struct StoreChainCatalogRef : StoreCatalogBaseRef {
    Ref<ColorRef> colorRef;
    LocalizedStringId lidName;
    int32_t pageLimit = 0;
    String popupBackImage;
    String popupImage;
    List<Ref<StoreProductRef>> products;
    Ref<ScheduleRef> scheduleRef;
    Ref<ConditionRef> startCondition;
    Ref<TaskRef> timerTaskRef;
};

struct StoreProductRef : StoreKeyRef {
    Ref<StoreCatalogBaseRef> catalogRef;
    Ref<StoreCategoryRef> categoryRef;
    String contentTag;
    Ref<TaskRef> cooldownTask;
    Ref<TaskRef> disableTask;
    String distributionTag;
    Ref<ConditionRef> enableCondition;
    Ref<StoreProductGroupRef> groupRef;
    Ref<PriceBaseRef> price;
    Ref<TaskRef> removeTask;
    InventoryRewards reward;
    Ref<ConditionRef> unlockCondition;
    Ref<StoreProductVisualRef> visualRef;
};

struct StoreProductVisualRef : EntityRef {
    String altIcon;
    String altPityCounterLid;
    Ref<PityCounterRef> altPityCounterRef;
    String backgroundAltImage;
    String backgroundImage;
    int32_t bonusPercent = 0;
    int32_t bonusValuePercent = 0;
    Ref<InventoryRef> chaseItemRef;
    int32_t count = 0;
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
    float order = 0;
    LocalizedStringId overrideLoadingLid;
    LocalizedStringId overrideNotAvailableLid;
    TimeSpan popupCooldown;
    int32_t popupLimit = 0;
    Ref<TaskRef> popupResetTaskRef;
    Ref<TaskRef> purchaseLimitTask;
    Ref<EntitySorterRef> rewardSorterRef;
    bool showOnHud = false;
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
    List<Ref<CurrencyRef>> badgeCanBuyCurrencies;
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
    int32_t pendingRewardsLimit = 0;
    Ref<PendingScreenBlockerRef> pendingScreenBlockerRef;
    BadgeTypes removableBadges{};
    String restorePurchaseNotAvailableLid;
    String rewardCaptionLid;
    bool showBuyConfirmForHC = false;
    Ref<ConditionRef> showGameplayIapCondition;
    Ref<ConditionRef> showGameplayPurchaseCondition;
    WeaponSkinUpgradeProductPurchaseMode skinUpgradePurchaseMode{};
    Ref<StoreProductRef> testIapProductRef;
    int32_t transactionPurchaseTimeThresholdMinutes = 0;
    WeaponPerkProductPurchaseMode weaponPerkPurchaseMode{};
};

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

struct StoreCategoryRef : EntityRef {
    StoreCategory category{};
    BadgeTypes categoryBadges{};
    BadgeTypes categoryBadgesIOS{};
    bool hideEmpty = false;
    String icon;
    bool ignoreCommonPopupsCooldown = false;
    String lidName;
    LocalizedStringId lidProductLocked;
    float order = 0;
    StorePopupKeyType popupKeyType{};
    BadgeTypes productBadges{};
    BadgeTypes productBadgesIOS{};
    List<Ref<StoreProductRef>> productRefs;
    StoreBuyOriginAnalytics trackingOrigin{};
};

} // namespace Portable::Reference

namespace Kvd::Features::CallToAction::Reference {

struct CallToActionRef : EntityRef {};

struct VoidCallToActionRef : CallToActionRef {};

} // namespace Kvd::Features::CallToAction::Reference

namespace Kvd::Features::Store::CallToAction::Reference {

struct WatchAdActionRef : CallToActionRef {
    Ref<StoreProductRef> adProduct;
};

} // namespace Kvd::Features::Store::CallToAction::Reference
