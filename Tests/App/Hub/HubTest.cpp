#include "App/GameTest.h"
#include "Current/GameState.h"
#include "Environment/SystemCalls.h"
#include "Heroes/HeroesRules.h"
#include "MetaCheats/CheatsModel.h"
#include "Partners/LocalPartnerSdk.h"
#include "Records/GameConfig.h"
#include "Records/GameFlow.h"
#include "Rules/MetaScopeEntry.h"
#include "Screens/GenericReward/GenericRewardViewModel.h"
#include "Screens/LandingScreen/LandingScreenContentViewModel.h"
#include "Screens/LandingScreen/MainMenuLoader.h"
#include "Screens/Lobby/LandingScreenLookControllers.h"
#include "Screens/Settings/DevicePages.h"
#include "Screens/TopBar/TopBarViewModel.h"
#include "Shell/Blockers/LoadingWithProgressBar.h"
#include "Shell/Blockers/MetaScreenLocker.h"
#include "Shell/Blockers/PendingScreenBlocker.h"
#include "Shell/Common/AsksForAttention.h"
#include "Shell/Dialogs/BackButtonHandler.h"
#include "Shell/Funds/InsufficientFundsDialogViewModel.h"
#include "Shell/Items/CurrencyViewModel.h"
#include "Ui/CanvasGroup.h"
#include "Ui/InputField.h"
#include "Ui/Label.h"
#include "Ui/Slider.h"

namespace {

using Ibo::UI::Root::IPersistentSettings;

// No test opens a browser.
int32_t openedLinks = 0;
const MetaScopeEntry countedLinksRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Register<Ibo::OpenUrl>([](Jub::DI::IScope&) { return Ibo::OpenUrl([](const String&) { openedLinks++; }); });
});

struct HubTest : GameTest {
    static constexpr const char* Home = "LandingScreenContentViewModel BottomBarWindowViewModel TopBarWindowViewModel";

    // Leaves the calendar and its reward behind.
    void SetUp() override {
        Start();
        PressBack();
        PressBack();
        ASSERT_EQ(Shown(), Home);
    }

    // The transport logs the offline server's refusal of a promo code.
    void Handle(const Diagnostics::LogRecord& record) override {
        if (!record.message.StartsWith("aplyPromocode failed")) GameTest::Handle(record);
    }

    template<class T> std::shared_ptr<T> Get() { return game->GetMetaScope()->Resolve<T>(); }
    void Wait() {
        for (int i = 0; i < 5; i++) RunFrame();
    }
    bool Says(const char* text) {
        return std::ranges::any_of(application.FindComponents<Label>(),
            [&](const Label* label) { return label->Object().IsActive() && label->text().Contains(text); });
    }
};

TEST_F(HubTest, TheBackKeyAsksBeforeLeaving) {
    {
        const Disposable held = Get<Ibo::UI::Root::BackButtonHandler>()->DisableBackButton();
        PressBack();
        EXPECT_EQ(Shown(), Home);
    }
    PressBack();
    EXPECT_TRUE(Says("Leave?"));
    EXPECT_FALSE(application.IsQuitting());
    ClickOn("GenericWindowTextButton");
    EXPECT_TRUE(application.IsQuitting());
}

TEST_F(HubTest, ALockedPageSaysWhy) {
    ClickOn("Equipment");
    EXPECT_EQ(Shown(), Home);
    EXPECT_TRUE(Says("The wardrobe opens"));
}

TEST_F(HubTest, TheBottomBarLeadsToAPageAndTheBackKeyHome) {
    ClickOn("Heroes");
    EXPECT_EQ(Shown(), "HeroesScreenViewModel BottomBarWindowViewModel TopBarWindowViewModel");
    ClickOn("Home");
    EXPECT_EQ(Shown(), Home);
    ClickOn("Heroes");
    PressBack();
    EXPECT_EQ(Shown(), Home);
    EXPECT_EQ(Get<INavigationInteractor>()->activeCommonPage(), MainPages::Home);
}

TEST_F(HubTest, ClosingTheTalentsReturnsToThePageBelow) {
    ClickOn("Heroes");
    Get<INavigationInteractor>()->NavigateTo(MainPages::Talents);
    Wait();
    EXPECT_EQ(Get<INavigationInteractor>()->activeCommonPage(), MainPages::Talents);
    PressBack();
    EXPECT_EQ(Get<INavigationInteractor>()->activeCommonPage(), MainPages::Heroes);
}

