#include "App/Store/StoreTest.h"
#include "Audio/AudioSource.h"
#include "Purchases/IapModel.h"
#include "Records/GameConfig.h"
#include "Store/StoreServerProtocol.h"
#include "Subscriptions/SubscriptionServerProtocol.h"

namespace {

using namespace Ibo::UI::Meta;

struct PaymentsTest : StoreTest {
    // Ends the program wherever it is, and plays on in a new one.
    void Restart(int32_t daysLater = 0) {
        Start(daysLater);
        Wait(3);
        CloseWindows();
        Wait(3);
        CloseWindows();
    }
    bool IsSubscribed() {
        const SubscriptionRules& rules = Get<ISubscriptionModel>()->rules;
        return rules.IsActive(rules.GetLandingSubscription());
    }
};

TEST_F(PaymentsTest, ATestPurchaseSaysThatItIsOneAndPaysOnce) {
    const Async<bool> purchase = Buy("product_amber_1");
    EXPECT_TRUE(Says("no money is taken"));
    EXPECT_EQ(CanBuy("product_amber_2"), CanBuyErrorCode::Processing);
    EXPECT_FALSE(Buy("product_amber_2").Result());
    Answer("Buy");
    Wait(2);
    EXPECT_TRUE(purchase.Result());
    EXPECT_EQ(Count("hc"), 150);

    CloseWindows();
    Get<IIapModel>()->RestorePurchases();
    Wait(3);
    Restart();
    EXPECT_EQ(Count("hc"), 150);
}

TEST_F(PaymentsTest, TheTillRingsWhenItIsPaidAndNotBefore) {
    const auto& till = application.GetAssets().Get<AudioClip>("Recordings/Purchase");
    const auto rings = [&] {
        return std::ranges::any_of(application.FindComponents<AudioSource>(),
            [&](const AudioSource* source) { return source->IsPlaying() && &*source->clip == &till; });
    };
    (*Get<ShowStoreSingleProductWindow>())(Product("product_amber_1"), {}).Detach();
    Wait();
    ClickOn("StoreBuyButton");
    EXPECT_FALSE(rings());
    Answer("Buy");
    for (int i = 0; i < 20 && !rings(); i++) RunFrame();
    EXPECT_TRUE(rings());
}

TEST_F(PaymentsTest, ACancelledOrForgottenPurchaseGivesNothingAndCanBeMadeAgain) {
    const Async<bool> cancelled = Buy("product_amber_1");
    Answer("Cancel");
    EXPECT_FALSE(cancelled.Result());
    CloseWindows();

    const Async<bool> forgotten = Buy("product_amber_1");
    Wait(Get<PlayRules>()->configRef.bankBuyTimeoutMils / 1000.0);
    EXPECT_FALSE(forgotten.Result());
    EXPECT_FALSE(Says("no money is taken"));
    CloseWindows();

    Buy("product_amber_1").Detach();
    Restart();
    EXPECT_EQ(Count("hc"), 50);
    EXPECT_EQ(CanBuy("product_amber_1"), CanBuyErrorCode::None);
}

TEST_F(PaymentsTest, APaymentIsDeliveredOnceInWhicheverFrameTheProgramEnds) {
    int64_t amber = Count("hc");
    for (int frames = 0; frames < 30; frames++) {
        Buy("product_amber_1").Detach();
        Tap("Buy");
        for (int i = 0; i < frames; i++) RunFrame();
        const bool wasDelivered = Count("hc") != amber;
        Restart();
        ASSERT_EQ(Count("hc"), amber += 100) << "after " << frames << " frames";
        if (wasDelivered) return;
    }
    FAIL() << "The purchase was never delivered without a restart";
}

TEST_F(PaymentsTest, APaymentIsDeliveredWithinTwoSecondsInWhicheverFrameItIsMade) {
    for (int frames = 0; frames < 10; frames++) {
        const Async<bool> purchase = Buy("product_amber_1");
        for (int i = 0; i < frames; i++) RunFrame();
        Tap("Buy");
        for (int i = 0; i < 20 && !purchase.IsCompleted(); i++) RunFrame();
        EXPECT_TRUE(purchase.IsCompleted()) << "after " << frames << " frames";
        Wait();
        CloseWindows();
    }
}

TEST_F(PaymentsTest, AnOfferThatEndsWhileItIsPaidForIsStillDelivered) {
    for (int i = 0; i < 2; i++) CompleteRegion();
    const int64_t amber = Count("hc");
    Buy("product_offer_welcome").Detach();
    Skip(4 * TimeSpan::Day);
    Answer("Buy");
    Wait(3);
    CloseWindows();
    EXPECT_GE(Count("hc"), amber + 300);
    EXPECT_LT(Count("hc"), amber + 600);
}

TEST_F(PaymentsTest, TheRewardOfAnOfferTakesItsPlace) {
    for (int i = 0; i < 2; i++) CompleteRegion();
    (*Get<ShowOffer>())(Ibo::UI::Root::DialogsStack::offer, Product("product_offer_welcome"), {}).Detach();
    Wait();
    Press("StoreBuyButton");
    Answer("Buy");
    for (int i = 0; i < 50 && !Shows("GenericReward"); i++) RunFrame();
    EXPECT_TRUE(Shows("GenericReward"));
    EXPECT_TRUE(Shows("StoreOffer")) << "it still fades out";
}

TEST_F(PaymentsTest, AnAdvertPaysOnlyWhenItIsWatchedToItsEnd) {
    const int64_t oil = Count("energy");
    const Async<bool> left = Buy("product_energy_ads");
    EXPECT_NE(CanBuy("product_suitcase_ads"), CanBuyErrorCode::None);
    Answer("Walk out");
    EXPECT_FALSE(left.Result());
    Answer("OK");
    EXPECT_EQ(Count("energy"), oil);

    Wait(10); // until the next advert is loaded
    const Async<bool> watched = Buy("product_energy_ads");
    Answer("Stay");
    EXPECT_TRUE(watched.Result());
    EXPECT_EQ(Count("energy"), oil + 5);
    EXPECT_NE(CanBuy("product_energy_ads"), CanBuyErrorCode::None);
}

TEST_F(PaymentsTest, AnAdvertThatACrashCutsOffPaysOnce) {
    const int64_t oil = Count("energy");
    Get<StoreServerProtocol>()->BeginBuyForAds(Product("product_energy_ads"), StorePendingRewardAnalyticsData());
    Wait();
    Restart();
    EXPECT_EQ(Count("energy"), oil + 5);
    Restart();
    EXPECT_EQ(Count("energy"), oil + 5);
}

TEST_F(PaymentsTest, AdvertsAreSkippedWhileTheirTokenLasts) {
    for (int i = 0; i < 2; i++) CompleteRegion();
    Give("hc", 400);
    Buy("product_ads_skip_amber").Detach();
    Press("ConfirmBuy");
    CloseWindows();
    const int64_t oil = Count("energy");
    EXPECT_TRUE(Buy("product_energy_ads").Result());
    EXPECT_EQ(Count("energy"), oil + 5);
}

TEST_F(PaymentsTest, TheOfferwallsTaskIsCreditedOnce) {
    for (int i = 0; i < 2; i++) CompleteRegion();
    Buy("product_offerwall").Detach();
    Answer("Do it");
    Wait(3);
    EXPECT_EQ(Count("hc"), 75);
    EXPECT_EQ(CanBuy("product_offerwall"), CanBuyErrorCode::Unavailable);
    Restart();
    EXPECT_EQ(CanBuy("product_offerwall"), CanBuyErrorCode::Unavailable);
    EXPECT_EQ(Count("hc"), 75);
}

TEST_F(PaymentsTest, ASubscriptionRenewsUntilItIsCancelledAndThenRunsOut) {
    for (int i = 0; i < 2; i++) CompleteRegion();
    const auto oilLimit = [this] { return Rules<CurrencyRules>().GetLimit(Record<CurrencyRef>("energy")); };
    const int64_t limit = oilLimit();
    Press("Subscription");
    Press("Subscribe");
    Answer("Buy");
    Wait(3);
    EXPECT_TRUE(IsSubscribed());
    EXPECT_GT(oilLimit(), limit);
    EXPECT_EQ(Count("energy"), oilLimit());

    Restart(4); // after the trial
    EXPECT_TRUE(IsSubscribed());
    (*Get<ShowBankSubscriptionManager>())({}).Detach();
    Wait();
    Answer("Stop renewing");
    Restart(30);
    EXPECT_TRUE(IsSubscribed());
    Restart(35);
    Skip(35 * TimeSpan::Day + TimeSpan::Minute); // the bank has had its time to report a renewal
    EXPECT_FALSE(IsSubscribed());
    EXPECT_EQ(oilLimit(), limit);
}

} // namespace
