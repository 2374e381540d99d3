#include "Records/Advertising.h"

#include "Types/Describe.h"

namespace Kvd::Advertising::Rules {

DESCRIBE(IdfaRequestPlace, VALUES(BeforeAdShow, AfterGivingReward))

} // namespace Kvd::Advertising::Rules

namespace Kvd::Advertising::References {

DESCRIBE(AdMediatorRef, BASE(EntityRef))
DESCRIBE(NoOpAdMediatorRef, BASE(AdMediatorRef))
DESCRIBE(IronSourceMediatorRef, BASE(AdMediatorRef) FIELDS(appKey, useAdQuality, useFanCurser))
DESCRIBE(AdPlacementRef, BASE(EntityRef) FIELDS(name, useCooldownTask))
DESCRIBE(AdvertisingFeatureConfigRef,
    BASE(EntityRef) FIELDS(debugMediatorRefs, defaultMediatorRef, enabledInGamePlayConditionRef, idfaTrackingRequestRef,
        inEditorAdWindowRef, incompleteAdWindowRef, intermediateRevenueTrackingCount, mediatorRefs,
        rewardInterruptedAdShow, skipModeTokenRef, testGameplayPlacementRef))
DESCRIBE(AdvertisingServiceConfigRef, BASE(EntityRef) FIELDS(isRewardedSubstitutionEnabled, loadRetryCount,
                                          loadRetryDelayMs, rewardedNetworksSubstitutionExclusions))
DESCRIBE(IdfaTrackingRequestRef, BASE(EntityRef) FIELDS(isEnabled, minAdShowCount, minPeriod, places))
DESCRIBE(InterstitialAdFeatureConfigRef, BASE(EntityRef) FIELDS(enableCondition))
DESCRIBE(InterstitialPlacementRef, BASE(EntityRef) FIELDS(cooldownTask, name, resetTriggerOnGameStart, triggerTask))

} // namespace Kvd::Advertising::References

namespace Features::Advertising::References {

DESCRIBE(XMediatorRef, BASE(AdMediatorRef) FIELDS(adQualityKey, appKey, delayBetweenInitAttempts, initAttemptsCount,
                           interstitialVideoPlacementId, minRewardedWatchTime, rewardedVideoPlacementId,
                           shouldPauseOnAdPresentation, useAdQuality))

} // namespace Features::Advertising::References

namespace Kvd::CurrencyForAds::Reference {

DESCRIBE(CurrencyForAdsConfigRef, BASE(EntityRef) FIELDS(currencyLimits, product))
DESCRIBE(CurrencyForAdsItemRef, BASE(InventoryRef))

} // namespace Kvd::CurrencyForAds::Reference

namespace Kvd::Features::Offerwall::Reference {

DESCRIBE(OfferwallConfigRef, BASE(EntityRef) FIELDS(canPurchaseInGameplay, connectRetryCount, contentTag, debugEnabled,
                                 distributionTag, reconnectDelay, rewards))

} // namespace Kvd::Features::Offerwall::Reference
