#include "Shell/Dialogs/RootViewModel.h"

#include "Scene/Application.h"
#include "Shell/Dialogs/BindWindow.h"
#include "Support/ExpectedLog.h"
#include "TestGame/Crashes.h"
#include "Text/Format.h"
#include "Types/Describe.h"

#include <gtest/gtest.h>

namespace Kvd::Ibo::UI::Root {

struct TestDialog : RootDialog<> {
    explicit TestDialog(DialogsStack stack) : stack(stack) {}

    DialogsStack dialogsStack() const override { return stack; }

    DialogsStack stack;
};
DESCRIBED(TestDialog)
DESCRIBE(TestDialog, BASE(IRootDialogNoRxViewModel))

// One that goes away by itself as soon as it is asked to.
struct TestStreamDialog : IRootDialogViewModel {
    TestStreamDialog() {
        _closing = _close.Subscribe([this] { _closed.OnNext(); });
    }

    DialogsStack dialogsStack() const override { return DialogsStack::dialogs; }
    const ReactiveCommand<>& close() const override { return _close; }
    const Subject<>& closed() const override { return _closed; }

private:
    ReactiveCommand<> _close;
    Subject<> _closed;
    Disposable _closing;
};
DESCRIBED(TestStreamDialog)
DESCRIBE(TestStreamDialog, BASE(IRootDialogViewModel))

namespace {

// Answers the back key itself, or doesn't want it.
struct KeenDialog : TestDialog, ICustomBackButtonHandler {
    KeenDialog(DialogsStack stack, bool takesKey) : TestDialog(stack), takesKey(takesKey) {}

    bool OnBackButtonPressed() override {
        presses++;
        return takesKey;
    }

    bool takesKey;
    int32_t presses = 0;
};

struct RootViewModelTest : testing::Test {
    ~RootViewModelTest() override { root->Dispose(); }

    std::shared_ptr<TestDialog> Show(DialogsStack stack) { return Show(std::make_shared<TestDialog>(stack)); }
    template<class T> std::shared_ptr<T> Show(std::shared_ptr<T> dialog) {
        root->ShowDialog(dialog).Detach();
        return dialog;
    }
    // The open dialogs from below to above, those that can't be seen in brackets.
    String Order() {
        std::string text;
        for (const auto& data : root->dialogs()) {
            const DialogsStack& stack = data->stack;
            const String name = Format("{0}.{1}", int32_t(stack.layer), stack.priority);
            text += (text.empty() ? "" : " ") + std::string((data->isVisible ? name : "(" + name + ")").View());
        }
        return text;
    }

