#pragma once
#include "Adverts/SdkAdMediator.h"
#include "Records/Advertising.h"

namespace Kvd::Advertising::Mediators {

// Starts its SDK with retries, and serves one rewarded and one interstitial placement. A rewarded advert counts as
// watched when it was on the screen for longer than the record's minimum.
class XMediator final : public SdkAdMediator {
public:
    static constexpr const char* Module = "XMediatorAds";
    static constexpr const char* RewardedModule = "XMediatorAds.Rewarded";
    static constexpr const char* InterstitialModule = "XMediatorAds.Interstitial";

    XMediator(const XMediatorRef& record, String playerId, std::shared_ptr<IPartnerSdk> sdk,
        std::shared_ptr<AdSdkState> state);
    void Dispose() override;

    bool IsInitialized() const { return _isInitialized; }
    bool IsRewardedAdReady(const AdPlacementName&) const override { return IsReady(AdvertisingType::Rewarded); }
    bool IsInterstitialAdReady(const AdPlacementName&) const override { return IsReady(AdvertisingType::Interstitial); }
    // The SDK reloads by itself, so this only waits.
    Async<AdLoadResult> LoadInterstitialAd(CancellationToken token) override;
    void SetPersonalizedAdsConsent(bool isAllowed) override;

private:
    void Show(AdvertisingType type, const AdPlacementName& name) override;
    void adQualitySdkInitFailed(const String& code, const String& message) override;

    Async<> Initialize();
    Async<bool> TryStart();
    void SendConsent() const;
    bool IsReady(AdvertisingType type) const;
    const String& PlacementOf(AdvertisingType type) const;
    void OnEvent(AdvertisingType type, const String& event, const OLVA::NodeList& arguments);
    void OnLoaded(AdvertisingType type, const OLVA::Node& success);
    void OnDismissed(AdvertisingType type);
    void OnFailedToShow(AdvertisingType type, const String& error);
    std::optional<AdImpressionData> TakeImpression(AdvertisingType type);

    const XMediatorRef& _record;
    bool _isInitialized = false;
    std::optional<bool> _hasUserConsent;
    double _rewardedShowStartTime = 0; // in seconds of real time
};

} // namespace Kvd::Advertising::Mediators