TEST_F(HubTest, ReturningHomeClosesWindowsAndKeepsTheBars) {
    ClickOn("Settings");
    EXPECT_NE(Shown(), Home);
    Get<Kvd::UI::Meta::MainMenuLoader>()->Load({}).Detach();
    Wait();
    EXPECT_EQ(Shown(), Home);
}

TEST_F(HubTest, AHeroTurnsBackWhenHisPageCloses) {
    const SceneObject& stage = Kvd::UI::Meta::LandingScreenCharacterRotator::instance->Object();
    const auto heroes = stage.GetComponentsInChildren<Kvd::LandingScreen::LandingScreenCameraFocusPoints>();
    const auto heading = [&] { return heroes.at(0)->Object().transform.rotation().EulerAngles().y; };
    const float before = heading();
    Press({640, 360});
    Move({700, 360});
    EXPECT_GT(std::abs(heading() - before), 5);
    Get<INavigationInteractor>()->NavigateTo(MainPages::Store);
    for (int i = 0; i < 60; i++) RunFrame();
    EXPECT_NEAR(heading(), before, 0.1);
}

TEST_F(HubTest, TheLobbyShowsHowTheRunEnded) {
    const auto lobbyAfter = [&](std::optional<GameResultStatus> status) {
        return Get<Kvd::UI::Meta::MainMenuLoader>()->GetScreenVariant(status)->conditions;
    };
    for (int i = 0; i < 20; i++) { // there is a draw
        EXPECT_EQ(lobbyAfter(GameResultStatus::Win), LandingScreenVariantConditions::Win);
        EXPECT_EQ(lobbyAfter(GameResultStatus::Loose), LandingScreenVariantConditions::Lose);
        EXPECT_EQ(lobbyAfter({}), LandingScreenVariantConditions::Any);
    }
}

TEST_F(HubTest, TheThreeBadgesThatMatterMostAreShown) {
    for (int i = 0; i < 2; i++) Get<Kvd::Features::Meta::Cheats::CheatsModel>()->Cheat_CompleteRegion();
    for (int i = 0; i < 10 && (Wait(), Shown() != Home); i++) PressBack();
    ASSERT_EQ(Shown(), Home);
    std::vector<int32_t> shown, hidden;
    for (const auto* badge : application.FindComponents<Kvd::Ibo::UI::Meta::AsksForAttention>())
        if (badge->IsActive() && badge->rank)
            (badge->Object().GetComponent<CanvasGroup>()->alpha() > 0 ? shown : hidden).push_back(badge->rank);
    ASSERT_EQ(shown.size(), 3u);
    ASSERT_FALSE(hidden.empty());
    EXPECT_LT(std::ranges::max(shown), std::ranges::min(hidden));
}

TEST_F(HubTest, ACurrencyHasATooltip) {
    const String description =
        Get<ILocalization>()->GetStringSafe(UIEntityUtils::GetDescription(Get<PlayRules>()->configRef.currencyEnergy));
    ClickOn("Currency");
    EXPECT_TRUE(Says(description.CString()));
    Click({640, 300});
    Wait();
    EXPECT_FALSE(Says(description.CString()));

    ClickOn("Currency");
    EXPECT_TRUE(Says(description.CString()));
    PressBack();
    EXPECT_FALSE(Says(description.CString()));
    EXPECT_FALSE(Says("Leave?"));
}

TEST_F(HubTest, AMouseThatRestsOnACurrencyOpensItsTooltip) {
    const String description =
        Get<ILocalization>()->GetStringSafe(UIEntityUtils::GetDescription(Get<PlayRules>()->configRef.currencyEnergy));
    input.MouseMove(
        Rect::Around(FindButton("Currency")->Object().GetComponent<RectTransform>()->WorldCorners()).Center());
    Wait();
    Wait();
    EXPECT_TRUE(Says(description.CString()));
    PressBack();
    EXPECT_TRUE(Says("Leave?")) << "the key was taken by a tooltip that nobody has asked for";
    PressBack();
    input.MouseMove({640, 300});
    Wait();
    EXPECT_FALSE(Says(description.CString()));

    ClickOn("Currency");
    EXPECT_TRUE(Says(description.CString()));
    for (const Button* button : application.FindComponents<Button>())
        if (button->Object().name == "Currency")
            input.MouseMove(Rect::Around(button->Object().GetComponent<RectTransform>()->WorldCorners()).Center());
    Wait();
    Wait();
    EXPECT_FALSE(Says(description.CString())) << "it may cover the tooltip of the last currency";
}

