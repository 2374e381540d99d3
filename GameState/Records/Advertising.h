#pragma once
#include "Records/Inventory.h"
#include "Records/InventoryRewards.h"

namespace Kvd::Advertising::Rules {

enum class IdfaRequestPlace : int32_t { BeforeAdShow, AfterGivingReward };

} // namespace Kvd::Advertising::Rules

namespace Kvd::Advertising::References {

struct AdMediatorRef : EntityRef {

protected:
    AdMediatorRef() = default;
};

struct NoOpAdMediatorRef : AdMediatorRef {};

struct IronSourceMediatorRef : AdMediatorRef {
    String appKey;
    bool useAdQuality = false;
    bool useFanCurser = false;
};

struct AdPlacementRef : EntityRef {
    AdPlacementName name;
    Ref<TaskRef> useCooldownTask;
};

struct AdvertisingFeatureConfigRef : EntityRef {
    Map<Partner, Ref<AdMediatorRef>> debugMediatorRefs;
    Ref<AdMediatorRef> defaultMediatorRef;
    Ref<ConditionRef> enabledInGamePlayConditionRef;
    Ref<IdfaTrackingRequestRef> idfaTrackingRequestRef;
    Ref<GenericWindowRef> inEditorAdWindowRef;
    Ref<GenericWindowRef> incompleteAdWindowRef;
    int32_t intermediateRevenueTrackingCount = 0;
    Map<Partner, Ref<AdMediatorRef>> mediatorRefs;
    bool rewardInterruptedAdShow = false;
    Ref<PersistentTokenRef> skipModeTokenRef;
    Ref<AdPlacementRef> testGameplayPlacementRef;
};

struct AdvertisingServiceConfigRef : EntityRef {
    bool isRewardedSubstitutionEnabled = false;
    int32_t loadRetryCount = 0;
    int32_t loadRetryDelayMs = 0;
    List<String> rewardedNetworksSubstitutionExclusions;
};

struct IdfaTrackingRequestRef : EntityRef {
    bool isEnabled = false;
    int32_t minAdShowCount = 0;
    TimeSpan minPeriod;
    List<IdfaRequestPlace> places;
};

struct InterstitialAdFeatureConfigRef : EntityRef {
    Ref<ConditionRef> enableCondition;
};

struct InterstitialPlacementRef : EntityRef {
    Ref<TaskRef> cooldownTask;
    AdPlacementName name;
    bool resetTriggerOnGameStart = false;
    Ref<TaskRef> triggerTask;
};

} // namespace Kvd::Advertising::References

namespace Features::Advertising::References {

struct XMediatorRef : AdMediatorRef {
    String adQualityKey;
    String appKey;
    TimeSpan delayBetweenInitAttempts;
    int32_t initAttemptsCount = 0;
    String interstitialVideoPlacementId;
    TimeSpan minRewardedWatchTime;
    String rewardedVideoPlacementId;
    bool shouldPauseOnAdPresentation = false;
    bool useAdQuality = false;
};

} // namespace Features::Advertising::References

namespace Kvd::CurrencyForAds::Reference {

struct CurrencyForAdsConfigRef : EntityRef {
    Map<Ref<InventoryRef>, int64_t> currencyLimits;
    Ref<StoreProductRef> product;
};

struct CurrencyForAdsItemRef : InventoryRef {};

} // namespace Kvd::CurrencyForAds::Reference

namespace Kvd::Features::Offerwall::Reference {

struct OfferwallConfigRef : EntityRef {
    bool canPurchaseInGameplay = false;
    int32_t connectRetryCount = 0;
    String contentTag;
    bool debugEnabled = false;
    String distributionTag;
    TimeSpan reconnectDelay;
    InventoryRewards rewards;
};

} // namespace Kvd::Features::Offerwall::Reference
