/*
 * Turns the calls and events of the mediation SDK into the load and show results that
 * SdkAdMediator waits for. The constructor starts Initialize, which repeats TryStart; a successful
 * start adds the listeners, requests the first loads and sets _isInitialized, on which readiness
 * and the sending of consent depend. OnEvent then receives the SDK's events and hands them on by
 * kind. Impressions wait in the shared state until the show ends, when OnDismissed or
 * OnFailedToShow takes them into the result.
 */
#include "Adverts/XMediator.h"

#include "Diagnostics/Log.h"
#include "Scene/Application.h"
#include "Streams/Tasks.h"

namespace Kvd::Advertising::Mediators {

using enum AdvertisingType;

static const char* ModuleOf(AdvertisingType type) {
    return type == Rewarded ? XMediator::RewardedModule : XMediator::InterstitialModule;
}

// Without a value, hasUserConsent is sent as a null node, which keeps "not asked yet" apart from a
// refusal.
static OLVA::Node ConsentInformation(std::optional<bool> hasUserConsent) {
    return OLVA::Record("hasUserConsent", hasUserConsent ? OLVA::Node(*hasUserConsent) : OLVA::Node(), "doNotSell",
        nullptr, "isChildDirected", nullptr, "isCMPAutomationEnabled", false);
}

XMediator::XMediator(
    const XMediatorRef& record, String player, std::shared_ptr<IPartnerSdk> port, std::shared_ptr<AdSdkState> shared)
    : SdkAdMediator(std::move(port), std::move(shared), std::move(player)), _record(record) {
    // The start goes on after the constructor returns. Until it succeeds, IsReady answers false
    // and a new consent is only remembered.
    Initialize().Detach();
}

void XMediator::Dispose() {
    SdkAdMediator::Dispose();
    // The listeners are added only by a successful start, so there is nothing to remove without
    // one. Clearing the flag also keeps a second Dispose from removing them again.
    if (std::exchange(_isInitialized, false))
        for (const AdvertisingType type : {Rewarded, Interstitial}) sdk->Call(ModuleOf(type), "removeListener");
}

Async<> XMediator::Initialize() {
    try {
        int32_t attempts = 0;
        while (!co_await TryStart()) {
            co_await Application::Get().DelayUnscaled(_record.delayBetweenInitAttempts.TotalSeconds());
            // With initAttemptsCount 3 there are at most three tries, and the delay follows each
            // failed one, the last included. A count of 0 still gives one try.
            if (++attempts >= _record.initAttemptsCount) break;
        }
    } catch (const OperationCanceledException&) {
        // Disposed meanwhile; the SDK must still get the consent.
    }
    // Reached also when all the tries failed. The advert quality SDK gets the app key when the
    // record has no key of its own for it.
    if (_record.useAdQuality)
        StartAdQuality(_record.adQualityKey.IsNullOrEmpty() ? _record.appKey : _record.adQualityKey);
    // Delivers a consent that was set during the start, when SetPersonalizedAdsConsent could only
    // store it.
    SendConsent();
}

Async<bool> XMediator::TryStart() {
    sdk->Call(Module, "SetPauseOnAdPresentation", _record.shouldPauseOnAdPresentation);
    const OLVA::NodeList answer = co_await sdk->Ask(Module, "StartWith", _record.appKey,
        OLVA::Record("test", false, "verbose", false, "userProperties", OLVA::Record("userId", playerId),
            "consentInformation", ConsentInformation({})));
    // An answer whose isSuccess is missing or not a boolean counts as a failure too, and leads to
    // another try.
    if (!IsTrue(OLVA::MemberOf(answer[0], "isSuccess"))) {
        if (const String failure = TextIn(answer[0], "failure"); !failure.IsNull())
            LOG(Warn, "XMediatorAds.StartWith.initCallback: {0} = {1}", "failure", failure);
        else
            LOG(Warn, "XMediatorAds.StartWith.initCallback: unexpected failure");
        co_return false;
    }
    // The listeners must be in place before the loads are requested, or the first OnLoaded could
    // be missed.
    for (const AdvertisingType type : {Rewarded, Interstitial})
        sdk->Call(ModuleOf(type), "addListener", WhileAlive(std::bind_front(&XMediator::OnEvent, this, type)));
    for (const AdvertisingType type : {Rewarded, Interstitial}) sdk->Call(ModuleOf(type), "Load", PlacementOf(type));
    co_return _isInitialized = true;
}

void XMediator::adQualitySdkInitFailed(const String& code, const String& message) {
    LOG(Warn, "XMediatorAds: IronSource: AdQuality SDK initialization failed:{0}\n{1}.", code, message);
}

void XMediator::SetPersonalizedAdsConsent(bool isAllowed) {
    _hasUserConsent = isAllowed;
    if (_isInitialized) SendConsent();
}

void XMediator::SendConsent() const {
    // Sends nothing until the player's choice is known, so an unset consent is never passed off as
    // a refusal.
    if (_hasUserConsent) sdk->Call(Module, "SetConsentInformation", ConsentInformation(_hasUserConsent));
}

const String& XMediator::PlacementOf(AdvertisingType type) const {
    return type == Rewarded ? _record.rewardedVideoPlacementId : _record.interstitialVideoPlacementId;
}

bool XMediator::IsReady(AdvertisingType type) const {
    // The flag is tested first, so the SDK is not asked about a placement before it has started.
    return _isInitialized && IsTrue(sdk->Call(ModuleOf(type), "IsReady", PlacementOf(type)));
}

Async<AdLoadResult> XMediator::LoadInterstitialAd(CancellationToken token) {
    // An advert that is already loaded may raise no further event, so waiting for one here could
    // last until the token is cancelled.
    if (IsReady(Interstitial)) co_return AdLoadResult::CreateSucceeded();
    co_return co_await First<AdLoadResult>(interstitialLoaded, token);
}

void XMediator::Show(AdvertisingType type, const AdPlacementName& name) {
    // The watch time is measured from this point. OnDismissed compares it with the record's
    // minimum.
    if (type == Rewarded) _rewardedShowStartTime = Application::Get().GetTime().unscaled;
    sdk->Call(ModuleOf(type), "ShowFromAdSpace", PlacementOf(type), name.value());
}

// The first argument of each event is its placement.
void XMediator::OnEvent(AdvertisingType type, const String& event, const OLVA::NodeList& arguments) {
    const String placement = OLVA::TextOf(arguments[0]);
    if (event == "OnFailedToShow")
        LOG(Warn, String(ModuleOf(type)) + Format(".OnFailedToShow: {0} = {1} {2} = {3}", "placementId", placement,
                                               "showError", OLVA::TextOf(arguments[1])));
    // Events of other placements stop here, so they cannot change the statuses or end a wait; a
    // failed show has been logged before that.
    if (placement != PlacementOf(type)) return;

    if (event == "OnLoaded") OnLoaded(type, OLVA::MemberOf(arguments[1], "success"));
    if (event == "OnShowed" && type == Rewarded) rewardedOpened.OnNext(state->rewardedAdStatus);
    if (event == "OnShowed" && type == Interstitial) interstitialOpened.OnNext(state->interstitialAdStatus);
    if (event == "OnDismissed") OnDismissed(type);
    if (event == "OnFailedToShow") OnFailedToShow(type, OLVA::TextOf(arguments[1]));
    if (event == "OnImpression") {
        const AdImpressionData impression{TextIn(arguments[1], "Mediation"), TextIn(arguments[1], "AdNetwork"),
            type == Rewarded ? "rewarded_video" : "interstitial", {}, "USD",
            RevenueOf(arguments[1], "Revenue").value_or(0), type};
        // Kept because the events that end a show do not carry the advert source or the revenue. A
        // revenue that is missing or unreadable is stored as 0.
        state->lingeringImpressions.Set(type, impression);
        impressions.OnNext(impression);
    }
}

void XMediator::OnLoaded(AdvertisingType type, const OLVA::Node& success) {
    // The SDK reports a load in one event for both outcomes; a null "success" member means that it
    // failed.
    const bool isLoaded = !success.IsNull();
    const AdStatusData status =
        isLoaded ? AdStatusData{AdStatus::Available, TextIn(success, "AdNetwork")} : AdStatusData();
    if (type == Rewarded) {
        if (!isLoaded) {
            LOG(Warn, "XMediatorAds: Ad load failed.");
            LOG(Warn, "XMediatorAds: rewarded ads are unavailable.");
        }
        return SetRewardedStatus(status);
    }
    if (!isLoaded) {
        LOG(Warn, "XMediatorAds.Interstitial.OnLoaded: placementId = {0} failure", PlacementOf(type));
        LOG(Warn, "XMediatorAds: interstitial ad load failed.");
    }
    // The status is stored before the waiters are told, so that whoever resumes from
    // LoadInterstitialAd reads the new one.
    state->interstitialAdStatus = status;
    interstitialLoaded.OnNext(isLoaded ? AdLoadResult::CreateSucceeded() : AdLoadResult::CreateFailed({}));
}

void XMediator::OnDismissed(AdvertisingType type) {
    const std::optional<AdImpressionData> impression = TakeImpression(type);
    // A dismissal without an impression still counts as a finished show, only with no source and
    // no revenue.
    const AdShowResult watched = impression ? AdShowResult::CreateSucceeded(impression->adSource, impression->revenue)
                                            : AdShowResult::CreateSucceeded({}, {});
    if (type == Interstitial) return interstitialFinished.OnNext(watched);
    // Unscaled time does not depend on the game's time scale, so slowing or stopping game time
    // during the advert does not shorten the result. The limit itself is not enough: with a
    // minimum of 5 seconds, 5.0 fails and 5.1 succeeds.
    const double seconds = Application::Get().GetTime().unscaled - _rewardedShowStartTime;
    rewardedFinished.OnNext(seconds > _record.minRewardedWatchTime.TotalSeconds()
                                ? watched
                                : AdShowResult::CreateFailed(watched.adNetwork, "Min watch time not passed"));
}

void XMediator::OnFailedToShow(AdvertisingType type, const String& error) {
    if (type == Interstitial) {
        LOG(Warn, "XMediator: interstitial ad show failed.");
        // Only the interstitial status is reset. The rewarded one stays stored, and
        // GetRewardedAdStatusData returns it only while the SDK says that an advert is ready.
        state->interstitialAdStatus = AdStatusData::CreateUnavailable();
    }
    const std::optional<AdImpressionData> impression = TakeImpression(type);
    (type == Rewarded ? rewardedFinished : interstitialFinished)
        .OnNext(AdShowResult::CreateFailed(impression ? impression->adSource : String(), error));
}

std::optional<AdImpressionData> XMediator::TakeImpression(AdvertisingType type) {
    const AdImpressionData* stored = state->lingeringImpressions.Find(type);
    // Copied before the removal, since the pointer leads into the map. Removing the entry keeps
    // this impression from being credited to the next show of the same type.
    const auto impression = stored ? std::optional(*stored) : std::nullopt;
    state->lingeringImpressions.Remove(type);
    return impression;
}

} // namespace Kvd::Advertising::Mediators
