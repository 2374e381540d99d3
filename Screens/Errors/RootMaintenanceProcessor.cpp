/*
 * Builds the window for a backend that refuses play and puts it into the root's error slot. One
 * flag of the exception, forcedUpdate, decides header, picture, fallback text and button. The
 * registration at the end binds this processor and its companions into the root scope.
 */
#include "Screens/Errors/RootMaintenanceProcessor.h"

#include "Screens/Errors/RootExceptionProcessor.h"
#include "Startup/RootScopeEntry.h"
#include "Types/Describe.h"

namespace Kvd::Ibo {

DESCRIBE(MaintenanceContentViewModel, BASE(GenericWindow::Presentation::IGenericWindowElementViewModel) ACTIONS(Tap))

void RootMaintenanceProcessor::ProcessMaintenanceException(const MaintenanceException& error) const {
    const auto window = std::make_shared<GenericWindowViewModel>(_localization);
    window->logName = error.forcedUpdate ? "LID_FORCED_UPDATE_HEADER" : "LID_MAINTENANCE_HEADER";
    window->SetHeader(window->logName);
    if (!error.forcedUpdate) window->bodyPrototype.Add(std::make_shared<MaintenanceContentViewModel>(_skip));
    // The exception's own message wins, then the published announcement. Only when both are empty
    // does the localized default below appear.
    const String& message = error.Message().IsNullOrEmpty() ? announcement : error.Message();
    if (message.IsNullOrEmpty())
        window->AddText(error.forcedUpdate ? "LID_FORCED_UPDATE_BODY" : "LID_MAINTENANCE_BODY");
    else
        window->bodyPrototype.Add(
            std::make_shared<GenericWindow::Presentation::GenericWindowTextElementViewModel>(message));
    // A retry cannot help an outdated game, so a forced update offers only the link, and no button
    // if the address cannot be opened.
    if (!error.forcedUpdate)
        window->AddButton("LID_MAINTENANCE_BUTTON_RETRY", _restart);
    else if (IsOpenableUrl(error.forcedUpdateUrl))
        window->AddButton("LID_FORCED_UPDATE_BUTTON_UPDATE", std::bind_front(_openUrl, error.forcedUpdateUrl));
    _root->SetExceptions(std::make_shared<UI::Root::FatalErrorViewModel>(window));
}

// The constructor of this static object hands over the bindings during static initialization, so
// no other code has to call it.
static const RootScopeEntry errorsRegistration([](Jub::DI::IScopeConfiguration& scope) {
    scope.Bind<SkipConstants>();
    scope.Bind<UI::Root::FatalErrorViewModelEnvironmentSettings>();
    scope.Bind<UI::Root::FatalErrorViewModelFactory>();
    scope.Bind<IRootExceptionProcessor, RootExceptionProcessor>();
    scope.Bind<IRootMaintenanceProcessor>();
});

} // namespace Kvd::Ibo
