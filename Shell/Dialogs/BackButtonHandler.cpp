#include "Shell/Dialogs/BackButtonHandler.h"

#include "Input/Input.h"
#include "Scene/Application.h"
#include "Shell/Tooltips/TooltipBehaviours.h"
#include "Startup/RootScopeEntry.h"

namespace Kvd::Ibo::UI::Root {

static const RootScopeEntry backButtonHandlerRegistration(
    [](Jub::DI::IScopeConfiguration& scope) { scope.Bind<BackButtonHandler>(); });

BackButtonHandler::BackButtonHandler(std::shared_ptr<IRootViewModel> root)
    : _watching(Application::Get().Frames(Phase::Update).Subscribe([this, root] {
          if (enabled() && Input::Get().WentDown(Key::Escape) &&
              !Tooltips::TooltipHideOnHardwareBackButtonPressedView::TakesBackKey())
              root->TryInvokeBackButtonHandler();
      })) {}

} // namespace Kvd::Ibo::UI::Root