TEST_F(HubTest, ATooltipThatWasClosedStaysAwayUntilTheMouseMoves) {
    const String description =
        Get<ILocalization>()->GetStringSafe(UIEntityUtils::GetDescription(Get<PlayRules>()->configRef.currencyEnergy));
    const Vector2 currency =
        Rect::Around(FindButton("Currency")->Object().GetComponent<RectTransform>()->WorldCorners()).Center();
    input.MouseMove(currency);
    RunFrame();
    input.TouchDown(Input::Mouse, currency);
    RunFrame();
    input.TouchUp(Input::Mouse);
    Wait();
    EXPECT_TRUE(Says(description.CString()));
    PressBack();
    EXPECT_FALSE(Says(description.CString()));
}

TEST_F(HubTest, ThePlusBesideACurrencyLeadsToMoreOfIt) {
    const auto bar =
        (*Get<Kvd::TopBar::View::TopBarViewModelFactory>())(Ibo::UI::DialogsStack::topbar)->inventoryBarViewModel;
    std::vector<std::shared_ptr<Kvd::TopBar::View::InventoryBarItemViewModel>> items;
    for (const auto& item : *bar->items) items.push_back(item);
    ASSERT_EQ(items.size(), 3u);
    for (const auto& item : items) EXPECT_TRUE(item->isRedirectButtonVisible());
    items[0]->OnRedirectButton();
    Wait();
    EXPECT_TRUE(Shown().Contains("Energy")) << Shown().View();
    items[2]->OnRedirectButton();
    Wait();
    EXPECT_EQ(Get<INavigationInteractor>()->activeCommonPage(), MainPages::Store);
}

TEST_F(HubTest, ThePlusBesideWhatTheTillDoesNotSellListsItsPlaces) {
    const auto redirect = game->GetMetaScope()->Resolve<Ibo::UI::Root::InventoryBarRedirectDelegate>("default");
    for (const char* currency : {"weapon_upgrade_token", "part_ring"}) {
        (*redirect)(Get<PlayRules>()->reference->Get<InventoryRef>(EntityRefId(currency)));
        Wait();
        EXPECT_TRUE(Shown().Contains("FindItem")) << currency;
        PressBack();
        Wait();
    }
}

TEST_F(HubTest, SettingsAreKept) {
    ClickOn("Settings");
    application.FindComponents<Slider>().at(0)->value(80);
    Wait();
    ClickOn("Sound");
    application.FindComponents<Slider>().at(0)->value(25);
    Wait();
    ClickOn("Graphics");
    ClickOn("QualityPreset");
    EXPECT_TRUE(Get<IPersistentSettings>()->isDefaultQuality().value()) << "the preset is only remembered";
    Get<IPersistentSettings>()->isDefaultQuality().value(false);
    const int32_t preset = Get<IPersistentSettings>()->selectedQualityPresetIndex().value();
    for (const char* tab : {"Social", "Account", "Legal", "Gameplay"}) ClickOn(tab);

    Start();
    const auto settings = Get<IPersistentSettings>();
    EXPECT_EQ(settings->sensitivity().value(), 80);
    EXPECT_FLOAT_EQ(settings->sound().value(), 0.25f);
    EXPECT_EQ(settings->selectedQualityPresetIndex().value(), preset);
    EXPECT_FALSE(settings->isDefaultQuality().value());
}

TEST_F(HubTest, ASecondPressOnDeletingTheAccountConfirmsNothing) {
    const auto area = [](const Button& button) {
        return Rect::Around(button.Object().GetComponent<RectTransform>()->WorldCorners());
    };
    ClickOn("Settings");
    ClickOn("Account");
    const Rect pressed = area(*FindButton("RemoveAccount"));
    ClickOn("RemoveAccount");
    ASSERT_TRUE(FindButton("GenericWindowTextButton"));
    for (const Button* button : application.FindComponents<Button>())
        if (button->Object().name == "GenericWindowTextButton") EXPECT_FALSE(pressed.Overlaps(area(*button)));
}

