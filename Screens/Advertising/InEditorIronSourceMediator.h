#pragma once
#include "Adverts/IAdMediator.h"
#include "Shell/GenericWindow/ShowGenericWindow.h"

namespace Kvd::Advertising::Mediators {

// Stands in for a mediator where its SDK is missing: a window takes the advert's place. The window's last button ends
// the advert as watched; any other way out cuts it short.
class InEditorIronSourceMediator final : public IAdMediator {
public:
    static constexpr const char* adNetwork = "in_editor_ironsource_network";
    static constexpr double revenue = 0.5, fakeAdLoadingDuration = 4; // in currency units; in seconds
    static constexpr int32_t interstitialLoadDelayMs = 2000;

    InEditorIronSourceMediator(std::shared_ptr<ShowGenericWindow> show, Ref<GenericWindowRef> window)
        : _show(std::move(show)), _window(window) {}

    AdStatusData GetRewardedAdStatusData(const AdPlacementName&) const override { return {AdStatus{_hasRewarded}}; }
    AdStatusData GetInterstitialAdStatusData(const AdPlacementName&) const override {
        return {AdStatus{_hasInterstitial}};
    }
    Async<AdShowResult> ShowRewardedAd(AdPlacementName name, CancellationToken token) override;
    Async<AdShowResult> ShowInterstitialAd(AdPlacementName name, CancellationToken token) override;
    Async<AdLoadResult> LoadInterstitialAd(CancellationToken token) override;
    void SetPersonalizedAdsConsent(bool) override {}

private:
    Async<> Reload(CancellationToken token);

    const std::shared_ptr<ShowGenericWindow> _show;
    const Ref<GenericWindowRef> _window;
    bool _hasRewarded = true, _hasInterstitial = false;
};

} // namespace Kvd::Advertising::Mediators
