#include "Advertising/InterstitialAdRules.h"
#include "App/Store/StoreTest.h"
#include "Audio/AudioSource.h"
#include "Records/Advertising.h"
#include "Records/GameConfig.h"
#include "Shell/Dialogs/SoftRestart.h"
#include "Store/StorePendingRewardsRules.h"

namespace {

using EnergyAndAdvertsTest = StoreTest;

TEST_F(EnergyAndAdvertsTest, ARefillIsNotSoldForAFullLamp) {
    Give("hc", 100);
    EXPECT_EQ(CanBuy("product_energy_full"), CanBuyErrorCode::Locked);
    EXPECT_FALSE(Buy("product_energy_full").Result());
    EXPECT_EQ(Count("hc"), 150);
}

TEST_F(EnergyAndAdvertsTest, AnAdvertLeftEarlyRestoresTheSoundAndSaysSoAboveTheStore) {
    const auto isAudible = [this] {
        return std::ranges::any_of(application.FindComponents<AudioSource>(),
            [](const AudioSource* source) { return source->IsPlaying() && source->loops; });
    };
    Locate(Product("product_energy_ads"));
    ASSERT_TRUE(isAudible());
    Buy("product_energy_ads").Detach();
    EXPECT_FALSE(isAudible());
    Answer("Walk out");
    EXPECT_TRUE(isAudible());
    EXPECT_TRUE(Says("Too early"));
    EXPECT_TRUE(Says("A sip"));
}

TEST_F(EnergyAndAdvertsTest, AnAdvertCutOffByTheEndOfTheGamePaysAtTheNextStart) {
    const int64_t before = Count("energy");
    Buy("product_energy_ads").Detach();
    ASSERT_TRUE(Says("Walk out"));
    Start();
    EXPECT_EQ(Count("energy"), before + 5);
    EXPECT_FALSE(Says("Too early"));
}

TEST_F(EnergyAndAdvertsTest, AnAdvertCutOffByARestartOfTheLobbyPays) {
    const int64_t before = Count("energy");
    Buy("product_energy_ads").Detach();
    ASSERT_TRUE(Says("Walk out"));
    (*game->GetRootScope().Resolve<DoSoftRestart>())();
    Wait(3);
    ASSERT_TRUE(game->GetMetaScope());
    EXPECT_EQ(Count("energy"), before + 5);
}

// A server may have refused to start the exchange, and then have sold the advert.
TEST_F(EnergyAndAdvertsTest, AnAdvertThatPaysForNothingOpensNoWindow) {
    Buy("product_currency_for_ads").Detach();
    Answer("Stay");
    Wait(3);
    EXPECT_FALSE(Rules<StorePendingRewardsRules>().HasValidatedReward());
    EXPECT_TRUE(IsHome()) << Shown().View();
}

// The built-in content has interstitials switched off.
TEST_F(EnergyAndAdvertsTest, AnInterstitialThatIsNotLoadedIsSkippedAndTheNextComesAfterTheCooldown) {
    const auto& config = *Get<PlayRules>()->configRef.interstitialAdFeatureConfigRefConfigRef;
    auto& condition = const_cast<Ref<ConditionRef>&>(config.enableCondition);
    auto& trigger = const_cast<Ref<TaskRef>&>(Record<InterstitialPlacementRef>("interstitial_after_run")->triggerTask);
    const Disposable restore([&, before = std::pair(condition, trigger)] { std::tie(condition, trigger) = before; });
    condition = Record<ConditionRef>("always");
    trigger = Record<TaskRef>("task_done");
    Skip(TimeSpan::Second);
    Wait(3);
    const auto& rules = Rules<InterstitialAdRules>();
    ASSERT_EQ(rules.GetAllActiveInterstitials().Count(), 1);
    const auto placement = rules.GetAllActiveInterstitials()[0];
    EXPECT_TRUE(rules.IsOnCooldown(placement));
    EXPECT_TRUE(IsHome()) << Shown().View();

    const DateTime lastShow = rules.GetLastShowTime();
    Skip(16 * TimeSpan::Minute);
    Answer("Stay");
    EXPECT_GT(rules.GetLastShowTime(), lastShow);
    EXPECT_TRUE(rules.IsOnCooldown(placement));
    EXPECT_TRUE(IsHome()) << Shown().View();
}

} // namespace
