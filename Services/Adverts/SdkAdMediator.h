#pragma once
#include "Adverts/IAdMediator.h"
#include "Partners/IPartnerSdk.h"

namespace Kvd::Advertising::Mediators {

// What the mediators keep about their SDK, which goes on running when the meta game is loaded again. It lives as long
// as the program.
struct AdSdkState {
    bool isInitialized = false;
    AdStatusData rewardedAdStatus, interstitialAdStatus;
    Map<AdvertisingType, AdImpressionData> lingeringImpressions; // not yet matched with the end of their show
};

// What the mediators over an SDK share: the status of the loaded adverts, and the waits for the SDK's events.
class SdkAdMediator : public IAdMediator {
public:
    static constexpr const char* AdQualityModule = "IronSourceAdQuality";
    static constexpr bool IsDebug = false;

    virtual bool IsRewardedAdReady(const AdPlacementName& name) const = 0;
    virtual bool IsInterstitialAdReady(const AdPlacementName& name) const = 0;

    AdStatusData GetRewardedAdStatusData(const AdPlacementName& name) const final;
    AdStatusData GetInterstitialAdStatusData(const AdPlacementName& name) const final;
    Async<AdShowResult> ShowRewardedAd(AdPlacementName name, CancellationToken token) final;
    Async<AdShowResult> ShowInterstitialAd(AdPlacementName name, CancellationToken token) final;
    void Dispose() override;

protected:
    SdkAdMediator(std::shared_ptr<IPartnerSdk> sdk, std::shared_ptr<AdSdkState> state, String playerId)
        : sdk(std::move(sdk)), state(std::move(state)), playerId(std::move(playerId)) {}

    virtual void Show(AdvertisingType type, const AdPlacementName& name) = 0;
    virtual void adQualitySdkInitFailed(const String&, const String&) {}

    // Wraps a handler of the SDK's callbacks, so that it is not called after Dispose.
    OLVA::SdkCallback WhileAlive(OLVA::SdkCallback handler) const;
    void StartAdQuality(const String& key);
    void SetRewardedStatus(AdStatusData status);
    // Returns none for a revenue that the SDK's record lacks.
    static std::optional<double> RevenueOf(const OLVA::Node& record, std::string_view member);
    // Returns an absent text for a member that the SDK's record lacks.
    static String TextIn(const OLVA::Node& record, std::string_view member);
    static bool IsTrue(const OLVA::Node& answer) { return answer.Is<bool>() && answer.Bool(); }

    const std::shared_ptr<IPartnerSdk> sdk;
    const std::shared_ptr<AdSdkState> state;
    const String playerId;
    const Subject<AdShowResult> rewardedFinished, interstitialFinished;
    const Subject<AdLoadResult> interstitialLoaded;

private:
    std::shared_ptr<bool> _isAlive = std::make_shared<bool>(true);
};

} // namespace Kvd::Advertising::Mediators
