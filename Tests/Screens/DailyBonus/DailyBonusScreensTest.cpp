/*
 * Drives the daily bonus button and its windows through their view models, on top of the rules and
 * records that come with DailyBonusGame. The store, the server and the analytics are fakes that
 * the tests steer or read. With no views about, a test confirms the closing of a dialog itself and
 * runs frames so that waiting code goes on. When NextDay is called under an open window,
 * NotifyChanged has to follow for the window to catch up.
 */
#include "Adverts/AdShowModel.h"
#include "Rules/MetaFeature.h"
#include "Rules/MetaScopeEntry.h"
#include "Rules/MetaServices.h"
#include "Scene/Application.h"
#include "Screens/DailyBonus/DailyBonusButtonViewModel.h"
#include "Shell/Common/MetaNavigator.h"
#include "Shell/Dialogs/RootViewModel.h"
#include "TestGame/Crashes.h"
#include "TestGame/DailyBonusGame.h"

namespace Kvd::Test {
#include "Store/StubStoreModel.h"

using namespace Features::DailyBonus::Presentation;
using Features::GenericReward::Presentation::GenericRewardViewModel;

namespace {

struct Store final : StubStoreModel {
    // Without an id the product counts as not offered, whatever the catalog says.
    std::optional<StoreProductId> GetStoreProductIdByRef(Ref<StoreProductRef> product) const override {
        return isOffered ? StubStoreModel::GetStoreProductIdByRef(product) : std::nullopt;
    }
    CanBuyErrorCode CanBuy(StoreProductId) const override {
        // Sold once, then unavailable: BuyAsync raises bought to 1, and from then on this refuses.
        return bought == 0 ? CanBuyErrorCode::None : CanBuyErrorCode::Unavailable;
    }
    Async<bool> BuyAsync(StoreProductId) override { co_return ++bought > 0; }
    int32_t GetTotalBoughtCount(Ref<StoreProductRef>) const override { return bought; }

    bool isOffered = true;
    int32_t bought = 0;
};

struct Analytics final : IClientGameAnalytics {
    void LogAdOffer(Ref<PriceBaseRef> price) override { offers.push_back(price); }

    std::vector<Ref<PriceBaseRef>> offers;
};

struct Server final : IServerProtocolTransport {
    // Any message is answered with a freshly created value of the type that the caller expects.
    Async<OwnedValue> SendMessage(String, Any, TypeFunction response) override { co_return response().Create(); }
};

// Takes the place of the lobby: a dialog on the common stack, over which the bonus window may open
// by itself.
struct HomePage final : Ibo::UI::RootDialog<> {
    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::common; }
};
DESCRIBED(HomePage)
DESCRIBE(HomePage, BASE(Ibo::UI::IRootDialogNoRxViewModel))

struct DailyBonusScreens : DailyBonusGame {
    DailyBonusScreens() {
        Jub::DI::IScopeConfiguration& registrations = container.Scope("meta");
        MetaScopeEntry::RegisterAll(registrations);
        MetaModelScopeConfigurator::Configure(registrations);
        const auto opened = container.OpenScope("meta");
        opened->SetContext<MetaModel>(meta);
        // The fixture keeps root and looks into it directly, so the scope mustn't dispose of it.
        opened->SetContext<Ibo::UI::Root::IRootViewModel>(root).ExternallyOwned();
        opened->SetContext<MetaNavigator>(navigator);
        // The store reads the catalog of the same game as the model, so both speak of the same
        // products.
        store->catalogRules(&game->rules.Get<StoreCatalogRules>());
        opened->SetContext<IStoreModel>(store);
        opened->SetContext<IAdShowModel>(std::make_shared<Advertising::Model::StubAdShowModel>());
        opened->SetContext<ITcfService>(std::make_shared<Features::TcfManagement::Services::NoOpTcfService>());
        opened->SetContext<IClientGameAnalytics>(analytics);
        opened->SetContext<ShowLocalizedTextHint>(ShowLocalizedTextHint([this](const auto& text) { hint = text; }));
        scope = opened;
    }

