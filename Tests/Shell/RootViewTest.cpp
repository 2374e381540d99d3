#include "Shell/DialogViews/RootView.h"

#include "Support/ExpectedLog.h"
#include "TestGame/Crashes.h"
#include "Ui/Arrival.h"
#include "Ui/CanvasGroup.h"
#include "Ui/Label.h"
#include "UiSupport/ViewTest.h"

#include <gtest/gtest.h>

namespace Kvd::Ibo::UI::Root {

struct NoteViewModel : RootDialog<> {
    NoteViewModel(DialogsStack stack, String text) : stack(stack), text(std::move(text)) {}

    DialogsStack dialogsStack() const override { return stack; }

    DialogsStack stack;
    String text;
};
DESCRIBED(NoteViewModel)
DESCRIBE(NoteViewModel, BASE(IRootDialogNoRxViewModel) FIELDS(text))

// Its view fades in and out.
struct SlowNoteViewModel : NoteViewModel {
    using NoteViewModel::NoteViewModel;
};
DESCRIBED(SlowNoteViewModel)
DESCRIBE(SlowNoteViewModel, BASE(NoteViewModel))

// Counts how often it came and went.
struct CountedNoteViewModel : NoteViewModel, IPresentableViewModel {
    using NoteViewModel::NoteViewModel;

    const Subject<>& onShow() const override { return shown; }
    const Subject<>& onHide() const override { return hidden; }

    Subject<> shown, hidden;
};
DESCRIBED(CountedNoteViewModel)
DESCRIBE(CountedNoteViewModel, INTERFACES(NoteViewModel, IPresentableViewModel))

namespace {

constexpr std::string_view NoteView = R"({ "components": [
    { "@type": "RectTransform" }, { "@type": "CanvasGroup" }, { "@type": "RootDialogView" }, { "@type": "Label" },
    { "@type": "UIBindings", "bindings": [ { "@type": "TextBinding", "target": "", "path": "text" } ] } ] })";
constexpr std::string_view SlowNoteView =
    R"({ "template": "Views/Note", "components": [ { "@type": "Animator", "controller": "Slow" } ] })";
constexpr std::string_view SlowController = R"({
    "parameters": [["isVisible", "Bool"], ["isClosed", "Bool"]],
    "layers": [ { "states": [
        { "name": "Hidden", "clip": "Faded", "transitions": [ { "to": "Open", "when": [["isVisible"]], "duration": 0.15 } ] },
        { "name": "Open", "transitions": [ { "to": "Covered", "when": [["isVisible", "Equal"]] } ] },
        { "name": "Covered", "clip": "Faded", "transitions": [ { "to": "Open", "when": [["isVisible"]] } ] },
        { "name": "Closed", "clip": "Faded" } ],
        "transitions": [ { "to": "Closed", "when": [["isClosed"]], "duration": 0.45 } ] } ] })";
constexpr std::string_view Faded = R"({
    "tracks": [ { "component": "CanvasGroup", "member": "alpha", "curve": { "keys": [[0, 0]] } } ],
    "events": [[0.45, "OnClosed"]] })";

struct RootViewTest : Mvvm::ViewTest {
    RootViewTest() {
        Write("Views/Note", NoteView);
        Write("Views/SlowNote", SlowNoteView);
        Write("Views/CountedNote", NoteView);
        Write("Slow", SlowController);
        Write("Faded", Faded);
        SceneObject& view = Show(R"({
            "components": [ { "@type": "RootView", "backgroundDialogsContainer": "Back", "blur": "Blur",
                              "foregroundDialogsContainer": "Front", "debug": "Debug" } ],
            "children": [ { "name": "Back" }, { "name": "Blur" }, { "name": "Front" }, { "name": "Debug" } ] })");
        binding = Mvvm::UpdateEveryFrame(Mvvm::BindView(view, root, context));
        for (const auto& child : view.Children()) containers.push_back(child.get());
    }

    template<class T = NoteViewModel>
    std::shared_ptr<T> Open(DialogsStack stack, const char* text, bool isBackgroundBlured = false) {
        const auto dialog = std::make_shared<T>(stack, text);
        root->ShowDialog(dialog, isBackgroundBlured).Detach();
        return dialog;
    }
    // All texts from back to front, those that can't be seen in brackets. What is behind "~" is blurred.
    String Shown(int32_t frames = 2) {
        for (int i = 0; i < frames; i++) RunFrame();
        std::string text;
        for (const SceneObject* container : containers) {
            if (container->name == "Blur" && container->IsActive()) text += "~";
            for (const auto& view : container->Children()) {
                const std::string own(view->GetComponent<Label>()->text().View());
                text += view->GetComponent<CanvasGroup>()->alpha() > 0 ? own : "(" + own + ")";
            }
        }
        return text;
    }

    std::shared_ptr<RootViewModel> root = std::make_shared<RootViewModel>(
        Jub::DI::Keyed<int32_t, "DialogCloseTimeout">{3000}, std::make_shared<Kvd::Test::Crashes>());
    std::vector<SceneObject*> containers;
    Disposable binding;
};

TEST_F(RootViewTest, KeysDoNotReachTheButtonThatADialogCovers) {
    ui.events.selected(containers[0]);
    Open(DialogsStack::dialogs, "A");
    EXPECT_EQ(Shown(), "A");
    EXPECT_FALSE(ui.events.selected());
}

