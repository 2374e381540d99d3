#include "Analytics/GameAnalytics.h"
#include "Crashlytics/IAnalytics.h"
#include "Localization/LocaleGetters.h"
#include "Partners/OLVATracker.h"
#include "Records/Advertising.h"
#include "Records/Subscriptions.h"
#include "Store/StoreRules.h"
#include "Text/AnyText.h"

// The events of purchases, offers and adverts.
namespace Kvd::Analytics {

namespace {

using Origin = StoreBuyOriginAnalytics;

constexpr const char* Subscription = "subscription";

String PriceText(Ref<IapRefBase> iap) {
    return ToText(ToIntegerLimited<int64_t>(static_cast<float>(iap->defaultPriceMils) * 0.1f));
}

String DescribeIap(Ref<IapRefBase> iap) {
    return JsonObject().Set("iap_id", iap).Set("product_id", iap->productId).Text();
}

String DescribeOrigin(Origin origin) {
    return origin == Origin::Unknown ? "" : JsonOf("iap_originated", TextOf(origin).ToLower());
}

String OfferSource(Origin origin, const String& categoryId) {
    switch (origin) {
    case Origin::Popup: return "popup";
    case Origin::Sidearms: return "armory";
    case Origin::Gameplay: return "gameplay";
    case Origin::Event_Chest: return "event_chest";
    case Origin::Carousel: return "carousel";
    default: return categoryId;
    }
}

Envelope DescribeOffer(Ref<StoreProductRef> product, Origin origin) {
    const String source = OfferSource(origin, IdOf(product->categoryRef));
    return {.st1 = IdOf(product), .st3 = origin == Origin::Unknown ? "" : JsonOf("offer_source", source)};
}

Envelope DescribeOffer(Ref<SubscriptionRef> subscription) {
    return {.st1 = IdOf(subscription),
        .st3 = JsonOf("offer_source", Subscription),
        .level = JsonOf("iap_originated", Subscription)};
}

void LogAdEvent(const EventLog& log, const char* name, const auto& showId, const AdPlacementName& placement) {
    log.LogEvent(name, [&] { return Envelope{.st2 = placement.id, .st3 = ToText(showId.id)}; });
}

void LogAdEnd(const EventLog& log, const auto& showId, const AdPlacementName& placement, bool isSucceeded,
    const String& duration, const String& adNetwork, const String& error) {
    log.LogEvent(isSucceeded ? "ad_conversion" : "ad_err",
        [&] { return Envelope{duration, placement.id, ToText(showId.id), adNetwork, error}; });
}

// Returns the name by which the revenue tracker knows a mediation platform.
String MediationNetwork(const String& adPlatform) {
    if (adPlatform == "AppLovin Max") return "ApplovinMax";
    return adPlatform == "LevelPlay" ? "IronSource" : adPlatform;
}

} // namespace

EcoSource GameAnalytics::GetEcoSource(StoreProductId storeProductId) {
    return _parameters.isReady() ? _parameters.GetEcoSource(storeProductId) : EcoSource::Store;
}

EcoSource GameAnalytics::GetEcoSink(StoreProductId storeProductId) {
    return _parameters.isReady() ? _parameters.GetEcoSink(storeProductId) : EcoSource::Store;
}

void GameAnalytics::LogStorePurchaseStart(Ref<IapRefBase> iapRef, Ref<StoreProductRef> product, Origin buyOrigin) {
    _log->LogEvent("store_purchase_start", [&] {
        return Envelope{IdOf(product), JsonOf("iap_id", iapRef), JsonOf("analytic_string", product->categoryRef), "",
            PriceText(iapRef), DescribeOrigin(buyOrigin)};
    });
    LogFacebookEvent("fb_mobile_initiated_checkout");
}

void GameAnalytics::LogStoreSubscriptionPurchaseStart(Ref<SubscriptionPlanRef> plan) {
    _log->LogEvent("store_purchase_start", [&] {
        return Envelope{IdOf(plan->subscriptionRef), JsonOf("iap_id", plan), JsonOf("analytic_string", Subscription),
            "", PriceText(plan), JsonOf("iap_originated", Subscription)};
    });
    LogFacebookEvent("fb_mobile_initiated_checkout");
}

void GameAnalytics::LogFirstPurchase() { LogFacebookEvent("fb_mobile_add_to_cart"); }
void GameAnalytics::LogSubscriptionTrialStart() { LogCrashlyticsEvent("start_trial"); }

void GameAnalytics::LogStorePurchaseSuccess(const PurchaseData& data, Ref<IapRefBase> iapRef) {
    if (_log->IsDisposed()) return;
    _log->LogEvent("store_purchase_success", [&] {
        const String category = data.storeCategoryRef.GetId();
        const String chain = GameAnalyticsParams::GetChainOffersSource(_parameters.FindProduct(data.storeProductRef));
        JsonObject details;
        details.Set("transaction_id", data.transactionId).Set("analytic_string", category);
        details.Set("distr_tag", data.distributionTag).Set("cont_tag", data.contentTag);
        details.Set("offer_source", chain.IsNull() ? OfferSource(data.storeBuyOrigin, category) : chain);
        return Envelope{data.storeProductRef.GetId(), DescribeIap(iapRef), details.Text(),
            ToText(_parameters.Get<StoreRules>().GetIapPaymentsCount()), ToText(data.priceCents)};
    });
    LogFacebookPurchase(data.priceCents);
}

void GameAnalytics::LogStoreSubscriptionPurchaseSuccess(Ref<SubscriptionPlanRef> plan, const String& transactionId) {
    if (_log->IsDisposed()) return;
    const int64_t cents = plan->defaultPriceMils / 10;
    _log->LogEvent("store_purchase_success", [&] {
        JsonObject details;
        details.Set("transaction_id", transactionId);
        for (const char* key : {"analytic_string", "distr_tag", "cont_tag", "offer_source"})
            details.Set(key, Subscription);
        return Envelope{IdOf(plan->subscriptionRef), DescribeIap(plan), details.Text(),
            ToText(_parameters.Get<StoreRules>().GetIapPaymentsCount()), ToText(cents)};
    });
    LogFacebookPurchase(cents);
}

void GameAnalytics::LogStorePurchaseFail(
    const PurchaseData& data, Ref<IapRefBase> iapRef, const String& transactionId, const String& reason) {
    _log->LogEvent("store_purchase_fail", [&] {
        JsonObject details;
        details.Set("transaction_id", transactionId).Set("analytic_string", data.storeCategoryRef.GetId());
        details.Set("fail_code", reason);
        return Envelope{data.storeProductRef.GetId(), DescribeIap(iapRef), details.Text(), "", ToText(data.priceCents)};
    });
}

void GameAnalytics::LogOfferShow(Ref<StoreProductRef> product, Origin buyOrigin) {
    _log->LogEvent("offer_show", [&] {
        Envelope envelope = DescribeOffer(product, buyOrigin);
        envelope.level = DescribeOrigin(buyOrigin);
        return envelope;
    });
}

void GameAnalytics::LogOfferShow(Ref<StoreChainCatalogRef> chain, Origin buyOrigin) {
    _log->LogEvent("offer_show", [&] {
        return Envelope{.st1 = IdOf(chain),
            .st3 = JsonOf("offer_source", GameAnalyticsParams::GetChainOffersChainId(chain)),
            .level = DescribeOrigin(buyOrigin)};
    });
}

void GameAnalytics::LogOfferShow(Ref<SubscriptionRef> subscriptionRef) {
    _log->LogEvent("offer_show", [&] { return DescribeOffer(subscriptionRef); });
}

void GameAnalytics::LogOfferClicked(Ref<SubscriptionPlanRef> plan) {
    _log->LogEvent("offer_clicked", [&] { return DescribeOffer(plan->subscriptionRef); });
}

void GameAnalytics::LogOfferClose(Ref<StoreProductRef> product, Origin buyOrigin) {
    _log->LogEvent("offer_close", [&] { return DescribeOffer(product, buyOrigin); });
}

void GameAnalytics::LogOfferCloseConfirmed(Ref<StoreProductRef> product, Origin buyOrigin) {
    _log->LogEvent("offer_close_confirmed", [&] { return DescribeOffer(product, buyOrigin); });
}

void GameAnalytics::LogAdOffer(Ref<PriceBaseRef> priceRef) {
    if (const auto advert = priceRef.As<AdsPriceRef>())
        _log->LogEvent("ad_offer", [&] { return Envelope{.st2 = advert->placementRef->name.id}; });
}

void GameAnalytics::LogAdOffer(Ref<PriceBaseRef> priceRef, EnergyStoreBuyOrigin origin) {
    if (origin == EnergyStoreBuyOrigin::InsufficientEnergyHordeEvent) LogAdOffer(priceRef);
}

void GameAnalytics::LogAdClicked(AdShowId id, const AdPlacementName& placement) {
    LogAdEvent(*_log, "ad_clicked", id, placement);
}

void GameAnalytics::LogRewardedAdBegin(AdShowId id, const AdPlacementName& placement) {
    LogAdEvent(*_log, "ad_display", id, placement);
}

void GameAnalytics::LogInterstitialAdBegin(InterstitialAdId id, const AdPlacementName& placement) {
    LogAdEvent(*_log, "ad_display", id, placement);
}

void GameAnalytics::LogRewardedAdEnd(AdShowId id, const AdPlacementName& placement, bool isSucceeded,
    int32_t adShowDurationSec, const String& adNetwork, const String& asError) {
    LogAdEnd(*_log, id, placement, isSucceeded, ToText(adShowDurationSec), adNetwork, asError);
}

void GameAnalytics::LogInterstitialAdEnd(InterstitialAdId id, const AdPlacementName& placement, bool isSucceeded,
    int32_t adShowDurationSec, const String& adNetwork, const String& asError) {
    LogAdEnd(*_log, id, placement, isSucceeded, ToText(adShowDurationSec), adNetwork, asError);
}

void GameAnalytics::LogInterruptedAdHandled(AdShowId id, const AdPlacementName& placement, bool isSucceeded) {
    LogAdEnd(*_log, id, placement, isSucceeded, "", "Unknown Ad Network", isSucceeded ? "" : "manual");
}

void GameAnalytics::LogAdImpression(const AdImpressionData& data) {
    EventLog::Guard([&] {
        _scope->Resolve<IAdImpressionAnalytics>()->LogAdImpression(
            data.adPlatform, data.adSource, data.adFormat, data.adUnitName, data.currency, data.revenue);
        JSON::NodeMap parameters;
        parameters.Set("ad_type", data.adType == AdvertisingType::Rewarded ? "rewarded_video" : "interstitial");
        _scope->Resolve<OLVA::OLVATracker>()->TrackAdRevenue(
            data.adSource, MediationNetwork(data.adPlatform), data.revenue, data.currency, std::move(parameters));
    });
}

void GameAnalytics::LogIdfaTrackingRequested(bool isTrackingAllowed) {
    _log->LogEvent("idfa_agreement", [&] {
        return Envelope{isTrackingAllowed ? "1" : "0", Localization::LocaleGetters::GetLocale({"en"}).language};
    });
}

void GameAnalytics::LogIntermediateAccumulatedAdsRevenue(int64_t) {
    AddMetric("TenAds");
    _log->LogEvent("TenAds_revenue", FieldGroups::None, [] { return Envelope(); });
    LogCrashlyticsEvent("TenAds_revenue");
}

void GameAnalytics::LogOfferwallEvent(const char* evtName, Ref<StoreProductRef> product) const {
    String placement, source;
    if (_parameters.GetOfferwallSource(product, placement, source))
        _log->LogEvent(evtName, [&] { return Envelope{.st2 = placement, .level = source}; });
}

void GameAnalytics::LogAdOfferOfferwall(Ref<StoreProductRef> product) { LogOfferwallEvent("ad_offer", product); }
void GameAnalytics::LogAdClickedOfferwall(Ref<StoreProductRef> product) { LogOfferwallEvent("ad_clicked", product); }
void GameAnalytics::LogAdDisplayOfferwall(Ref<StoreProductRef> product) { LogOfferwallEvent("ad_display", product); }

void GameAnalytics::LogAdConversionOfferwall(const String& adNetwork) {
    _log->LogEvent("ad_conversion", [&] { return Envelope{.st4 = adNetwork}; });
}

} // namespace Kvd::Analytics