    // The topmost dialog.
    template<class T> std::shared_ptr<T> Top() const {
        // Null both when no dialog is open and when the topmost is of another type, so a test can
        // use it to ask whether a window is on top.
        return root->GetDialogsCount() == 0 ? nullptr : std::dynamic_pointer_cast<T>(root->dialogs().back()->dialog);
    }
    void Frame(double seconds = 0.1) { application.RunFrame(seconds); }
    // What its view does in the end.
    void CloseTop() {
        auto dialog = Top<Ibo::UI::ICloseableNoRxViewModel>();
        dialog->Close();
        // Close only asks; this reports that the view is gone, and the frame then wakes whoever
        // waits for it.
        dialog->SetClosed();
        Frame();
    }

    Application application;
    std::shared_ptr<MetaModel> meta = std::make_shared<MetaModel>(game->rules, std::make_shared<Server>(), Subject<>());
    std::shared_ptr<Ibo::UI::Root::RootViewModel> root = std::make_shared<Ibo::UI::Root::RootViewModel>(
        Jub::DI::Keyed<int32_t, "DialogCloseTimeout">{1000}, std::make_shared<Crashes>());
    std::shared_ptr<MetaNavigator> navigator = std::make_shared<MetaNavigator>();
    std::shared_ptr<Store> store = std::make_shared<Store>();
    std::shared_ptr<Analytics> analytics = std::make_shared<Analytics>();
    LocalizedStringId hint;
    Jub::DI::Container container;
    std::shared_ptr<Jub::DI::IScope> scope;
};

} // namespace

TEST_F(DailyBonusScreens, ClaimADayAndShowWhatItGives) {
    const auto button = scope->Resolve<DailyBonusButtonViewModel>();
    EXPECT_TRUE(button->badgeVisible());
    button->OnShowDailyBonusButton();
    const auto window = Top<DailyBonusWindowViewModel>();
    // The last day of a round is kept apart from the common ones: two and one make three days.
    ASSERT_EQ(window->commonDays->Count(), 2);
    const auto today = (*window->commonDays)[0];
    EXPECT_TRUE(today->canClaim() && window->lastDay()->isLocked());
    EXPECT_FALSE(today->bonus->isActive());

    today->claimDayAndShowRewards->Execute();
    EXPECT_EQ(Top<GenericRewardViewModel>()->rewards[0]->count(), 11);
    CloseTop();
    EXPECT_TRUE(today->isClaimed() && !today->claimDayAndShowRewards->CanExecute());
    // A command that can't be executed does nothing here: no second reward window covers the first
    // window.
    today->claimDayAndShowRewards->Execute();
    EXPECT_EQ(Top<DailyBonusWindowViewModel>(), window);
    // The same object and not just an equal one, so what is bound to it survives the refresh.
    EXPECT_EQ((*window->commonDays)[0], today) << "a day keeps its view model";
    EXPECT_FALSE(button->badgeVisible());

    NextDay();
    meta->NotifyChanged();
    EXPECT_EQ(window->currentDay()->dailyBonusDayId, DailyBonusDayId{1});
    EXPECT_EQ(window->daysClaimed(), 2);
    Subscribe();
    // The subscription works backwards, too: the bonus of a day claimed before it becomes active.
    EXPECT_TRUE(today->bonus->isActive() && !today->isLockedBonus());
}

// Closing the window without a claim loses nothing: the 11 gold arrive and are shown in a window
// of their own.
TEST_F(DailyBonusScreens, ClaimWhatIsLeftWhenTheWindowIsClosed) {
    (*scope->Resolve<ShowDailyBonusWindow>())({}).Detach();
    Top<DailyBonusWindowViewModel>()->Close();
    EXPECT_EQ(Count(&gold), 11);
    EXPECT_TRUE(Top<GenericRewardViewModel>());
}

