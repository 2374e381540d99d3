#pragma once
#include "Adverts/IAdMediator.h"
#include "Crashlytics/ICrashlytics.h"
#include "Partners/TcfService.h"
#include "Platform/ThreadInfoService.h"
#include "Records/Forward/Game.h"
#include "SoundManager/ISoundManager.h"

namespace Kvd::Advertising {

// The only door to the mediator: shows adverts with the game's sound paused, keeps an interstitial loaded, and passes
// on consent and impressions.
class AdvertisingService final : public IDisposable {
public:
    using IThreadInfoService = Features::ThreadInfo::Runtime::IThreadInfoService;

    AdvertisingService(std::shared_ptr<IAdMediator> mediator, std::shared_ptr<SoundManager::ISoundManager> sounds,
        std::shared_ptr<ITcfService> consent, std::shared_ptr<IClientGameAnalytics> analytics,
        Ref<GameConfigRef> config, std::shared_ptr<IThreadInfoService> threadInfo,
        std::shared_ptr<Crashlytics::ICrashlytics> crashlytics);
    void Dispose() override;

    // Emits at once to each new subscriber.
    const Observable<>& rewardedAdReadinessChanged() const { return _readinessChanged; }
    bool IsRewardedAdReady(const AdPlacementName& name) const;
    bool IsInterstitialAdReady(const AdPlacementName& name) const;

    // Throws unless a rewarded advert is ready. It may show an interstitial that earns more in its place.
    Async<AdShowResult> ShowRewardedAd(AdPlacementName name, CancellationToken token);
    Async<AdShowResult> ShowInterstitialAd(AdPlacementName name, CancellationToken token);
    // Starts a load with retries, unless one is running.
    void LoadInterstitialAd() { Load().Detach(); }

    TaskScope& GetTaskScope() const { return _tasks; }

private:
    Async<> Load();
    bool ShouldSubstitute(const Mediators::AdStatusData& rewarded, const Mediators::AdStatusData& interstitial) const;
    Disposable PauseSounds() const;

    const std::shared_ptr<IAdMediator> _mediator;
    const std::shared_ptr<SoundManager::ISoundManager> _sounds;
    const AdvertisingServiceConfigRef& _config;
    const std::shared_ptr<IThreadInfoService> _threadInfo;
    const std::shared_ptr<Crashlytics::ICrashlytics> _crashlytics;
    const BehaviorSubject<> _readinessChanged{Unit()};
    bool _isInterstitialLoading = false;
    CompositeDisposable _subscriptions;
    CancellationSource _lifetime;
    mutable TaskScope _tasks;
};
using IAdvertisingService = AdvertisingService;

// Converts currency units to millionths: through 15 significant digits, then rounded with halves to even.
std::optional<int64_t> ToRevenueMicros(std::optional<double> revenue);

} // namespace Kvd::Advertising

using Kvd::Advertising::IAdvertisingService;
