/*
 * Declares the single object through which the client reports what happens in a session, from
 * launches and purchases to quests, adverts and economy transactions. Callers reach it through its
 * interface and hand over finished facts such as elapsed times, ids and refs, while the player's
 * state comes from the shared GameAnalyticsParams. Events go to the shared event log, and a few
 * private helpers feed other channels beside it. StartLevelAnalytics and the StartEcoTransaction
 * family return objects of their own, through which the caller continues the report. Dispose ends
 * the object's own subscription and leaves the log and the parameters alone.
 */
#pragma once
#include "Analytics/EventLog.h"
#include "Rules/ClientGameAnalytics.h"
#include "Streams/CompositeDisposable.h"

namespace Kvd::Analytics {

// A forward declaration is enough here, because the type is just named as the result of a
// std::function. A source file that passes a lambda to LogMilestone needs the full definition.
struct EventInfoData;

// The catalogue of the client's events. GameAnalytics.cpp has those of sessions and prompts, ProgressEvents.cpp those
// of the rules, and StoreEvents.cpp those of purchases and adverts.
class GameAnalytics final : public IClientGameAnalytics, public IDisposable {
public:
    // Members are initialised in the order of their declaration below, whatever the order of the
    // initialiser list. The two flags may therefore read _config or _scope, but not the reverse.
    GameAnalytics(std::shared_ptr<EventLog> log, Ref<GameConfigRef> config, OwnScope scope);
    void Dispose() override { _pauses.Dispose(); }

    // Returns whether this player is among the given percentage of all players. The answer never changes.
    static bool EvaluateProbabilityFromPlayerId(float percent, const String& playerId);

