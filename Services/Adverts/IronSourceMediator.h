#pragma once
#include "Adverts/SdkAdMediator.h"
#include "Records/Advertising.h"

namespace Kvd::Advertising::Mediators {

// Starts its SDK once in a run of the program. A rewarded advert that the SDK closes counts as watched.
class IronSourceMediator final : public SdkAdMediator {
public:
    static constexpr const char* Module = "IronSource";

    IronSourceMediator(const IronSourceMediatorRef& record, String playerId, std::shared_ptr<IPartnerSdk> sdk,
        std::shared_ptr<AdSdkState> state);
    void Dispose() override;

    bool IsRewardedAdReady(const AdPlacementName& name) const override;
    bool IsInterstitialAdReady(const AdPlacementName& name) const override;
    Async<AdLoadResult> LoadInterstitialAd(CancellationToken token) override;
    void SetPersonalizedAdsConsent(bool isAllowed) override { sdk->Call(Module, "setConsent", isAllowed); }

private:
    void Show(AdvertisingType type, const AdPlacementName& name) override;
    void OnEvent(const String& event, const OLVA::NodeList& arguments);

    Disposable _pauses;
};

} // namespace Kvd::Advertising::Mediators
