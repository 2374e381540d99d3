#include "Adverts/AdvertisingService.h"
#include "Adverts/IronSourceMediator.h"
#include "Adverts/XMediator.h"
#include "App/Store/StoreTest.h"
#include "Records/GameConfig.h"

namespace {

using namespace Kvd::Advertising;
using namespace Mediators;
using OLVA::Node;

// Has every advert ready, notes the calls, and keeps the callbacks.
struct ScriptedSdk final : IPartnerSdk {
    Node Invoke(
        const String& module, const String& method, const OLVA::NodeList&, OLVA::SdkCallback callback) override {
        calls.Add(method);
        if (callback) callbacks.Set(module, std::move(callback));
        return method.Contains("Ready") || method.Contains("Available");
    }
    template<class... A> void Raise(const char* module, const char* event, A&&... arguments) {
        OLVA::NodeList values;
        (values.Add(Node(std::forward<A>(arguments))), ...);
        const OLVA::SdkCallback callback = *callbacks.Find(module);
        callback(event, values);
    }
    auto CountOf(const char* method) const { return std::ranges::count(calls, String(method)); }

    List<String> calls;
    Map<String, OLVA::SdkCallback> callbacks;
};

struct MediatorsTest : StoreTest {
    const std::shared_ptr<ScriptedSdk> sdk = std::make_shared<ScriptedSdk>();
    const std::shared_ptr<AdSdkState> state = std::make_shared<AdSdkState>();
    const AdPlacementName place{"energy"};
};

TEST_F(MediatorsTest, XMediatorRetriesItsStartAndRewardsOnlyAnAdvertThatWasWatchedLongEnough) {
    XMediatorRef record;
    record.initAttemptsCount = 3;
    record.delayBetweenInitAttempts = 2 * TimeSpan::Second;
    record.minRewardedWatchTime = 3 * TimeSpan::Second;
    record.rewardedVideoPlacementId = "rewarded";
    XMediator mediator(record, "player", sdk, state);
    mediator.SetPersonalizedAdsConsent(true);
    sdk->Raise(XMediator::Module, "", OLVA::Record("isSuccess", false));
    Wait();
    EXPECT_EQ(sdk->CountOf("StartWith"), 1);
    EXPECT_EQ(mediator.ShowRewardedAd(place, {}).Result().status, AdShowResultStatus::Unavailable);
    Wait(2);
    sdk->Raise(XMediator::Module, "", OLVA::Record("isSuccess", true));
    Wait();
    ASSERT_TRUE(mediator.IsInitialized());
    EXPECT_EQ(sdk->CountOf("SetConsentInformation"), 1);

    const auto watch = [&](double seconds) {
        const Async<AdShowResult> show = mediator.ShowRewardedAd(place, {});
        sdk->Raise(
            XMediator::RewardedModule, "OnImpression", "rewarded", OLVA::Record("AdNetwork", "net", "Revenue", 2));
        sdk->Raise(XMediator::RewardedModule, "OnDismissed", "another placement");
        Wait(seconds);
        EXPECT_FALSE(show.IsCompleted());
        sdk->Raise(XMediator::RewardedModule, "OnDismissed", "rewarded");
        Wait(0.2);
        return show.Result();
    };
    EXPECT_FALSE(watch(1).IsSucceeded());
    const AdShowResult watched = watch(4);
    EXPECT_TRUE(watched.IsSucceeded());
    EXPECT_EQ(watched.adNetwork, "net");
    EXPECT_EQ(watched.revenue, 2);
    mediator.Dispose();
}

TEST_F(MediatorsTest, IronSourceStartsOnceAndAnInterstitialThatEarnsMoreTakesARewardedAdvertsPlace) {
    const IronSourceMediatorRef record{};
    IronSourceMediator(record, "player", sdk, state).Dispose();
    const auto mediator = std::make_shared<IronSourceMediator>(record, "player", sdk, state);
    EXPECT_EQ(sdk->CountOf("init"), 1);

    AdvertisingServiceConfigRef settings;
    settings.isRewardedSubstitutionEnabled = true;
    settings.rewardedNetworksSubstitutionExclusions = {"excluded"};
    GameConfigRef config;
    config.advertisingServiceConfigRef = &settings;
    AdvertisingService service(mediator, Get<Kvd::SoundManager::ISoundManager>(), Get<ITcfService>(),
        Get<IClientGameAnalytics>(), &config, Get<AdvertisingService::IThreadInfoService>(),
        Get<Kvd::Crashlytics::ICrashlytics>());

    // Returns the SDK's method that showed the advert.
    const auto show = [&](const char* network, int32_t revenue) {
        sdk->Raise(IronSourceMediator::Module, "rewardedAvailable", OLVA::Record("adNetwork", "net", "revenue", 2));
        sdk->Raise(
            IronSourceMediator::Module, "interstitialReady", OLVA::Record("adNetwork", network, "revenue", revenue));
        Wait(0.2);
        const Async<AdShowResult> showing = service.ShowRewardedAd(place, {});
        const String method = sdk->calls.Last();
        sdk->Raise(IronSourceMediator::Module, method == "showInterstitial" ? "interstitialClosed" : "rewardedClosed");
        Wait(0.2);
        EXPECT_TRUE(showing.Result().IsSucceeded());
        return method;
    };
    EXPECT_EQ(show("net", 2), "showRewardedVideo");
    EXPECT_EQ(show("excluded", 3), "showRewardedVideo");
    EXPECT_EQ(show("net", 3), "showInterstitial");
    service.Dispose();
    mediator->Dispose();
}

TEST(Advertising, RevenueIsRoundedToMillionths) {
    EXPECT_EQ(ToRevenueMicros(0.0123456789), 12346);
    EXPECT_EQ(ToRevenueMicros(0.0000025), 2);
    EXPECT_EQ(ToRevenueMicros({}), std::nullopt);
}

} // namespace
