#pragma once
#include "Records/Forward/Conditions.h"
#include "Records/Forward/Store.h"
#include "Records/Inventory.h"
#include "Records/InventoryRewards.h"

namespace Kvd::Advertising::Rules {

enum class IdfaRequestPlace : int32_t { BeforeAdShow, AfterGivingReward };

} // namespace Kvd::Advertising::Rules

namespace Kvd::Advertising::References {

// The service that shows the adverts.
struct AdMediatorRef : EntityRef {

protected:
    AdMediatorRef() = default;
};

// Shows none.
struct NoOpAdMediatorRef : AdMediatorRef {};

struct IronSourceMediatorRef : AdMediatorRef {
    String appKey;
    bool useAdQuality = false;
    bool useFanCurser = false;
};

// Where an advert is offered for a reward.
struct AdPlacementRef : EntityRef {
    AdPlacementName name;
    Ref<TaskRef> useCooldownTask; // starts with each advert; the next one can come when it completes
};

struct AdvertisingFeatureConfigRef : EntityRef {
    Map<Partner, Ref<AdMediatorRef>> debugMediatorRefs;
    Ref<AdMediatorRef> defaultMediatorRef; // serves partners that mediatorRefs doesn't name
    Ref<ConditionRef> enabledInGamePlayConditionRef;
    Ref<IdfaTrackingRequestRef> idfaTrackingRequestRef;
    Ref<GenericWindowRef> inEditorAdWindowRef;
    Ref<GenericWindowRef> incompleteAdWindowRef;
    int32_t intermediateRevenueTrackingCount = 0; // adverts after which their revenue is reported together
    Map<Partner, Ref<AdMediatorRef>> mediatorRefs;
    bool rewardInterruptedAdShow = false;     // an advert that was cut off counts as seen
    Ref<PersistentTokenRef> skipModeTokenRef; // a player who has it doesn't have to watch
    Ref<AdPlacementRef> testGameplayPlacementRef;
};

struct AdvertisingServiceConfigRef : EntityRef {
    bool isRewardedSubstitutionEnabled = false; // another advert may take its place
    int32_t loadRetryCount = 0;
    int32_t loadRetryDelayMs = 0;
    List<String> rewardedNetworksSubstitutionExclusions;
};

// When the game asks whether it may track the player.
struct IdfaTrackingRequestRef : EntityRef {
    bool isEnabled = false;
    int32_t minAdShowCount = 0; // adverts that the player must have seen since the game last asked
    TimeSpan minPeriod;         // time that must have passed since the game last asked
    List<IdfaRequestPlace> places;
};

struct InterstitialAdFeatureConfigRef : EntityRef {
    Ref<ConditionRef> enableCondition;
};

// Where an advert comes by itself.
struct InterstitialPlacementRef : EntityRef {
    Ref<TaskRef> cooldownTask;
    AdPlacementName name;
    bool resetTriggerOnGameStart = false;
    Ref<TaskRef> triggerTask; // when it completes, an advert is due
};

} // namespace Kvd::Advertising::References

namespace Features::Advertising::References {

struct XMediatorRef : AdMediatorRef {
    String adQualityKey;
    String appKey;
    TimeSpan delayBetweenInitAttempts;
    int32_t initAttemptsCount = 0;
    String interstitialVideoPlacementId;
    TimeSpan minRewardedWatchTime; // less gives no reward
    String rewardedVideoPlacementId;
    bool shouldPauseOnAdPresentation = false;
    bool useAdQuality = false;
};

} // namespace Features::Advertising::References

namespace Kvd::CurrencyForAds::Reference {

struct CurrencyForAdsConfigRef : EntityRef {
    Map<Ref<InventoryRef>, int64_t> currencyLimits; // most of each currency that one advert gives; others can't be had
    Ref<StoreProductRef> product;
};

// Gives the currency that the player asked for before the advert.
struct CurrencyForAdsItemRef : InventoryRef {};

} // namespace Kvd::CurrencyForAds::Reference

namespace Kvd::Features::Offerwall::Reference {

// Tasks of other companies that the player is rewarded for.
struct OfferwallConfigRef : EntityRef {
    bool canPurchaseInGameplay = false;
    int32_t connectRetryCount = 0;
    String contentTag;
    bool debugEnabled = false;
    String distributionTag;
    TimeSpan reconnectDelay;
    InventoryRewards rewards; // given for each unit that the company pays
};

} // namespace Kvd::Features::Offerwall::Reference
