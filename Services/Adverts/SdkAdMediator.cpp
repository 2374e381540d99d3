/*
 * Gives the SDK mediators their common behaviour: status queries, the show sequence and guarded
 * callbacks. A derived class says whether an advert is ready and starts the show; its event
 * handling then feeds the finished subjects, on which the show methods wait. The advert statuses
 * sit in the shared AdSdkState and not in the mediator, so a new mediator finds what an earlier
 * one stored. Dispose cuts off the callbacks that were wrapped with WhileAlive.
 */
#include "Adverts/SdkAdMediator.h"

#include "Startup/RootScopeEntry.h"
#include "Streams/Tasks.h"
#include "Text/Parse.h"

namespace Kvd::Advertising::Mediators {

static const RootScopeEntry adSdkStateRegistration(
    [](Jub::DI::IScopeConfiguration& scope) { scope.Bind<AdSdkState>(); });

AdStatusData SdkAdMediator::GetRewardedAdStatusData(const AdPlacementName& name) const {
    return IsRewardedAdReady(name) ? state->rewardedAdStatus : AdStatusData::CreateUnavailable();
}

AdStatusData SdkAdMediator::GetInterstitialAdStatusData(const AdPlacementName& name) const {
    return IsInterstitialAdReady(name) ? state->interstitialAdStatus : AdStatusData::CreateUnavailable();
}

Async<AdShowResult> SdkAdMediator::ShowRewardedAd(AdPlacementName name, CancellationToken token) {
    token.ThrowIfCancellationRequested();
    if (!IsRewardedAdReady(name)) co_return AdShowResult::CreateUnavailable();
    Show(AdvertisingType::Rewarded, name);
    co_return co_await First<AdShowResult>(rewardedFinished, token);
}

Async<AdShowResult> SdkAdMediator::ShowInterstitialAd(AdPlacementName name, CancellationToken token) {
    if (!IsInterstitialAdReady(name)) co_return AdShowResult::CreateUnavailable();
    Show(AdvertisingType::Interstitial, name);
    co_return co_await First<AdShowResult>(interstitialFinished, token);
}

void SdkAdMediator::Dispose() {
    // The mediator holds the only strong reference, so this makes the weak pointers in the wrapped
    // callbacks expire.
    _isAlive = nullptr;
    IAdMediator::Dispose();
}

OLVA::SdkCallback SdkAdMediator::WhileAlive(OLVA::SdkCallback handler) const {
    // The handlers capture a raw this, so the weak pointer must be tested before the handler is
    // entered.
    return [alive = std::weak_ptr(_isAlive), handler = std::move(handler)](
               const String& method, const OLVA::NodeList& arguments) {
        if (!alive.expired()) handler(method, arguments);
    };
}

void SdkAdMediator::StartAdQuality(const String& key) {
    sdk->Call(AdQualityModule, "Initialize", key,
        OLVA::Record("TestMode", IsDebug, "LogLevel", IsDebug ? 5 : 0, "UserId", playerId),
        WhileAlive([this](const String& method, const OLVA::NodeList& arguments) {
        if (method == "adQualitySdkInitFailed")
            adQualitySdkInitFailed(OLVA::TextOf(arguments[0]), OLVA::TextOf(arguments[1]));
    }));
}

void SdkAdMediator::SetRewardedStatus(AdStatusData status) {
    // Stored before the notification, so that a subscriber who asks for the status at once gets
    // the new one.
    state->rewardedAdStatus = std::move(status);
    rewardedAdStatusChanged.OnNext();
}

std::optional<double> SdkAdMediator::RevenueOf(const OLVA::Node& record, std::string_view member) {
    const OLVA::Node& value = OLVA::MemberOf(record, member);
    // An integer 2 gives 2.0 and the text "0.015" gives 0.015; a node of another kind gives none.
    if (value.Is<int64_t>()) return static_cast<double>(value.Integer());
    return value.Is<String>() ? TryParse<double>(value.Text()) : std::nullopt;
}

String SdkAdMediator::TextIn(const OLVA::Node& record, std::string_view member) {
    const OLVA::Node& value = OLVA::MemberOf(record, member);
    return value.Is<String>() ? value.Text() : String();
}

} // namespace Kvd::Advertising::Mediators