    // IClientGameAnalytics.
    void OnApplicationPause(bool paused) override;
    void OnApplicationQuit() override;
    void LogSessionStart() override;
    void LogAndroidDev() override;
    void LogEcoInventory() override;
    void LogHeartBeatEvent() override;
    void LogMilestoneEvent(const String& milestone) override;
    void AddMetric(const String& name) override;
    void LogCrashTechStuff(CrashType crashType) override;
    void LogLaunchTechStuff() override;
    void LogUpgradeStartTechStuff() override;
    void LogUpgradeFinishTechStuff(TimeSpan elapsedTime) override;
    void LogMessageSendSuccess(const String& commandName, TimeSpan timeElapsed) override;
    void LogMessageSendError(const String& commandName, TimeSpan timeElapsed, const String& errorMessage,
        int32_t httpResponseStatusCode) override;
    // Takes an rvalue, so the caller has to give up its data with std::move or pass a temporary,
    // and should not read it afterwards.
    std::shared_ptr<ILevelAnalytics> StartLevelAnalytics(AnalyticsLevelData&& data) override;
    void SetGameplayType(GameplayType gameplayType) override;
    void LogFirstGameplay() override;
    void LogGamePlayLoadingTime(TimeSpan loadingTime) override;
    void LogTutorialEvent(const String& tutorialName, const String& stepId) override;
    void LogGameplayTutorialComplete() override;
    void LogStorePurchaseStart(
        Ref<IapRefBase> iapRef, Ref<StoreProductRef> storeProductRef, StoreBuyOriginAnalytics buyOrigin) override;
    void LogStoreSubscriptionPurchaseStart(Ref<SubscriptionPlanRef> subscriptionPlanRef) override;
    void LogFirstPurchase() override;
    void LogStorePurchaseSuccess(const PurchaseData& analyticsData, Ref<IapRefBase> iapRef) override;
    void LogStorePurchaseFail(const PurchaseData& analyticsData, Ref<IapRefBase> iapRef, const String& transactionId,
        const String& reason) override;
    EcoSource GetEcoSource(StoreProductId storeProductId) override;
    // Shares its result type with GetEcoSource: one enum names both where goods come from and
    // where the payment goes, so the compiler won't notice if the two are swapped.
    EcoSource GetEcoSink(StoreProductId storeProductId) override;
    void LogOfferShow(Ref<StoreProductRef> storeProductRef, StoreBuyOriginAnalytics buyOrigin) override;
    // Differs from the overload above by the type of the ref alone. A bare nullptr as first
    // argument would fit both, so such a call does not compile without a typed ref.
    void LogOfferShow(Ref<StoreChainCatalogRef> chainCatalogRef, StoreBuyOriginAnalytics buyOrigin) override;
    void LogOfferShow(Ref<SubscriptionRef> subscriptionRef) override;
    void LogOfferClicked(Ref<SubscriptionPlanRef> subscriptionRef) override;
    void LogOfferClose(Ref<StoreProductRef> storeProductRef, StoreBuyOriginAnalytics buyOrigin) override;
    void LogOfferCloseConfirmed(Ref<StoreProductRef> storeProductRef, StoreBuyOriginAnalytics buyOrigin) override;
    void LogAdOffer(Ref<PriceBaseRef> priceRef) override;
    void LogAdOffer(Ref<PriceBaseRef> priceRef, EnergyStoreBuyOrigin energyStoreBuyOrigin) override;
    void LogAdClicked(AdShowId adShowId, const AdPlacementName& adPlacementName) override;
    void LogRewardedAdBegin(AdShowId adShowId, const AdPlacementName& adPlacementName) override;
    // The duration is a plain count of seconds, unlike the TimeSpan that the loading and message
    // methods take, so callers convert before the call.
    void LogRewardedAdEnd(AdShowId adShowId, const AdPlacementName& adPlacementName, bool isSucceeded,
        int32_t adShowDurationSec, const String& adNetwork, const String& asError) override;
    void LogInterstitialAdBegin(InterstitialAdId interstitialAdId, const AdPlacementName& adPlacementName) override;
    void LogInterstitialAdEnd(InterstitialAdId interstitialAdId, const AdPlacementName& adPlacementName,
        bool isSucceeded, int32_t adShowDurationSec, const String& adNetwork, const String& asError) override;
    void LogInterruptedAdHandled(AdShowId adShowId, const AdPlacementName& adPlacementName, bool isSucceeded) override;
    void LogAdImpression(const AdImpressionData& impressionData) override;
    void LogIdfaTrackingRequested(bool isTrackingAllowed) override;
    void LogAdOfferOfferwall(Ref<StoreProductRef> productRef) override;
    void LogAdClickedOfferwall(Ref<StoreProductRef> storeProductRef) override;
    void LogAdDisplayOfferwall(Ref<StoreProductRef> storeProductRef) override;
    void LogAdConversionOfferwall(const String& adNetwork) override;
    void LogInquirerDialogShowed(InquirerTags tag) override;
    void LogInquirerClaimed(InquirerTags tag) override;
    void LogNetPromoterScoreResult(int32_t userRating) override;
    void LogSkillSurveyResult(SkillSurvey::Rules::Skill skill) override;
    void LogRateMeClose(bool confirmedRate) override;
    void LogRateMeFeedbackClose(bool confirmFeedback) override;
    void LogHardLockClose(const String& closedBy, int32_t hardLockLevel) override;
    // Despite its name, closedPickedEntityName is a ref to a place, of the same type as the
    // entries of optionList, and not a text.
    void LogFindinPopup(const String& currentScreenName, const List<Ref<InventoryRef>>& itemsToFind,
        Ref<ItemRetrievePlaceRef> closedPickedEntityName, const List<Ref<ItemRetrievePlaceRef>>& optionList) override;