    Application application;
    std::shared_ptr<Kvd::Test::Crashes> crashes = std::make_shared<Kvd::Test::Crashes>();
    std::shared_ptr<RootViewModel> root =
        std::make_shared<RootViewModel>(Jub::DI::Keyed<int32_t, "DialogCloseTimeout">{3000}, crashes);
};

TEST_F(RootViewModelTest, DialogsLieInTheOrderOfTheirStacksAndHideOthers) {
    Show(DialogsStack::topbar);
    Show(DialogsStack::common);
    EXPECT_EQ(Order(), "0.0 3.0");
    const auto window = Show(DialogsStack::windowsWithTopBar);
    EXPECT_EQ(Order(), "(0.0) 2.1 3.0");
    const auto first = Show(DialogsStack::dialogs);
    const auto pause = Show(DialogsStack::pauseDialogs);
    EXPECT_EQ(Order(), "(0.0) 2.1 3.0 (4.1) 4.1") << "the same place, but the upper one wants to be alone";
    const auto second = Show(DialogsStack::dialogs);
    EXPECT_EQ(Order(), "(0.0) 2.1 3.0 4.1 4.1 4.1") << "only the topmost one of a layer hides others";
    EXPECT_EQ(root->GetDialogsCount(DialogsStack::dialogs), 3);
    const auto rewards = Show(DialogsStack::rewardsFanfare);
    Show(DialogsStack::loadingScreen);
    EXPECT_EQ(Order(), "(0.0) (2.1) (3.0) (4.1) (4.1) (4.1) 4.8 5.1");
    for (const auto& dialog : {window, first, pause, second, rewards}) dialog->SetClosed();
    application.RunFrame(0.1);
    EXPECT_EQ(Order(), "0.0 3.0 5.1");
    EXPECT_EQ(crashes->notes[0], "Show dialog: TestDialog");
}

TEST_F(RootViewModelTest, ADialogThatIsFilteredOutHidesNothingBelow) {
    struct Filter : IRootDialogsFilter {
        bool CanShow(const IDialogsStack& dialog) override {
            return dialog.dialogsStack() != DialogsStack::rewardsFanfare;
        }
    };
    Show(DialogsStack::common);
    Show(DialogsStack::rewardsFanfare);
    root->SetDialogsFilter(std::make_shared<Filter>());
    EXPECT_EQ(Order(), "0.0 (4.8)");
    root->ResetDialogsFilter();
    EXPECT_EQ(Order(), "(0.0) 4.8");
}

TEST_F(RootViewModelTest, ADialogGoesWhenItsViewSaysSoOrTakesTooLong) {
    const Tests::ExpectedLog log{"close exceed timeout"};
    const auto slow = std::make_shared<TestDialog>(DialogsStack::dialogs);
    const Async<> showing = root->ShowDialog(slow);
    application.SetTimeScale(0); // the game may be paused meanwhile
    slow->Close();
    application.RunFrame(0.1);
    application.RunFrame(10); // its animation has moved on by a third of a second at most
    for (int i = 0; i < 26; i++) application.RunFrame(0.1);
    EXPECT_FALSE(showing.IsCompleted());
    for (int i = 0; i < 2; i++) application.RunFrame(0.1);
    EXPECT_TRUE(showing.IsCompleted() && !showing.IsFaulted());
    EXPECT_EQ(root->GetDialogsCount(), 0);

    const auto stream = Show(std::make_shared<TestStreamDialog>());
    EXPECT_EQ(root->GetDialogsCount(), 1);
    root->CloseDialog(*root->GetDialogAt(0));
    EXPECT_EQ(root->GetDialogsCount(), 0) << "streams need no frame";
}

TEST_F(RootViewModelTest, NothingKeepsADialogThatIsGone) {
    Show(DialogsStack::rewardsFanfare); // hides the others
    for (const auto end : {&TestDialog::Close, &TestDialog::SetClosed}) {
        const std::weak_ptr<TestDialog> dialog = Show(DialogsStack::dialogs);
        (*dialog.lock().*end)();
        for (int i = 0; i < 2; i++) application.RunFrame(0.1);
        EXPECT_TRUE(dialog.expired());
    }
}

TEST_F(RootViewModelTest, ACancelledDialogGoesWithoutAWord) {
    CancellationSource cancellation;
    const auto dialog = std::make_shared<TestDialog>(DialogsStack::dialogs);
    const Async<> showing = root->ShowDialog(dialog, false, cancellation.Token());
    cancellation.Cancel();
    application.RunFrame(0.1);
    EXPECT_TRUE(showing.IsCompleted() && !showing.IsCanceled());
    EXPECT_EQ(root->GetDialogsCount(), 0);
    EXPECT_FALSE(dialog->closeRequested());
}

TEST_F(RootViewModelTest, ADialogThatCantBeClosedIsAnError) {
    struct Endless : IDialogsStack {
        DialogsStack dialogsStack() const override { return DialogsStack::dialogs; }
    };
    EXPECT_THROW(root->ShowDialog(std::make_shared<Endless>()).Result(), NotSupportedException);
    EXPECT_EQ(root->GetDialogsCount(), 0);
}

TEST_F(RootViewModelTest, TheBackKeyReachesTheTopmostDialogThatWantsIt) {
    EXPECT_FALSE(root->TryInvokeBackButtonHandler());
    int32_t exits = 0;
    Disposable onEmpty = root->SetHandlerOnEmptyBackButtonStack([&] { exits++; });
    const auto page = Show(std::make_shared<KeenDialog>(DialogsStack::common, false));
    EXPECT_TRUE(root->TryInvokeBackButtonHandler());
    EXPECT_EQ(exits, 1);
    const auto window = Show(DialogsStack::dialogs);
    const auto above = Show(std::make_shared<KeenDialog>(DialogsStack::offer, true));
    EXPECT_TRUE(root->TryInvokeBackButtonHandler());
    EXPECT_FALSE(window->closeRequested());
    above->takesKey = false;
    above->stack = DialogsStack::common;
    above->SetClosed();
    application.RunFrame(0.1);
    EXPECT_TRUE(root->TryInvokeBackButtonHandler());
    EXPECT_TRUE(window->closeRequested());
    EXPECT_EQ(exits, 1);
    EXPECT_TRUE(root->TryInvokeBackButtonHandler());
    EXPECT_EQ(exits, 2) << "a dialog that is closing takes no key";
    onEmpty.Dispose();
    window->SetClosed();
    application.RunFrame(0.1);
    EXPECT_FALSE(root->TryInvokeBackButtonHandler());
    EXPECT_EQ(page->presses, 3);
}

TEST_F(RootViewModelTest, TheBackKeyReachesWhatADialogThatIsClosingStillHides) {
    const auto window = Show(DialogsStack::dialogs), fanfare = Show(DialogsStack::rewardsFanfare);
    EXPECT_EQ(Order(), "(4.1) 4.8");
    EXPECT_TRUE(root->TryInvokeBackButtonHandler());
    EXPECT_TRUE(fanfare->closeRequested() && !window->closeRequested());
    EXPECT_TRUE(root->TryInvokeBackButtonHandler());
    EXPECT_TRUE(window->closeRequested());
}

TEST_F(RootViewModelTest, CleanupTakesAwayAllThatIsShown) {
    const auto dialog = Show(DialogsStack::dialogs);
    const auto shown = std::make_shared<CompositeDisposable>();
    root->SetBackground(shown);
    const auto next = std::make_shared<CompositeDisposable>();
    root->SetExceptions(std::make_shared<CompositeDisposable>());
    root->SetExceptions(next);
    EXPECT_TRUE(root->IsAnyExceptionExists());
    EXPECT_FALSE(root->exceptions().value());
    application.RunFrame(0.1);
    EXPECT_EQ(root->exceptions().value(), next);
    EXPECT_TRUE(root->TryInvokeBackButtonHandler());
    EXPECT_FALSE(dialog->closeRequested()) << "while an error is shown, the key does nothing else";
    root->Cleanup();
    application.RunFrame(0.1);
    EXPECT_EQ(root->GetDialogsCount(), 0);
    EXPECT_TRUE(shown->IsDisposed());
    EXPECT_TRUE(next->IsDisposed());
    EXPECT_FALSE(root->background().value());
    Show(DialogsStack::dialogs);
    EXPECT_EQ(root->GetDialogsCount(), 1);
    root->Dispose();
    Show(DialogsStack::dialogs);
    EXPECT_EQ(root->GetDialogsCount(), 0);
}

TEST_F(RootViewModelTest, AnythingMayHappenWhileOthersAreToldOfADialog) {
    CancellationSource cancellation;
    const std::function<void()> answers[] = {
        [&] { cancellation.Cancel(); }, [&] { root->Cleanup(); }, [&] { root->CloseAllDialogs(); }, [&] {
        root->CloseAllDialogs();
        throw InvalidOperationException("Reported, and no matter of the dialog's");
    }};
    for (const auto& answer : answers) {
        bool isDone = false;
        const Disposable watching = root->changed().Subscribe([&] {
            if (root->GetDialogsCount() == 1 && !std::exchange(isDone, true)) answer();
        });
        const auto dialog = std::make_shared<TestStreamDialog>();
        const Async<> showing = root->ShowDialog(dialog, false, cancellation.Token());
        cancellation = {};
        EXPECT_TRUE(showing.IsCompleted() && !showing.IsFaulted());
        EXPECT_EQ(root->GetDialogsCount(), 0);
    }
}

TEST_F(RootViewModelTest, ADialogThatGoesMayOpenAnother) {
    const auto first = Show(std::make_shared<TestStreamDialog>());
    const Disposable next = first->closed().Subscribe([&] { Show(DialogsStack::offer); });
    root->CloseDialog(*root->GetDialogAt(0));
    EXPECT_EQ(root->GetDialogsCount(), 1);
    EXPECT_EQ(root->GetDialogsCount(DialogsStack::offer), 1);
}

TEST_F(RootViewModelTest, TheEndOfTheGameIsNoAnswerToADialog) {
    for (const auto end : {&RootViewModel::Cleanup, &RootViewModel::Dispose}) {
        const Async<> showing = [](std::shared_ptr<RootViewModel> root) -> Async<> {
            for (int32_t i = 0; i < 2; i++)
                co_await root->ShowDialog(std::make_shared<TestDialog>(DialogsStack::dialogs));
        }(root);
        (*root.*end)();
        EXPECT_TRUE(showing.IsCanceled());
        EXPECT_EQ(root->GetDialogsCount(), 0);
    }
}

// What features open it with.
struct ShowOffer : std::function<Async<>(int32_t price, CancellationToken token)> {
    using function::function;
};
struct OfferDialog : TestDialog, CompositeDisposable {
    OfferDialog(int32_t price, std::shared_ptr<DialogsStack> stack) : TestDialog(*stack), price(price) {}

