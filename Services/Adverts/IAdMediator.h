#pragma once
#include "Rules/ClientGameAnalytics.h"
#include "Streams/Subject.h"
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"

namespace Kvd::Advertising::Mediators {

enum class AdStatus : int32_t { Unavailable, Available };
enum class AdLoadResultStatus : int32_t { Unavailable, Succeeded, Failed };
enum class AdShowResultStatus : int32_t { Unavailable, Succeeded, Failed };

// The advert that is loaded. Network and expected revenue are absent when the SDK does not report them.
struct AdStatusData {
    AdStatus status = AdStatus::Unavailable;
    String adNetwork;
    std::optional<double> revenue;

    static AdStatusData CreateUnavailable() { return {}; }
};

struct AdLoadResult {
    AdLoadResultStatus status{};
    String error;

    static AdLoadResult CreateSucceeded() { return {AdLoadResultStatus::Succeeded, ""}; }
    static AdLoadResult CreateUnavailable() { return {AdLoadResultStatus::Unavailable, "Unavailable"}; }
    static AdLoadResult CreateFailed(String error) { return {AdLoadResultStatus::Failed, std::move(error)}; }
};

struct AdShowResult {
    static constexpr const char* unavailabilityError = "Ad show is unavailable.";

    AdShowResultStatus status{};
    String adNetwork, error;
    std::optional<double> revenue; // in currency units

    static AdShowResult CreateSucceeded(String network, std::optional<double> revenue) {
        return {AdShowResultStatus::Succeeded, std::move(network), "", revenue};
    }
    static AdShowResult CreateUnavailable() { return {AdShowResultStatus::Unavailable, "", unavailabilityError}; }
    static AdShowResult CreateFailed(String network, String error) {
        return {AdShowResultStatus::Failed, std::move(network), std::move(error)};
    }

    bool IsSucceeded() const { return status == AdShowResultStatus::Succeeded; }
};

// The game's only contact with an SDK that serves adverts. Results and events arrive on the main thread, and none
// after Dispose.
class IAdMediator : public IDisposable {
public:
    const Observable<>& rewardedAdReadinessChanged() const { return rewardedAdStatusChanged; }
    const Observable<AdImpressionData>& adImpressionDataLoaded() const { return impressions; }
    const Observable<AdStatusData>& rewardedAdOpened() const { return rewardedOpened; }
    const Observable<AdStatusData>& interstitialAdOpened() const { return interstitialOpened; }

    virtual AdStatusData GetRewardedAdStatusData(const AdPlacementName& name) const = 0;
    virtual AdStatusData GetInterstitialAdStatusData(const AdPlacementName& name) const = 0;
    // Shows an advert; returns Unavailable at once when none is ready. The token ends the wait, not the SDK's advert.
    virtual Async<AdShowResult> ShowRewardedAd(AdPlacementName name, CancellationToken token) = 0;
    virtual Async<AdShowResult> ShowInterstitialAd(AdPlacementName name, CancellationToken token) = 0;
    virtual Async<AdLoadResult> LoadInterstitialAd(CancellationToken token) = 0;
    virtual void SetPersonalizedAdsConsent(bool isAllowed) = 0;

    void Dispose() override { tasks.End(); }
    TaskScope& GetTaskScope() const { return tasks; }

protected:
    const Subject<> rewardedAdStatusChanged;
    const Subject<AdImpressionData> impressions;
    const Subject<AdStatusData> rewardedOpened, interstitialOpened;
    mutable TaskScope tasks;
};

// Adverts are switched off.
class NoOpAdMediator final : public IAdMediator {
public:
    AdStatusData GetRewardedAdStatusData(const AdPlacementName&) const override { return {}; }
    AdStatusData GetInterstitialAdStatusData(const AdPlacementName&) const override { return {}; }
    Async<AdShowResult> ShowRewardedAd(AdPlacementName, CancellationToken) override {
        co_return AdShowResult::CreateUnavailable();
    }
    Async<AdShowResult> ShowInterstitialAd(AdPlacementName, CancellationToken) override {
        co_return AdShowResult::CreateUnavailable();
    }
    Async<AdLoadResult> LoadInterstitialAd(CancellationToken) override { co_return AdLoadResult::CreateUnavailable(); }
    void SetPersonalizedAdsConsent(bool) override {}
};

} // namespace Kvd::Advertising::Mediators

using Kvd::Advertising::Mediators::AdShowResult;
using Kvd::Advertising::Mediators::IAdMediator;