TEST_F(HubTest, RefusingTheRestartRestoresTheQuality) {
    const auto quality = Get<Common::QualitySettings::QelQualitySettings>();
    Get<IPersistentSettings>()->selectedQualityPresetIndex().value(0);
    Get<IPersistentSettings>()->isDefaultQuality().value(false);
    ASSERT_TRUE(quality->currentPreset()->_isLowPreset);
    for (const char* button : {"Settings", "Graphics", "QualityPreset"}) ClickOn(button);
    EXPECT_FALSE(quality->currentPreset()->_isLowPreset);
    PressBack();
    ASSERT_TRUE(Says("Not now"));
    Wait();
    ClickOn("GenericWindowTextButton");
    for (int i = 0; i < 3; i++) Wait(); // first the question goes, and then the settings
    EXPECT_TRUE(quality->currentPreset()->_isLowPreset);
    EXPECT_EQ(Shown(), Home);
}

TEST_F(HubTest, APromoCodeIsAnsweredOffline) {
    for (const char* button : {"Settings", "Account", "PromoCode"}) ClickOn(button);
    application.FindComponents<InputField>().at(0)->text("night");
    Wait();
    EXPECT_TRUE(Says("NIGHT"));
    ClickOn("Apply");
    EXPECT_TRUE(Says("Nobody here can check codes."));
    EXPECT_FALSE(Root().IsAnyExceptionExists());
}

TEST_F(HubTest, ThePlayerIsToldWhatHeLacks) {
    const auto rules = Get<PlayRules>();
    const Ref<CurrencyRef> oil = rules->configRef.currencyEnergy;
    const int64_t owned = rules->Get<CurrencyRules>().GetQuantity(oil);
    EXPECT_FALSE(Get<IFundsRegulator>()->TryShowInsufficientFunds(InventoryItemsPrice::Create(oil, owned)));
    EXPECT_TRUE(Get<IFundsRegulator>()->TryShowInsufficientFunds(InventoryItemsPrice::Create(oil, owned + 3)));
    Wait();
    EXPECT_TRUE(Says("you need 3 more"));
    EXPECT_TRUE(Says("Free at the shop"));
    ClickOn("Exchange");
    Wait();
    EXPECT_EQ(rules->Get<CurrencyRules>().GetQuantity(oil), owned + 3);
    EXPECT_EQ(Shown(), Home);

    // The exchange for a million is too dear: another dialog says what is missing for that.
    Get<IFundsRegulator>()->ShowInsufficientFunds(InventoryItemsPrice::Create(oil, 1'000'000));
    Wait();
    ClickOn("Exchange");
    Wait();
    const auto second =
        std::dynamic_pointer_cast<Ibo::UI::Meta::InsufficientFundsDialogViewModel>(Root().dialogs().at(3)->dialog);
    ASSERT_TRUE(second) << Shown().View();
    EXPECT_EQ(second->priceItem()->inventoryItemCountPair.item, rules->configRef.currencyHc);
    second->ShowStore();
    Wait();
    EXPECT_EQ(Get<INavigationInteractor>()->activeCommonPage(), MainPages::Store);
}

TEST_F(HubTest, APromptIsAnsweredOnce) {
    Start(15);
    Wait();
    for (int i = 0; i < 4 && !Shown().EndsWith("NetPromoterScoreWindowViewModel"); i++) {
        PressBack();
        Wait();
    }
    ASSERT_TRUE(Shown().EndsWith("NetPromoterScoreWindowViewModel")) << Shown().View();
    Wait();
    application.FindComponents<Slider>().at(0)->value(9);
    Wait();
    ClickOn("Rate");
    Wait();
    EXPECT_TRUE(GetState().netPromoterScoreState.waitingCooldown);
    EXPECT_EQ(Shown(), Home);
}

TEST_F(HubTest, RemindersAreScheduledOnlyWhileThePlayerIsAway) {
    const auto sdk = std::dynamic_pointer_cast<OLVA::LocalPartnerSdk>(Get<OLVA::IPartnerSdk>());
    ASSERT_TRUE(sdk);
    EXPECT_TRUE(sdk->pendingNotifications.IsEmpty());
    application.focused.value(false);
    Wait();
    EXPECT_FALSE(sdk->pendingNotifications.IsEmpty());
    application.focused.value(true);
    Wait();
    EXPECT_TRUE(sdk->pendingNotifications.IsEmpty());
}

