#include "App/Store/StoreTest.h"

#include "Records/GameConfig.h"
#include "Records/RandomDrops.h"
#include "Rules/Drops/RandomDropQueueRules.h"
#include "Screens/LiveEvents/ShowLiveEvents.h"
#include "Screens/MysteryBox/MysteryBoxRewardViewModel.h"
#include "Screens/Store/StoreProductViewModel.h"
#include "Shell/Navigation/Invitations.h"
#include "Ui/CanvasGroup.h"
#include "UiExt/RollListAnimator.h"

namespace {

using namespace Ibo::UI::Meta;

TEST_F(StoreTest, TheFreeDealIsGivenOnceADay) {
    const int64_t brass = Count("sc");
    EXPECT_TRUE(Get<IStoreModel>()->IsNew(Product("product_daily_free")));
    Locate(Product("product_daily_free"));
    ASSERT_TRUE(Says("Bought 0 of 1"));
    Press("StoreBuyButton");
    EXPECT_EQ(Count("sc"), brass + 100);
    EXPECT_TRUE(Shows("Reward"));

    EXPECT_FALSE(Get<IStoreModel>()->IsNew(Product("product_daily_free")));
    EXPECT_FALSE(Buy("product_daily_free").Result());
    CloseWindows();
    (*Get<ShowFindIn>())(Record<InventoryRef>("sc"), false).Detach();
    Wait();
    EXPECT_TRUE(Says("None on today's trolley"));
    Skip(TimeSpan::Day);
    EXPECT_EQ(CanBuy("product_daily_free"), CanBuyErrorCode::None);
}

TEST_F(StoreTest, AmberIsSpentOnlyAfterAConfirmationAndOnlyOnce) {
    const int64_t oil = Count("energy");
    const Async<bool> refused = Buy("product_energy_small");
    Press("Cancel");
    EXPECT_FALSE(refused.Result());
    EXPECT_EQ(Count("hc"), 50);

    const Async<bool> confirmed = Buy("product_energy_small");
    Press("ConfirmBuy");
    EXPECT_TRUE(confirmed.Result());
    EXPECT_EQ(Count("hc"), 15);
    EXPECT_EQ(Count("energy"), oil + 20);
    EXPECT_EQ(CanBuy("product_energy_small"), CanBuyErrorCode::InsufficientFunds);
    EXPECT_FALSE(Buy("product_energy_small").Result());
    EXPECT_EQ(Count("hc"), 15);
}

TEST_F(StoreTest, AProductThatIsTooDearLeadsToTheTill) {
    (*Get<ShowStoreSingleProductWindow>())(Product("product_trunk_amber"), {}).Detach();
    Wait(2);
    Press("StoreBuyButton");
    Answer("Go");
    EXPECT_TRUE(Says("$0.99")) << Shown().View();
    EXPECT_EQ(Count("hc"), 50);
}

TEST_F(StoreTest, EveryPageAndWindowOpensWithRealProducts) {
    OpenTheChain();
    for (const StoreProductId id : Get<IStoreModel>()->catalogRules().GetAvailableProducts()) {
        const auto product = Get<IStoreModel>()->catalogRules().GetProductRef(id);
        if (!Get<PlayRules>()->configRef.storeSettings->mainCategories.Contains(product->categoryRef)) continue;
        Locate(id);
        EXPECT_TRUE(Shows("StoreViewModel")) << product->id.id.View();
    }
    CloseWindows();

    const auto opens = [&](const Async<>& window) {
        Wait();
        EXPECT_FALSE(window.IsCompleted());
        for (const CanvasGroup* group : application.FindComponents<CanvasGroup>())
            if (group->Object().name == "Card") EXPECT_EQ(group->alpha(), 1) << Shown().View();
        CloseWindows();
        EXPECT_TRUE(window.IsCompleted());
    };
    const auto chain = Record<StoreChainCatalogRef>("chain_crumbs");
    opens((*Get<ShowEnergyStore>())(Record<InventoryRef>("energy"), {}, {}));
    opens((*Get<ShowStoreSingleProductWindow>())(Product("product_amber_1"), {}));
    opens((*Get<ShowStoreInsufficientCurrencyWindow>())(Record<InventoryRef>("hc"), 400, {}));
    opens((*Get<ShowCVAOfferScreen>())(Product("product_lobby_television"), {}));
    opens((*Get<ShowQueueBoxPopup>())(Product("product_safe_first"), {}));
    opens((*Get<ShowOfferwallPopup>())(Product("product_offerwall"), {}));
    opens((*Get<ShowStorePersistentTokenPopup>())(Product("product_ads_skip"), {}));
    opens((*Get<ShowChainOfferPopup>())(chain, {}));
    opens((*Get<ShowChainOfferWindow>())(chain, {}));
}

TEST_F(StoreTest, OfferedEquipmentTellsOfItself) {
    for (int i = 0; i < 2; i++) CompleteRegion();
    const Async<> offer = (*Get<ShowStoreSingleProductWindow>())(Product("product_offer_region_02"), {});
    Wait(2);
    Press("ShowInfo");
    EXPECT_TRUE(Shows("EquipmentRefDetails")) << Shown().View();
    EXPECT_TRUE(Says("Signet of the house"));
}

TEST_F(StoreTest, ABoxShowsItsChancesAndThenItsPrizesOneByOne) {
    Locate(Product("product_suitcase"));
    Press("DropInfo");
    EXPECT_TRUE(Says("44.12"));
    PressBack();

    Give("mbox_key", 1);
    EXPECT_TRUE(Buy("product_suitcase").Result());
    EXPECT_EQ(Count("mbox_key"), 0);
    using Kvd::Features::MysteryBox::MysteryBoxRewardViewModel;
    const auto box = std::dynamic_pointer_cast<MysteryBoxRewardViewModel>(Root().dialogs().back()->dialog);
    ASSERT_TRUE(box) << Shown().View();
    Wait(4);
    for (int i = 0; i < 10 && !box->singleRewardPresentationViewModel->isLastItem; i++, Wait(3)) ClickOn("Next");
    Wait(20);
    EXPECT_FALSE(Says("Collect")) << "the last prize, too, stays until a press";
    ClickOn("Next");
    EXPECT_TRUE(Says("Collect"));
    Press("Claim");
    EXPECT_FALSE(Shows("MysteryBox"));

    Give("mbox_key", 1);
    EXPECT_TRUE(Buy("product_suitcase").Result());
    Wait(4);
    PressBack();
    EXPECT_FALSE(Shows("MysteryBox"));
}

TEST_F(StoreTest, ALonePrizeIsListedTooAndAPressOnItTakesIt) {
    InventoryGiveReport report;
    report.infos.Add({.appliedItems = {{Record<EntityRef>("sc"), 60}}});
    const Ref<StorePrefabRef> suitcase = Record<StoreProductRef>("product_suitcase")->visualRef->storePrefabRef;
    (*Get<Kvd::Features::MysteryBox::ShowMysteryBoxRewardWindow>())(report, suitcase).Detach();
    Wait(4);
    ClickOn("Next");
    EXPECT_TRUE(Says("Collect"));
    WaitForArrivals();
    Click({640, 340});
    Wait();
    EXPECT_FALSE(Shows("MysteryBox"));
}

TEST_F(StoreTest, AHighlightRunsToThePrizeBeforeItIsGiven) {
    for (int i = 0; i < 2; i++) CompleteRegion();
    Locate(Product("product_safe_first"));
    const auto& queues = Rules<RandomDropQueueRules>();
    const auto prizes = queues.GetRewards(queues.GetRandomDropQueueId(Record<RandomDropQueueRef>("id_queue_drop")));
    const auto drawn = [&] {
        return std::ranges::find_if(prizes, [&](const auto& prize) { return queues.IsRewardJustDropped(prize); });
    };
    const auto lit = [&] {
        const auto items = application.FindComponents<Kvd::UiExt::RollListItemAnimator>();
        return std::ranges::find(items, Kvd::UiExt::RollListItemAnimator::States::Finished,
                   &Kvd::UiExt::RollListItemAnimator::state) -
               items.begin();
    };
    Press("StoreBuyButton");
    ClickOn("ConfirmBuy");
    Wait();
    EXPECT_FALSE(Shows("GenericReward"));
    EXPECT_NE(drawn(), prizes.end()) << "it is his, even if the game ends now";
    EXPECT_TRUE(Says("Prizes left: 6 of 6")) << "no counter tells it before";
    for (int i = 0; i < 30 && lit() != drawn() - prizes.begin(); i++) Wait(0.1);
    EXPECT_EQ(lit(), drawn() - prizes.begin());
    Wait(2);
    EXPECT_TRUE(Shows("GenericReward"));
}

TEST_F(StoreTest, AWindowStaysInViewWhileItsPrizeIsDrawn) {
    for (int i = 0; i < 2; i++) CompleteRegion();
    (*Get<ShowQueueBoxPopup>())(Product("product_safe_first"), {}).Detach();
    Wait(2);
    Press("StoreBuyButton");
    ClickOn("ConfirmBuy");
    Wait();
    EXPECT_TRUE(Shows("QueueBoxPopup")) << Shown().View();
}

TEST_F(StoreTest, ThePrizeOfTheTelevisionIsConfirmedOnce) {
    (*Get<ShowCVAOfferScreen>())(Product("product_lobby_television"), {}).Detach();
    Wait(2);
    Press("StoreBuyButton");
    Answer("Stay");
    Wait(5);
    ASSERT_TRUE(Shows("GenericReward")) << Shown().View();
    PressBack();
    EXPECT_TRUE(IsHome()) << Shown().View();
}

// A box is filled again as soon as its last prize is drawn. Nothing then stops a highlight.
TEST_F(StoreTest, EachPrizeOfABoxCanBeDrawnAndTakenByClicksAlone) {
    const auto take = [&] {
        for (int i = 0; i < 80 && !Shows("GenericReward"); i++) Wait(0.1);
        ASSERT_TRUE(Shows("GenericReward")) << Shown().View();
        Wait(2);
        Click({640, 340});
        Wait();
        EXPECT_FALSE(Shows("GenericReward"));
    };
    constexpr int32_t drawsOfTelevision = 5 + 1, drawsOfSafes = 6 + 1;
    for (int32_t i = 0; i < drawsOfTelevision && !HasFailure(); i++) {
        SCOPED_TRACE(i);
        (*Get<ShowCVAOfferScreen>())(Product("product_lobby_television"), {}).Detach();
        Wait(2);
        Press("StoreBuyButton");
        Answer("Stay");
        take();
        EXPECT_TRUE(IsHome()) << Shown().View();
        Skip(TimeSpan::Day);
        CloseWindows();
    }
    for (int i = 0; i < 2; i++) CompleteRegion();
    Give("hc", 1000);
    Locate(Product("product_safe_first"));
    for (int32_t i = 0; i < drawsOfSafes && !HasFailure(); i++) {
        SCOPED_TRACE(i);
        Press("StoreBuyButton");
        ClickOn("ConfirmBuy");
        take();
    }
}

TEST_F(StoreTest, WhatTheTelevisionHasDrawnIsNotLitInTheSafes) {
    using Prize = Kvd::UiExt::RollListItemAnimator;
    for (int i = 0; i < 2; i++) CompleteRegion();
    (*Get<ShowCVAOfferScreen>())(Product("product_lobby_television"), {}).Detach();
    Wait(2);
    Press("StoreBuyButton");
    Answer("Stay");
    Wait(5);
    PressBack();
    ASSERT_TRUE(IsHome()) << Shown().View();
    Locate(Product("product_safe_first"));
    const std::vector<Prize*> prizes = application.FindComponents<Prize>();
    EXPECT_FALSE(prizes.empty());
    for (const Prize* prize : prizes) EXPECT_EQ(prize->state, Prize::States::Default);
}

TEST_F(StoreTest, AnOfferOpensByItselfAndClosesWhenItsTimeIsUp) {
    for (int i = 0; i < 2; i++) CompleteRegion();
    // The safe would come first, but has no timer, and waits for the next visit.
    float& order = const_cast<float&>(Record<StoreProductRef>("product_safe_first")->visualRef->order);
    const Disposable restored([&order, before = std::exchange(order, -1)] { order = before; });
    for (int i = 0; i < 2; i++) Get<Invitations>()->TryOpen();
    noOffers.Dispose();
    for (int i = 0; i < 10 && !Shows("Offer"); i++) {
        if (!IsHome()) PressBack();
        Wait(3);
    }
    ASSERT_TRUE(Shows("Offer")) << Shown().View();
    const StoreProductId offer = Product("product_offer_welcome");
    EXPECT_NO_THROW((*Get<Kvd::Store::View::LocateStoreProduct>())(offer).Result()) << "pressed while it was opening";
    noOffers = Get<MetaNavigator>()->SetSubscriptionPopupShown();
    Skip(3 * TimeSpan::Day + TimeSpan::Minute);
    EXPECT_FALSE(Shows("Offer")) << Shown().View();
    EXPECT_NE(Get<IStoreModel>()->CanBuy(offer), CanBuyErrorCode::None);
}

// Both safes then take the places of yesterday's deals in the saved table, the last one first.
TEST_F(StoreTest, TheCheapSafeIsOfferedToWhoWinsItsRegionAtMidnight) {
    CompleteRegion();
    const auto time = game->GetRootScope().Resolve<Meta::TimeManager>();
    time->SetTrustDeviceTime(true);
    time->SetTimeOffset(TimeSpan::Day);
    CompleteRegion();
    noOffers.Dispose();
    for (int visit = 1; visit < 60 && !Shows("QueueBoxPopup"); visit++) {
        if (!IsHome()) PressBack();
        if (visit % 5 == 0) time->SetTimeOffset(time->GetTimeOffset() + TimeSpan::Day);
        Wait(3);
    }
    EXPECT_TRUE(Shows("QueueBoxPopup")) << Shown().View();
}

TEST_F(StoreTest, ADealThatEndsWhileItsConfirmationIsOpenIsNotBought) {
    OpenTheChain();
    Buy("product_crumb_1").Detach();
    CloseWindows();
    const int64_t amber = Count("hc");
    const Async<bool> purchase = Buy("product_crumb_2");
    ASSERT_TRUE(Shows("StoreBuyConfirm"));
    Skip(8 * TimeSpan::Day);
    EXPECT_FALSE(Shows("StoreBuyConfirm"));
    ASSERT_TRUE(purchase.IsCompleted());
    EXPECT_FALSE(purchase.Result());
    EXPECT_EQ(Count("hc"), amber);
}

TEST_F(StoreTest, TheStepsOfAChainOpenOneAfterTheOther) {
    OpenTheChain();
    const int64_t keys = Count("mbox_key_2");
    EXPECT_EQ(CanBuy("product_crumb_2"), CanBuyErrorCode::Locked);
    EXPECT_TRUE(Buy("product_crumb_1").Result());
    CloseWindows();
    EXPECT_EQ(CanBuy("product_crumb_3"), CanBuyErrorCode::Locked);
    Buy("product_crumb_2").Detach();
    Press("ConfirmBuy");
    CloseWindows();
    EXPECT_TRUE(Buy("product_crumb_3").Result());
    EXPECT_EQ(Count("mbox_key_2"), keys + 1);
    CloseWindows();
    EXPECT_FALSE(Says("A crumb"));
    Skip(7 * TimeSpan::Day);
    EXPECT_TRUE(Says("A crumb")) << "the lobby leads to the first step again";
}

} // namespace
