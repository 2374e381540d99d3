#include "Records/Store.h"

#include "Types/Describe.h"

namespace Kvd::Partners::Rules {

DESCRIBE(Partner, VALUES(Unknown, AppStore, GooglePlay, GalaxyStore, Tarnhill, RuStore, Steam))

} // namespace Kvd::Partners::Rules

namespace Features::Store::Editor {

DESCRIBE(WeaponPerkProductPurchaseMode, VALUES(Ordered, All, Custom))
DESCRIBE(WeaponSkinUpgradeProductPurchaseMode, VALUES(Ordered, All, Custom))

} // namespace Features::Store::Editor

namespace Kvd::Store::Reference {

DESCRIBE(BadgeTypes, VALUES(None, Free, New, Periodic, CanBuy, Ad, FreeChain, NewOfferwallSale))
DESCRIBE(StoreBuyOriginAnalytics, VALUES(Unknown, Popup, Offers, Bank, Sidearms, Chapters, BattlePass, Gameplay, Chain,
                                      Event_Chest, Carousel, Landing))

DESCRIBE(StoreKeyRef, BASE(EntityRef))
DESCRIBE(StoreProductGroupRef, BASE(StoreKeyRef))
DESCRIBE(StoreCatalogBaseRef, BASE(StoreKeyRef) FIELDS(limit))
DESCRIBE(StoreProductCatalogRef, BASE(StoreCatalogBaseRef) FIELDS(products))
DESCRIBE(StoreWeightedCatalogRef, BASE(StoreCatalogBaseRef) FIELDS(countLimitsWhileOnCooldown, entries))
DESCRIBE(StoreCatalogEntryRef, BASE(EntityRef) FIELDS(productRef, weight))
DESCRIBE(StoreChainCatalogRef, BASE(StoreCatalogBaseRef) FIELDS(colorRef, lidName, pageLimit, popupBackImage,
                                   popupImage, products, scheduleRef, startCondition, timerTaskRef))
DESCRIBE(StoreProductRef,
    BASE(StoreKeyRef) FIELDS(catalogRef, categoryRef, contentTag, cooldownTask, disableTask, distributionTag,
        enableCondition, groupRef, price, removeTask, reward, unlockCondition, visualRef))
DESCRIBE(StoreProductVisualRef,
    BASE(EntityRef) FIELDS(altIcon, altPityCounterLid, altPityCounterRef, backgroundAltImage, backgroundImage,
        bonusPercent, bonusValuePercent, chaseItemRef, count, discountPercent, hasPopup, hideBackgroundImageInStore,
        hudBackgroundColor, hudCornerColor, hudIcon, icon, isBigProduct, isFeatured, lidDescription, lidName,
        mainPityCounterLid, mainPityCounterRef, order, overrideLoadingLid, overrideNotAvailableLid, popupCooldown,
        popupLimit, popupResetTaskRef, purchaseLimitTask, rewardSorterRef, showOnHud, showTimerOnlyOnDisable,
        storePrefabRef, subGroupingKey, timerTask))
DESCRIBE(StorePrefabRef, BASE(EntityRef) FIELDS(prefabPath))
DESCRIBE(StoreSettingsRef,
    BASE(EntityRef) FIELDS(adRewardCaptionLid, badgeCanBuyCurrencies, currencyCategoryRef, defaultContentTag,
        defaultDistributionTag, energyCategoryRef, freePerksCategory, iapProductNotAvailableLid, landingCVACategoryRef,
        mainCategories, mysteryBoxCategoryRef, offerPopupPeriodTimeSpan, offerwallRewardCaptionLid,
        oneTimeOffersCategoryRef, partnersWithDisabledAds, pendingRewardsLimit, pendingScreenBlockerRef,
        removableBadges, restorePurchaseNotAvailableLid, rewardCaptionLid, showBuyConfirmForHC,
        showGameplayIapCondition, showGameplayPurchaseCondition, skinUpgradePurchaseMode, testIapProductRef,
        transactionPurchaseTimeThresholdMinutes, weaponPerkPurchaseMode))
DESCRIBE(
    TestRef, BASE(EntityRef) FIELDS(testBool, testCategory, testDictionary, testEntityRef, testEntityRefId, testInt,
                 testInventoryItemsPrice, testInventoryRewards, testList, testLocalizedStringId, testString))

} // namespace Kvd::Store::Reference

namespace Portable::Reference {

DESCRIBE(StoreCategory,
    VALUES(None, Currency, DailyDeals, MysteryBoxes, Offers, Events, Energy, BattlePass, QueueBoxes, Trials,
        ExchangeEvent, HordeEvent, WeaponRarityUpgrade, WeaponPerks, Chain, LandingCVA, PersistentToken))
DESCRIBE(StorePopupKeyType, VALUES(Default, Group, Catalog))

DESCRIBE(StoreCategoryRef,
    BASE(EntityRef) FIELDS(category, categoryBadges, categoryBadgesIOS, hideEmpty, icon, ignoreCommonPopupsCooldown,
        lidName, lidProductLocked, order, popupKeyType, productBadges, productBadgesIOS, productRefs, trackingOrigin))

} // namespace Portable::Reference

namespace Kvd::Features::CallToAction::Reference {

DESCRIBE(CallToActionRef, BASE(EntityRef))
DESCRIBE(VoidCallToActionRef, BASE(CallToActionRef))

} // namespace Kvd::Features::CallToAction::Reference

namespace Kvd::Features::Store::CallToAction::Reference {

DESCRIBE(WatchAdActionRef, BASE(CallToActionRef) FIELDS(adProduct))

} // namespace Kvd::Features::Store::CallToAction::Reference