TEST_F(HubTest, ACommunityLinkPaysOnce) {
    openedLinks = 0;
    for (const char* button : {"Settings", "Social", "Link"}) ClickOn(button);
    EXPECT_EQ(openedLinks, 1);
    ASSERT_TRUE(Shown().Contains("GenericRewardViewModel")) << Shown().View();
    PressBack();
    ClickOn("Link");
    Wait();
    EXPECT_FALSE(Shown().Contains("GenericRewardViewModel"));
}

TEST_F(HubTest, MoreRewardsAreListedOverTheLanding) {
    const auto landing =
        std::dynamic_pointer_cast<Kvd::UI::Meta::LandingScreenContentViewModel>(Root().dialogs().at(0)->dialog);
    ASSERT_TRUE(landing && landing->isButtonHandlersEnabled());
    InventoryRewards rewards;
    rewards._items.Add(Get<PlayRules>()->configRef.currencyEnergy, 731);
    const Async<> showing = (*Get<ShowMoreReward>())(std::move(rewards), Ibo::UI::DialogsStack::rewardsFanfare, {});
    Wait();
    EXPECT_TRUE(Says("731"));
    EXPECT_FALSE(landing->isButtonHandlersEnabled());
    PressBack();
    EXPECT_TRUE(showing.IsCompleted());
}

TEST_F(HubTest, AHerosFanfareComesBeforeTheOtherRewards) {
    const auto rules = Get<PlayRules>();
    const auto& heroes = rules->Get<HeroesRules>();
    InventoryGiveInfo given;
    given.appliedItems = {{rules->configRef.currencyEnergy, 731}, {heroes.GetHeroRef(heroes.GetEquippedHero()), 1}};
    InventoryGiveReport report;
    report.Add(std::move(given));
    const auto showing = (*Get<ShowGenericReward>())("LID_OK", report);
    Wait();
    EXPECT_TRUE(Shown().Contains("Hero")) << Shown().View();
    EXPECT_FALSE(Says("731"));
    for (int i = 0; i < 4 && !Says("731"); i++) PressBack();
    EXPECT_TRUE(Says("731"));
    PressBack();
    EXPECT_TRUE(showing.IsCompleted());
}

TEST_F(HubTest, TheBarsCanBeUsedInAnyWindow) {
    for (const Vector2 size : {Vector2(800, 600), Vector2(2560, 1080), Vector2(600, 900)}) {
        input.screen = {int32_t(size.x), int32_t(size.y), 160, {0, 0, size.x, size.y}};
        Wait();
        for (const Button* button : application.FindComponents<Button>()) {
            const Rect pixels = Rect::Around(button->Object().GetComponent<RectTransform>()->WorldCorners());
            if (button->Object().name == "Settings") EXPECT_GT(pixels.y, size.y * 0.85f);
            EXPECT_TRUE(Rect(0, 0, size.x, size.y).Contains(pixels.Min() + pixels.Size() / 2))
                << button->Object().Path().View();
        }
        ClickOn("Settings");
        EXPECT_TRUE(Shown().Contains("SettingsWindowViewModel")) << size.x;
        PressBack();
    }
}

TEST_F(HubTest, BlockersLift) {
    const auto loadings = Get<LoadingWithProgressBarProvider>();
    const auto loading = loadings->ShowLoading("LID_OK");
    EXPECT_EQ(loadings->ShowLoading("LID_CANCEL"), loading);
    const Async<> intro = loading->introDone();
    PressBack();
    EXPECT_TRUE(intro.IsCompleted());
    EXPECT_TRUE(loading->isActive());
    loading->Close();
    {
        const auto record = Get<PlayRules>()->reference->GetAll<PendingScreenBlockerRef>()[0];
        const Disposable blocker = Get<IPendingScreenBlockerProvider>()->ShowPendingScreen(record);
        EXPECT_THROW((void)Get<IPendingScreenBlockerProvider>()->ShowPendingScreen(record), InvalidOperationException);
        const Disposable locker = Get<MetaScreenLockerProvider>()->ShowMetaScreenLocker(true, false);
        Wait();
    }
    Wait();
    EXPECT_TRUE(loading->closed().IsCompleted());
    EXPECT_EQ(Shown(), Home);
}

} // namespace