    int32_t price;
};

TEST_F(RootViewModelTest, AFunctionOpensANewWindowAtEachCall) {
    Jub::DI::Container container;
    BindWindow<ShowOffer, OfferDialog>(container.Scope("meta"), Background::Blurred);
    const auto scope = container.OpenScope("meta");
    scope->SetContext<IRootViewModel>(root).ExternallyOwned();
    scope->SetContext<DialogsStack>(DialogsStack::offer);
    const Async<> showing = (*scope->Resolve<ShowOffer>())(300, {});
    const auto dialog = std::dynamic_pointer_cast<OfferDialog>(root->dialogs().at(0)->dialog);
    EXPECT_TRUE(root->dialogs().at(0)->isBackgroundBlured);
    EXPECT_EQ(dialog->price, 300);
    dialog->SetClosed();
    application.RunFrame(0.1);
    EXPECT_TRUE(showing.IsCompleted() && dialog->IsDisposed());
}

TEST_F(RootViewModelTest, OthersAskWhatIsOpen) {
    using namespace RootViewModelExtensions;
    const std::vector bars{DialogsStack::common, DialogsStack::topbar};
    EXPECT_FALSE(IsAnyDialogExists(*root));
    Show(DialogsStack::topbar);
    EXPECT_FALSE(IsAnyDialogExistsExcept(*root, bars));
    Show(DialogsStack::pauseDialogs);
    EXPECT_TRUE(IsAnyDialogExistsExcept(*root, bars));
    EXPECT_FALSE(IsAnyDialogExistsInStack(*root, {DialogsStack::dialogs})) << "it lies there, but is another stack";
    EXPECT_TRUE(IsAnyDialogExists(*root, {&TypeOf<IRootDialogNoRxViewModel>()}));
    EXPECT_FALSE(IsAnyDialogExists(*root, {&TypeOf<TestStreamDialog>()}));
    EXPECT_TRUE(IsTopMostDialog(*root, TypeOf<TestDialog>()));
    EXPECT_EQ(GetTopMostDialogType(*root, {DialogsStack::dialogs, DialogsStack::topbar}), nullptr);
}

} // namespace
} // namespace Kvd::Ibo::UI::Root
