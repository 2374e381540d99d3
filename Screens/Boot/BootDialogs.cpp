#include "Downloads/FreeSpaceChecker.h"
#include "Environment/SystemCalls.h"
#include "Files/Folders.h"
#include "Partners/GdprWrapper.h"
#include "Scene/AssetReader.h"
#include "Scene/Assets.h"
#include "Shell/Dialogs/IRootViewModel.h"
#include "Shell/GenericWindow/ShowGenericWindow.h"
#include "Startup/RootScopeEntry.h"
#include "Types/Describe.h"

namespace Kvd::Ibo::UI::Root {

// The addresses of the legal texts.
struct GDPRSettings {
    String urlTermOfUse, urlPrivacyPolicy;
};
DESCRIBED(GDPRSettings)
DESCRIBE(GDPRSettings, FIELDS(urlTermOfUse, urlPrivacyPolicy))

// Asks the player to accept the publisher's agreement. He refuses it by leaving the game.
class GDPRViewModel final : public RootDialog<>, public ICustomBackButtonHandler {
public:
    explicit GDPRViewModel(OpenUrl openUrl) : _openUrl(std::move(openUrl)) {
        const AuthoredFile file = ReadContent("Startup/GDPRSettings");
        _settings = AuthoredReader(file).Read<GDPRSettings>(file.Root());
    }

    DialogsStack dialogsStack() const override { return DialogsStack::dialogs; }
    bool OnBackButtonPressed() override { return true; }
    void ok() {
        isAccepted = true;
        Close();
    }
    void buttonPrivacyPolicy() { _openUrl(_settings.urlPrivacyPolicy); }
    void buttonTermOfUse() { _openUrl(_settings.urlTermOfUse); }

    bool isAccepted = false;

private:
    OpenUrl _openUrl;
    GDPRSettings _settings;
};
DESCRIBED(GDPRViewModel)
DESCRIBE(GDPRViewModel,
    BASE(IRootDialogNoRxViewModel) BASE(ICustomBackButtonHandler) ACTIONS(ok, buttonPrivacyPolicy, buttonTermOfUse))

static Async<bool> AskForConsent(std::shared_ptr<IRootViewModel> root, OpenUrl openUrl) {
    const auto dialog = std::make_shared<GDPRViewModel>(openUrl);
    co_await root->ShowDialog(dialog);
    co_return dialog->isAccepted;
}

static void FillOutOfSpaceWindow(GenericWindowViewModel& window) {
    window.stack = DialogsStack::loadingScreen;
    window.SetHeader("LID_OUT_OF_MEMORY_ERROR_TITLE");
    window.AddText("LID_OUT_OF_MEMORY_ERROR_DESCRIPTION");
    window.bodyPrototype.Add(
        std::make_shared<GenericWindow::Presentation::GenericWindowTextElementViewModel>(Folders::Current().data));
    window.AddButton("LID_CONTINUE", [&window] { window.Close(); });
}

static const RootScopeEntry bootDialogsRegistration([](Jub::DI::IScopeConfiguration& scope) {
    using Features::FreeSpaceChecker::ShowOutOfMemoryDialog;
    scope.Register<ShowGDPRConfirmDialog>([](Jub::DI::IScope& services) {
        return ShowGDPRConfirmDialog(
            std::bind_front(AskForConsent, services.Resolve<IRootViewModel>(), *services.Resolve<OpenUrl>()));
    });
    scope.Register<ShowOutOfMemoryDialog>([](Jub::DI::IScope& services) {
        return ShowOutOfMemoryDialog(
            std::bind_front(*services.Resolve<ShowGenericWindowViewModel>(), FillOutOfSpaceWindow));
    });
});

} // namespace Kvd::Ibo::UI::Root
