#include "Adverts/AdShowModel.h"

#include "Diagnostics/Log.h"
#include "Records/Advertising.h"
#include "Records/GameConfig.h"
#include "Scene/Application.h"

namespace Kvd::Advertising::Model {

DESCRIBE(AdStatus, VALUES(Ready, AnotherAdInProgress, PlacementOnCooldown, PlacementNotReady, NotLoaded))

AdShowModel::AdShowModel(std::shared_ptr<MetaModel> meta, std::shared_ptr<IAdvertisingService> advertising,
    std::shared_ptr<IClientGameAnalytics> analytics)
    : _meta(std::move(meta)), _rules(_meta->rules.Get<AdShowRules>()), _advertising(std::move(advertising)),
      _analytics(std::move(analytics)),
      _readiness(_advertising->rewardedAdReadinessChanged().Skip(1).Subscribe([this] { _meta->NotifyChanged(); })) {}

void AdShowModel::Dispose() {
    _readiness.Dispose();
    _tasks.End();
    _lifetime.Cancel();
}

AdStatus AdShowModel::GetAdStatus(Ref<AdPlacementRef> placement) const {
    if (_isAdShowing) return AdStatus::AnotherAdInProgress;
    if (_rules.placements.GetAdPlacementStatus(placement) != AdPlacementStatus::Ready)
        return AdStatus::PlacementNotReady;
    return _advertising->IsRewardedAdReady(placement->name) || IsSkipEnabled() ? AdStatus::Ready : AdStatus::NotLoaded;
}

void AdShowModel::ShowRewardedAd(AdShowId show) {
    if (_isAdShowing) throw InvalidOperationException("Rewarded ad is already been showing.");
    Show(show).Detach();
}

// A show that throws or is cancelled ends as failed, so that the purchase does not stay open. Only one that is cut off
// by the end of the meta game stays, for HandleInterruptedAdShows.
Async<> AdShowModel::Show(AdShowId show) {
    const AdPlacementName name = GetAdShowInfo(show).placementRef->name;
    _isAdShowing = true;
    started.OnNext(show);
    _meta->NotifyChanged();
    _analytics->LogRewardedAdBegin(show, name);
    const double start = Application::Get().GetTime().unscaled;

    const Async<AdShowResult> showing = _advertising->ShowRewardedAd(name, _lifetime.Token());
    co_await showing.Ended();
    if (showing.IsFaulted()) LOG(Warn, "The advert can't be shown: {0}", ErrorText(showing.Error()));
    const AdShowResult result = showing.IsFaulted() || showing.IsCanceled()
                                    ? AdShowResult::CreateFailed("", ErrorText(showing.Error()))
                                    : showing.Result();
    _isAdShowing = false;
    ended.OnNext({show, result.IsSucceeded(), result.revenue});
    _analytics->LogRewardedAdEnd(show, name, result.IsSucceeded(),
        static_cast<int32_t>(Application::Get().GetTime().unscaled - start), result.adNetwork, result.error);
    _meta->NotifyChanged();
}

void AdShowModel::HandleInterruptedAdShows() {
    const bool isRewarded = _meta->rules.configRef.advertisingFeatureConfig->rewardInterruptedAdShow;
    for (const AdShowId show : _rules.GetInterruptedAdShows()) {
        const AdPlacementName name = GetAdShowInfo(show).placementRef->name;
        ended.OnNext({show, isRewarded});
        _analytics->LogInterruptedAdHandled(show, name, isRewarded);
    }
}

} // namespace Kvd::Advertising::Model