    // IGameAnalytics.
    void LogItemEquip(std::optional<EquipmentId> oldEquipmentId, EquipmentId newEquipmentId) override;
    void LogQuestCompleted(Ref<QuestRef> questRef) override;
    void LogRegionConditionCompleted(Ref<RegionConditionRef> regionConditionRef) override;
    void LogHeroEquipped(Ref<HeroRef> oldHeroRef, Ref<HeroRef> newHeroRef) override;
    void LogEquippedWeaponChange(Ref<WeaponSkinRef> oldWeapon, Ref<WeaponSkinRef> newWeapon) override;
    void LogWeaponEquipped(Ref<WeaponSkinRef> newWeapon) override;
    void LogRegionUnlock(int32_t regionIndex) override;
    void LogQuestClaimed(const InventoryRewards& rewards, Ref<QuestRef> questRef) override;
    void LogBattlePassMilestone(
        Ref<BattlePassRef> battlePassRef, Ref<SchedulePeriodRef> periodRef, int32_t battlePassRewardIndex) override;
    void LogChestEventMilestone(Ref<StoreProductRef> storeProductRef) override;
    void LogHordeMilestone(
        Ref<HordeEventRef> hordeEventRef, Ref<HordeEventMilestoneRef> milestoneRef, int32_t milestoneIndex) override;
    void LogEventLeaderboard(Ref<HordeEventRef> hordeEventRef,
        Ref<LeaderboardSegmentationRef> leaderboardSegmentationRef, HordeEventId eventId, int32_t score,
        int64_t eventRank) override;
    void LogStoreSubscriptionPurchaseSuccess(
        Ref<SubscriptionPlanRef> subscriptionPlanRef, const String& transactionId) override;
    void LogTrialsMilestone(Ref<TrialsChapterRef> chapterRef, Ref<TrialsSectorRef> sectorRef, int32_t sectorIndex,
        DateTime startTime, DateTime endTime, Ref<StoreCategoryRef> storeCategoryRef,
        Ref<CurrencyRef> trialsCurrency) override;
    void LogSubscriptionTrialStart() override;
    // Micros are millionths of a currency unit: 1,250,000 stands for 1.25. The 64 bits matter,
    // since an int32_t would overflow at about 2,147 units.
    void LogIntermediateAccumulatedAdsRevenue(int64_t accumulatedRevenueMicros) override;

    // IEcoAnalytics.
    std::shared_ptr<IEcoTransaction> StartEcoTransaction(EcoSource source) override;
    std::shared_ptr<IEcoTransaction> StartEcoTransaction(EcoSource source, const String& transactionId) override;
    std::shared_ptr<IEcoTransaction> StartReviveEcoTransaction() override;

private:
    void LogSessionStop();
    void LogAppCrash();
    bool IsHeartBeatTimeExpired() const;
    void LogOperation(const char* evtName, const String& commandName, TimeSpan timeElapsed, const String& status) const;
    // Takes a function instead of a finished EventInfoData, so the description is built when this
    // method calls it and not at the call site.
    void LogMilestone(const std::function<EventInfoData()>& describe) const;
    void LogOfferwallEvent(const char* evtName, Ref<StoreProductRef> product) const;

    // The channels beside the event log.
    void Breadcrumb(const String& line) const;
    void LogFacebookEvent(const String& name) const;
    // Counts in cents, so 4.99 is passed as 499. An amount in micros must be divided by 10,000
    // first.
    void LogFacebookPurchase(int64_t cents) const;
    void LogCrashlyticsEvent(const String& name) const;

    // The pointer is const but the log behind it is not, which lets the const helpers above write
    // to it. Shared ownership keeps the log alive as long as this object.
    const std::shared_ptr<EventLog> _log;
    // Borrowed, not owned: the parameters must outlive this object. Through a reference even const
    // methods can change the public lastStartedGameplayType.
    GameAnalyticsParams& _parameters;
    const Ref<GameConfigRef> _config;
    const OwnScope _scope;
    // Fixed at construction. A later change to whatever they were derived from has no effect on an
    // existing object.
    const bool _shouldSendHeartbeats, _shouldSendProtocolEvents;
    // Declared last and so destroyed first, while the log, the parameters and the scope still
    // exist for its teardown.
    Disposable _pauses;
};

} // namespace Kvd::Analytics
