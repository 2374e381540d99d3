#include "Adverts/IronSourceMediator.h"

#include "Scene/Application.h"
#include "Streams/Tasks.h"

namespace Kvd::Advertising::Mediators {

IronSourceMediator::IronSourceMediator(const IronSourceMediatorRef& record, String player,
    std::shared_ptr<IPartnerSdk> port, std::shared_ptr<AdSdkState> shared)
    : SdkAdMediator(std::move(port), std::move(shared), std::move(player)) {
    sdk->Call(Module, "addListener", WhileAlive(std::bind_front(&IronSourceMediator::OnEvent, this)));
    if (record.useAdQuality) StartAdQuality(record.appKey);
    if (!std::exchange(state->isInitialized, true)) {
        sdk->Call(Module, "setUserId", playerId);
        sdk->Call(Module, "init", record.appKey);
    }
    _pauses = Application::Get().paused.Skip(1).Subscribe(
        [this](bool isPaused) { sdk->Call(Module, "onApplicationPause", isPaused); });
}

void IronSourceMediator::Dispose() {
    _pauses.Dispose();
    sdk->Call(Module, "removeListener");
    SdkAdMediator::Dispose();
}

bool IronSourceMediator::IsRewardedAdReady(const AdPlacementName& name) const {
    return IsTrue(sdk->Call(Module, "isRewardedVideoAvailable")) &&
           !IsTrue(sdk->Call(Module, "isRewardedVideoPlacementCapped", name.value()));
}

bool IronSourceMediator::IsInterstitialAdReady(const AdPlacementName& name) const {
    return IsTrue(sdk->Call(Module, "isInterstitialReady")) &&
           !IsTrue(sdk->Call(Module, "isInterstitialPlacementCapped", name.value()));
}

Async<AdLoadResult> IronSourceMediator::LoadInterstitialAd(CancellationToken token) {
    if (IsTrue(sdk->Call(Module, "isInterstitialReady"))) co_return AdLoadResult::CreateSucceeded();
    sdk->Call(Module, "loadInterstitial");
    co_return co_await First<AdLoadResult>(interstitialLoaded, token);
}

void IronSourceMediator::Show(AdvertisingType type, const AdPlacementName& name) {
    sdk->Call(Module, type == AdvertisingType::Rewarded ? "showRewardedVideo" : "showInterstitial", name.value());
}

// An error is the first argument of its event, and the advert's information the last.
void IronSourceMediator::OnEvent(const String& event, const OLVA::NodeList& arguments) {
    const OLVA::Node none;
    const OLVA::Node& info = arguments.IsEmpty() ? none : arguments.Last();
    const String network = TextIn(info, "adNetwork");
    const std::optional<double> revenue = RevenueOf(info, "revenue");
    const auto error = [&] { return TextIn(arguments[0], "description"); };

    if (event == "rewardedAvailable") SetRewardedStatus({AdStatus::Available, network, revenue});
    if (event == "rewardedUnavailable") SetRewardedStatus(AdStatusData::CreateUnavailable());
    if (event == "rewardedOpened") rewardedOpened.OnNext(state->rewardedAdStatus);
    if (event == "rewardedClosed") rewardedFinished.OnNext(AdShowResult::CreateSucceeded(network, revenue));
    if (event == "rewardedShowFailed") rewardedFinished.OnNext(AdShowResult::CreateFailed(network, error()));

    if (event == "interstitialLoadFailed" || event == "interstitialShowFailed") state->interstitialAdStatus = {};
    if (event == "interstitialReady") {
        state->interstitialAdStatus = {AdStatus::Available, network, revenue};
        interstitialLoaded.OnNext(AdLoadResult::CreateSucceeded());
    }
    if (event == "interstitialLoadFailed") interstitialLoaded.OnNext(AdLoadResult::CreateFailed(error()));
    if (event == "interstitialOpened") interstitialOpened.OnNext(state->interstitialAdStatus);
    if (event == "interstitialClosed") interstitialFinished.OnNext(AdShowResult::CreateSucceeded(network, revenue));
    if (event == "interstitialShowFailed") interstitialFinished.OnNext(AdShowResult::CreateFailed(network, error()));

    if (event == "initializationCompleted") state->isInitialized = true;
    if (event == "impressionDataReady") {
        const String unit = TextIn(info, "adUnit");
        impressions.OnNext({"ironSource", network, unit, TextIn(info, "instanceName"), "USD", revenue.value_or(0),
            unit == "interstitial" ? AdvertisingType::Interstitial : AdvertisingType::Rewarded});
    }
}

} // namespace Kvd::Advertising::Mediators