TEST_F(DailyBonusScreens, TurnThePageOfMilestones) {
    // NextDay also runs after the sixth claim, so the window opens on the seventh day. With three
    // days to a round, two rounds are over and the third holds days 7, 8 and 9.
    for (int32_t day = 0; day < 6; day++, NextDay()) rules().ClaimAllDays();
    (*scope->Resolve<ShowDailyBonusWindow>())({}).Detach();
    const auto window = Top<DailyBonusWindowViewModel>();
    // Held as pointers of their own, because the list is filled anew when the page turns.
    const auto first = (*window->milestones)[0], second = (*window->milestones)[1];
    EXPECT_EQ((*window->commonDays)[1]->day(), 8) << "the days begin again, but their numbers go on";
    EXPECT_EQ(first->day, 3);
    EXPECT_FLOAT_EQ(window->milestonesProgress(), 1);
    second->ClaimMilestoneAndShowRewards();
    // The rewards are added up into one entry: 1 + 2 + 1 = 4.
    EXPECT_EQ(Top<GenericRewardViewModel>()->rewards[0]->count(), 1 + 2 + 1);
    // The page has turned: day 7 now stands first, claimed already, and the one after it starts
    // from zero.
    EXPECT_EQ((*window->milestones)[0]->day, 7);
    EXPECT_TRUE((*window->milestones)[0]->isClaimed());
    EXPECT_FLOAT_EQ((*window->milestones)[1]->milestoneProgress(), 0);
}

TEST_F(DailyBonusScreens, SellTheDaysRewardOnceMore) {
    store->isOffered = false; // until the next day begins
    (*scope->Resolve<ShowDailyBonusWindow>())({}).Detach();
    const auto window = Top<DailyBonusWindowViewModel>();
    EXPECT_FALSE(window->extraRewardProductViewModel());
    store->isOffered = true;
    NextDay();
    meta->NotifyChanged();
    // NotifyChanged runs after each look, so the second look comes after one more refresh. Even
    // so, the offer is logged once.
    for (int32_t look = 0; look < 2; look++, meta->NotifyChanged()) EXPECT_TRUE(window->extraRewardProductViewModel());
    EXPECT_EQ(analytics->offers, std::vector{advert.price}) << "it is one offer, however often it is looked at";
    window->purchaseExtraRewards->Execute();
    EXPECT_TRUE(window->closeRequested());
    // Unlike the command that claims a day, this one throws when it is executed again. By now the
    // store has sold its one piece.
    EXPECT_THROW(window->purchaseExtraRewards->Execute(), InvalidOperationException);
}

// The window waits until no match is running, the application has the focus and the home page is
// there. The obstacles are removed one by one, and each check runs a frame to give the service its
// chance.
TEST_F(DailyBonusScreens, OpenByThemselvesWhenThePlayerHasNothingElseToDo) {
    Meta::MetaServices services({scope->Resolve<Meta::IMetaService>("DailyBonusStatusTrackingService")});
    services.Initialize();
    const auto isOpened = [&] {
        Frame();
        return Top<DailyBonusWindowViewModel>() != nullptr;
    };
    {
        // Disposed at the end of the block, which ends the match.
        const Disposable match = navigator->SetGameplayStarted();
        EXPECT_FALSE(isOpened());
    }
    application.focused.value(false);
    EXPECT_FALSE(isOpened());
    application.focused.value(true);
    EXPECT_FALSE(isOpened()) << "the lobby is still loading";
    root->ShowDialog(std::make_shared<HomePage>(), false).Detach();
    EXPECT_TRUE(isOpened());
    Frame(5);
    // The home page and one bonus window: time passing doesn't open a second one.
    EXPECT_EQ(root->GetDialogsCount(), 2);
    // The first call closes the bonus window, which claims the day and shows the reward; the
    // second closes that reward.
    CloseTop();
    CloseTop();
    Frame(1);
    EXPECT_FALSE(isOpened()) << "nothing is left to claim today";
}

} // namespace Kvd::Test
