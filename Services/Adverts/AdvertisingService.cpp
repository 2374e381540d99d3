#include "Adverts/AdvertisingService.h"

#include "Records/Advertising.h"
#include "Records/GameConfig.h"
#include "Scene/Application.h"
#include "Text/Format.h"
#include "Text/Parse.h"

namespace Kvd::Advertising {

using Mediators::AdStatusData;

static String NetworkOf(const AdStatusData& status) {
    return status.adNetwork.IsNullOrEmpty() ? "Unknown" : status.adNetwork;
}

std::optional<int64_t> ToRevenueMicros(std::optional<double> revenue) {
    if (!revenue || !std::isfinite(*revenue)) return {};
    return CastToInteger<int64_t>(RoundToEven(Parse<double>(Format("{0:G15}", *revenue * 1e6))));
}

AdvertisingService::AdvertisingService(std::shared_ptr<IAdMediator> mediator,
    std::shared_ptr<SoundManager::ISoundManager> sounds, std::shared_ptr<ITcfService> consent,
    std::shared_ptr<IClientGameAnalytics> analytics, Ref<GameConfigRef> config,
    std::shared_ptr<IThreadInfoService> threadInfo, std::shared_ptr<Crashlytics::ICrashlytics> crashlytics)
    : _mediator(std::move(mediator)), _sounds(std::move(sounds)), _config(*config->advertisingServiceConfigRef),
      _threadInfo(std::move(threadInfo)), _crashlytics(std::move(crashlytics)) {
    const auto mark = [this](const char* key) {
        return [this, key](const AdStatusData& status) { _crashlytics->SetKeyValue(key, NetworkOf(status)); };
    };
    _subscriptions.Add(_mediator->rewardedAdReadinessChanged().Subscribe([this] { _readinessChanged.OnNext(); }));
    _subscriptions.Add(_mediator->adImpressionDataLoaded().Subscribe(
        [analytics](const AdImpressionData& impression) { analytics->LogAdImpression(impression); }));
    _subscriptions.Add(_mediator->rewardedAdOpened().Subscribe(mark("RewardedAdOpened")));
    _subscriptions.Add(_mediator->interstitialAdOpened().Subscribe(mark("InterstitialAdOpened")));
    _subscriptions.Add(consent->changed().Subscribe([this, consent] {
        _mediator->SetPersonalizedAdsConsent(
            consent->state() == TcfState::ConsentNotRequired || consent->state() == TcfState::PersonalizedAdsAccepted);
    }));
    if (_config.isRewardedSubstitutionEnabled) LoadInterstitialAd();
}

void AdvertisingService::Dispose() {
    _subscriptions.Dispose();
    _tasks.End();
    _lifetime.Cancel();
}

bool AdvertisingService::IsRewardedAdReady(const AdPlacementName& name) const {
    return _mediator->GetRewardedAdStatusData(name).status == Mediators::AdStatus::Available;
}

bool AdvertisingService::IsInterstitialAdReady(const AdPlacementName& name) const {
    return _mediator->GetInterstitialAdStatusData(name).status == Mediators::AdStatus::Available;
}

Async<> AdvertisingService::Load() {
    if (std::exchange(_isInterstitialLoading, true)) co_return;
    const Disposable done([this] { _isInterstitialLoading = false; });
    int32_t attempts = 0;
    do {
        const Mediators::AdLoadResult result = co_await _mediator->LoadInterstitialAd(_lifetime.Token());
        if (result.status == Mediators::AdLoadResultStatus::Succeeded) co_return;
        co_await Application::Get().DelayUnscaled(_config.loadRetryDelayMs / 1000.0);
    } while (++attempts < _config.loadRetryCount);
}

bool AdvertisingService::ShouldSubstitute(const AdStatusData& rewarded, const AdStatusData& interstitial) const {
    return _config.isRewardedSubstitutionEnabled && interstitial.status == Mediators::AdStatus::Available &&
           !_config.rewardedNetworksSubstitutionExclusions.Contains(interstitial.adNetwork) && rewarded.revenue &&
           interstitial.revenue && *interstitial.revenue > *rewarded.revenue;
}

Disposable AdvertisingService::PauseSounds() const {
    _sounds->PauseSoundSystem(0.0f);
    return Disposable([sounds = _sounds] { sounds->ResumeSoundSystem(0.0f); });
}

Async<AdShowResult> AdvertisingService::ShowRewardedAd(AdPlacementName name, CancellationToken token) {
    token.ThrowIfCancellationRequested();
    const AdStatusData rewarded = _mediator->GetRewardedAdStatusData(name);
    if (rewarded.status != Mediators::AdStatus::Available)
        throw InvalidOperationException(Format("Rewarded Ad is not ready to be shown for the placement {0}.",
            Format("AdPlacementName:{0}", name.value())));

    const AdStatusData interstitial = _mediator->GetInterstitialAdStatusData(name);
    const bool isSubstituted = ShouldSubstitute(rewarded, interstitial);
    const String network = NetworkOf(isSubstituted ? interstitial : rewarded);
    _threadInfo->HandleAdShowStarted(network);
    const Disposable ended([&] { _threadInfo->HandleAdShowEnded(network); });
    if (isSubstituted) {
        const AdShowResult result = co_await ShowInterstitialAd(name, token);
        LoadInterstitialAd();
        co_return result;
    }
    _crashlytics->SetKeyValue("ShowRewarded", network);
    const Disposable silence = PauseSounds();
    co_return co_await _mediator->ShowRewardedAd(name, token);
}

Async<AdShowResult> AdvertisingService::ShowInterstitialAd(AdPlacementName name, CancellationToken token) {
    _crashlytics->SetKeyValue("ShowInterstitialAd", NetworkOf(_mediator->GetInterstitialAdStatusData(name)));
    const Disposable silence = PauseSounds();
    co_return co_await _mediator->ShowInterstitialAd(name, token);
}

} // namespace Kvd::Advertising
