#pragma once
#include "Records/Forward/Combat.h"
#include "Records/Prices.h"
#include "Reference/TextIds.h"
#include "Rules/GameAnalytics.h"
#include "Rules/Protocol/OperationLogger.h"

#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Wunused-parameter"

namespace Kvd::SkillSurvey::Rules {
enum class Skill : int32_t;
}

namespace Kvd::Store::Rules {
struct StorePendingRewardAnalyticsData;
}

namespace Kvd::Store::Reference {
enum class EnergyStoreBuyOrigin : int32_t { Unknown, InsufficientEnergyHordeEvent };
}

namespace Kvd::Advertising {

enum class AdvertisingType : int32_t { Rewarded, Interstitial };

// One showing of an advert, as its mediator reports it.
struct AdImpressionData {
    String adPlatform, adSource, adFormat, adUnitName, currency;
    double revenue = 0; // in units of `currency`
    AdvertisingType adType{};
};

} // namespace Kvd::Advertising

using Kvd::Advertising::AdImpressionData;
using Kvd::Advertising::AdvertisingType;
using Kvd::Store::Reference::EnergyStoreBuyOrigin;

namespace Kvd::Analytics {

struct AnalyticsLevelData;
class ILevelAnalytics;

// The client's analytics: the events of rules, of the transport and of screens. This base class ignores them.
class IClientGameAnalytics : public IGameAnalytics, public Meta::Protocol::IOperationLogger {
public:
    enum class CrashType : int32_t { UNKNOWN, OUT_OF_MEMORY, FREEZE };
    using PurchaseData = Store::Rules::StorePendingRewardAnalyticsData;

    // Sessions and the device.
    virtual void OnApplicationPause(bool paused) {}
    virtual void OnApplicationQuit() {}
    virtual void LogSessionStart() {}
    virtual void LogAndroidDev() {}
    virtual void LogEcoInventory() {}
    virtual void LogHeartBeatEvent() {}
    virtual void LogMilestoneEvent(const String& milestone) {}
    virtual void AddMetric(const String& name) {}
    virtual void LogCrashTechStuff(CrashType crashType) {}
    virtual void LogLaunchTechStuff() {}
    virtual void LogUpgradeStartTechStuff() {}
    virtual void LogUpgradeFinishTechStuff(TimeSpan elapsedTime) {}
    void LogMessageSendSuccess(const String& commandName, TimeSpan timeElapsed) override {}
    void LogMessageSendError(const String& commandName, TimeSpan timeElapsed, const String& errorMessage,
        int32_t httpResponseStatusCode) override {}

    // Runs and tutorials. A level analytics reports the run as the snapshot describes it.
    virtual std::shared_ptr<ILevelAnalytics> StartLevelAnalytics(AnalyticsLevelData&& data);
    virtual void SetGameplayType(GameplayType gameplayType) {}
    virtual void LogFirstGameplay() {}
    virtual void LogGamePlayLoadingTime(TimeSpan loadingTime) {}
    virtual void LogTutorialEvent(const String& tutorialName, const String& stepId) {}
    virtual void LogGameplayTutorialComplete() {}

    // Purchases. A failure's `reason` is the name that the purchase service gives it.
    virtual void LogStorePurchaseStart(
        Ref<IapRefBase> iapRef, Ref<StoreProductRef> storeProductRef, StoreBuyOriginAnalytics buyOrigin) {}
    virtual void LogStoreSubscriptionPurchaseStart(Ref<SubscriptionPlanRef> subscriptionPlanRef) {}
    virtual void LogFirstPurchase() {}
    virtual void LogStorePurchaseSuccess(const PurchaseData& analyticsData, Ref<IapRefBase> iapRef) {}
    virtual void LogStorePurchaseFail(
        const PurchaseData& analyticsData, Ref<IapRefBase> iapRef, const String& transactionId, const String& reason) {}
    // How a product's reward enters the economy, and how its price leaves it.
    virtual EcoSource GetEcoSource(StoreProductId storeProductId) { return EcoSource::Store; }
    virtual EcoSource GetEcoSink(StoreProductId storeProductId) { return EcoSource::Store; }

