#include "Files/Folders.h"
#include "Scene/Instantiate.h"
#include "Shell/DialogViews/RootView.h"
#include "Shell/Dialogs/RootViewModel.h"
#include "Shell/GenericWindow/ShowGenericWindow.h"
#include "Support/TestTexts.h"
#include "TestGame/Crashes.h"
#include "Ui/Button.h"
#include "Ui/Label.h"
#include "UiSupport/UiTest.h"

namespace Kvd::GenericWindow {
namespace {

using namespace Reference;

struct GenericWindowTest : UiTest {
    GenericWindowTest() {
        const String content = Folders::FindContent();
        Folders::SetCurrent({content, content, content, content});
        SetUnhandledErrorHandler([](const auto& error) { ADD_FAILURE() << ErrorText(error).CString(); });
        context.Register(texts);
        RegisterGenericWindows(container.Scope("root"));
        const auto opened = container.OpenScope("root");
        opened->SetContext<ILocalization>(texts);
        opened->SetContext<Ibo::UI::Root::IRootViewModel>(root).ExternallyOwned();
        scope = opened;
        view = &Instantiate(application.GetTemplates().Get("Views/Root"), &screen);
        view->GetComponent<RectTransform>()->sizeDelta({1000, 500});
        showing = Mvvm::UpdateEveryFrame(Mvvm::BindView(*view, root, context));
    }
    ~GenericWindowTest() override { SetUnhandledErrorHandler(nullptr); }

    void Settle() {
        for (int i = 0; i < 6; i++) RunFrame(); // until a window has come or gone
    }
    String Shown() {
        Settle();
        List<String> all;
        for (const Label* label : view->GetComponentsInChildren<Label>()) all.Add(label->text());
        return String::Join(", ", all);
    }
    void Press(int32_t button) {
        const Button* pressed = view->GetComponentsInChildren<Button>().at(button);
        const auto corners = pressed->Object().GetComponent<RectTransform>()->WorldCorners();
        Click({(corners[0].x + corners[2].x) / 2, (corners[0].y + corners[2].y) / 2});
        Settle();
    }

    std::shared_ptr<ILocalization> texts = std::make_shared<Tests::TestTexts>(
        Map<String, String>{{"title", "Leave {0}?"}, {"loss", "You lose {0} of {1}"}, {"yes", "Leave"}});
    std::shared_ptr<Ibo::UI::Root::RootViewModel> root = std::make_shared<Ibo::UI::Root::RootViewModel>(
        Jub::DI::Keyed<int32_t, "DialogCloseTimeout">{1000}, std::make_shared<Kvd::Test::Crashes>());
    Mvvm::BindingContext context;
    Jub::DI::Container container;
    std::shared_ptr<Jub::DI::IScope> scope;
    SceneObject* view = nullptr;
    Disposable showing;
};

TEST_F(GenericWindowTest, SaysWhatItsRecordSaysAndGivesTheAnswer) {
    GenericWindowTextElementRef plain;
    plain.text = "room";
    plain.textIsParam = true;
    GenericWindowWarningRef warning;
    warning.text = "loss";
    warning.textIsLid = true;
    warning.lidParams = {"coins", "unknown"};
    GenericWindowImageRef image;
    image.spritePath = "Sprites/Star";
    GenericWindowHorizontalGroupRef group;
    group.content = {&image, &warning};
    GenericWindowElementWithBackgroundRef framed;
    framed.content = &group;
    const GenericWindowResultRef stays, leaves;
    GenericWindowTextButtonRef stay;
    stay.caption = "Stay";
    stay.outcome = &stays;
    GenericWindowTextButtonRedRef leave;
    leave.caption = "yes";
    leave.captionIsLid = true;
    leave.outcome = &leaves;
    GenericWindowRef window;
    window.titleLid = "title";
    window.lidParams = {"room"};
    window.bodyElements = {&plain, &framed};
    window.dialogButtons = {&stay, &leave};

    const auto show = [&](const ShowGenericWindow& function) {
        return function(&window, Ibo::UI::DialogsStack::dialogs, {{"room", "the lobby"}, {"coins", "7"}}, {});
    };
    const auto answer = show(*scope->Resolve<ShowGenericWindow>());
    EXPECT_EQ(Shown(), "Leave the lobby?, the lobby, You lose 7 of MISSING, Stay, Leave");
    Press(2);
    EXPECT_EQ(answer.Result(), Ref<GenericWindowResultRef>(&leaves));
    EXPECT_EQ(Shown(), "");

    const std::function<void()> refusals[] = {
        [this] { Click({5, 5}); }, [this] { root->TryInvokeBackButtonHandler(); }}; // beside it, and the back key
    for (const auto& refuse : refusals) {
        const auto none = show(*scope->Resolve<ShowGenericWindow>());
        Settle();
        refuse();
        Settle();
        EXPECT_EQ(none.Result(), Ref<GenericWindowResultRef>());
    }
    const auto question = show(*scope->Resolve<AskInGenericWindow>());
    for (const auto& refuse : refusals) {
        Settle();
        refuse();
        Settle();
        EXPECT_FALSE(question.IsCompleted()) << "only a button answers it";
    }
}

TEST_F(GenericWindowTest, WhoeverAsksGoesOnWhenItCannotBeFilled) {
    const auto fail = [](GenericWindowViewModel&) { throw InvalidOperationException("There is no text."); };
    EXPECT_NO_THROW((*scope->Resolve<ShowGenericWindowViewModel>())(fail, {}).Result());
}

} // namespace
} // namespace Kvd::GenericWindow