TEST_F(RootViewTest, ADialogThatWasCoveredBeforeItHadAViewClosesAtOnce) {
    const auto covered = Open(DialogsStack::dialogs, "A");
    Open(DialogsStack::rewardsFanfare, "B");
    EXPECT_EQ(Shown(), "B");
    covered->Close();
    for (int i = 0; i < 3; i++) RunFrame();
    EXPECT_EQ(root->GetDialogsCount(), 1);
}

TEST_F(RootViewTest, ViewsStandInTheOrderOfTheirDialogs) {
    Open(DialogsStack::dialogs, "C");
    const auto page = Open(DialogsStack::common, "A");
    EXPECT_EQ(Shown(), "AC");
    const auto window = Open(DialogsStack::dialogsWithTopBar, "B", true);
    EXPECT_EQ(Shown(), "A~BC");
    const auto offer = Open(DialogsStack::offer, "D");
    EXPECT_EQ(Shown(), "A~B(C)D");
    Open(DialogsStack::dialogs, "E");
    EXPECT_EQ(Shown(), "A~B(C)D") << "what was never seen has no view";
    offer->Close();
    page->Close();
    EXPECT_EQ(Shown(), "~BCE");
    window->Close();
    EXPECT_EQ(Shown(), "CE");
    binding.Dispose();
    EXPECT_EQ(Shown(), "");
}

TEST_F(RootViewTest, AnAnimatedDialogGoesWhenItsAnimationSaysSo) {
    const auto note = Open<SlowNoteViewModel>(DialogsStack::dialogs, "A");
    EXPECT_EQ(Shown(), "A");
    note->Close();
    EXPECT_EQ(Shown(), "A");
    for (int i = 0; i < 4; i++) RunFrame();
    EXPECT_EQ(Shown(), "");
    EXPECT_TRUE(note->closed());
}

TEST_F(RootViewTest, ADialogHidesOthersOnceItHasFadedInAndUntilItFadesOut) {
    Open(DialogsStack::common, "A");
    Open(DialogsStack::dialogs, "B");
    const auto offer = Open<SlowNoteViewModel>(DialogsStack::offer, "C");
    EXPECT_EQ(Shown(), "ABC");
    EXPECT_EQ(Shown(), "A(B)C");
    const auto reward = Open<SlowNoteViewModel>(DialogsStack::rewardsFanfare, "D");
    EXPECT_EQ(Shown(), "A(B)CD");
    EXPECT_EQ(Shown(), "(A)(B)(C)D");
    reward->Close();
    EXPECT_EQ(Shown(1), "A(B)CD");
    offer->Close();
    EXPECT_EQ(Shown(1), "ABCD");
    Open(DialogsStack::windowsWithTopBar, "E");
    EXPECT_EQ(Shown(1), "(A)EBCD") << "a page does not fade";
}

TEST_F(RootViewTest, OnePageTakesThePlaceOfAnotherWithinAFrame) {
    const auto page = Open(DialogsStack::common, "A");
    Shown();
    page->Close();
    Open(DialogsStack::common, "B");
    for (int i = 0; i < 3; i++) {
        RunFrame();
        int32_t seen = 0;
        for (const auto& view : containers[0]->Children())
            seen += view->activeSelf() && view->GetComponent<CanvasGroup>()->alpha() > 0;
        EXPECT_EQ(seen, 1) << i;
    }
}

TEST_F(RootViewTest, TheBackKeyLeavesWhatIsStillArriving) {
    const auto reward = Open(DialogsStack::rewardsFanfare, "A");
    Shown();
    auto& arrival = containers[0]->Children()[0]->AddComponent<Arrival>();
    arrival.isUnderWay = true;
    Shown();
    EXPECT_TRUE(root->TryInvokeBackButtonHandler());
    EXPECT_FALSE(reward->closeRequested());
    arrival.isUnderWay = false;
    Shown();
    EXPECT_TRUE(root->TryInvokeBackButtonHandler());
    EXPECT_TRUE(reward->closeRequested());
}

TEST_F(RootViewTest, ADialogHearsWhenItIsSeen) {
    const auto note = std::make_shared<CountedNoteViewModel>(DialogsStack::dialogs, "A");
    std::string heard;
    const Disposable shown = note->shown.Subscribe([&] { heard += "+"; });
    const Disposable hidden = note->hidden.Subscribe([&] { heard += "-"; });
    root->ShowDialog(note).Detach();
    Shown();
    const auto offer = Open(DialogsStack::offer, "B");
    Shown();
    offer->Close();
    Shown();
    note->Close();
    Shown();
    EXPECT_EQ(heard, "+-+");
}

TEST_F(RootViewTest, ADialogCanGoBeforeItWasSeen) {
    Open(DialogsStack::offer, "B");
    const auto hidden = Open(DialogsStack::dialogs, "A");
    EXPECT_EQ(Shown(), "B");
    hidden->Close();
    EXPECT_EQ(Shown(), "B");
    EXPECT_EQ(root->GetDialogsCount(), 1);
}

TEST_F(RootViewTest, WhatHasNoTemplateLeavesTheOthersAlone) {
    const Tests::ExpectedLog log{"Asset not found"};
    struct Unknown : NoteViewModel {
        Unknown() : NoteViewModel(DialogsStack::common, "?") {}
    };
    root->ShowDialog(std::make_shared<Unknown>()).Detach();
    Open(DialogsStack::dialogs, "A");
    root->SetDebug(std::make_shared<CompositeDisposable>());
    EXPECT_EQ(Shown(), "A");
}

} // namespace
} // namespace Kvd::Ibo::UI::Root