    // Offers.
    virtual void LogOfferShow(Ref<StoreProductRef> storeProductRef, StoreBuyOriginAnalytics buyOrigin) {}
    virtual void LogOfferShow(Ref<StoreChainCatalogRef> chainCatalogRef, StoreBuyOriginAnalytics buyOrigin) {}
    virtual void LogOfferShow(Ref<SubscriptionRef> subscriptionRef) {}
    virtual void LogOfferClicked(Ref<SubscriptionPlanRef> subscriptionRef) {}
    virtual void LogOfferClose(Ref<StoreProductRef> storeProductRef, StoreBuyOriginAnalytics buyOrigin) {}
    virtual void LogOfferCloseConfirmed(Ref<StoreProductRef> storeProductRef, StoreBuyOriginAnalytics buyOrigin) {}

    // Adverts. LogAdOffer ignores a price that is not an advert.
    virtual void LogAdOffer(Ref<PriceBaseRef> priceRef) {}
    virtual void LogAdOffer(Ref<PriceBaseRef> priceRef, EnergyStoreBuyOrigin energyStoreBuyOrigin) {}
    virtual void LogAdClicked(AdShowId adShowId, const AdPlacementName& adPlacementName) {}
    virtual void LogRewardedAdBegin(AdShowId adShowId, const AdPlacementName& adPlacementName) {}
    virtual void LogRewardedAdEnd(AdShowId adShowId, const AdPlacementName& adPlacementName, bool isSucceeded,
        int32_t adShowDurationSec, const String& adNetwork, const String& asError) {}
    virtual void LogInterstitialAdBegin(InterstitialAdId interstitialAdId, const AdPlacementName& adPlacementName) {}
    virtual void LogInterstitialAdEnd(InterstitialAdId interstitialAdId, const AdPlacementName& adPlacementName,
        bool isSucceeded, int32_t adShowDurationSec, const String& adNetwork, const String& asError) {}
    virtual void LogInterruptedAdHandled(AdShowId adShowId, const AdPlacementName& adPlacementName, bool isSucceeded) {}
    virtual void LogAdImpression(const AdImpressionData& impressionData) {}
    virtual void LogIdfaTrackingRequested(bool isTrackingAllowed) {}

    // The offerwall. The first three ignore a product that has another price.
    virtual void LogAdOfferOfferwall(Ref<StoreProductRef> productRef) {}
    virtual void LogAdClickedOfferwall(Ref<StoreProductRef> storeProductRef) {}
    virtual void LogAdDisplayOfferwall(Ref<StoreProductRef> storeProductRef) {}
    virtual void LogAdConversionOfferwall(const String& adNetwork) {}

    // Prompts and windows. The rating is 0 when the player gave none.
    virtual void LogInquirerDialogShowed(InquirerTags tag) {}
    virtual void LogInquirerClaimed(InquirerTags tag) {}
    virtual void LogNetPromoterScoreResult(int32_t userRating) {}
    virtual void LogSkillSurveyResult(SkillSurvey::Rules::Skill skill) {}
    virtual void LogRateMeClose(bool confirmedRate) {}
    virtual void LogRateMeFeedbackClose(bool confirmFeedback) {}
    virtual void LogHardLockClose(const String& closedBy, int32_t hardLockLevel) {}
    virtual void LogFindinPopup(const String& currentScreenName, const List<Ref<InventoryRef>>& itemsToFind,
        Ref<ItemRetrievePlaceRef> closedPickedEntityName, const List<Ref<ItemRetrievePlaceRef>>& optionList) {}
};

// Returns the class name of the topmost window, "gameplay" during a run, or an empty text.
struct GetCurrentWindow : std::function<String()> {
    using function::function;
};

} // namespace Kvd::Analytics

#pragma clang diagnostic pop

using Kvd::Analytics::GetCurrentWindow;
using Kvd::Analytics::IClientGameAnalytics;
