#include "Hud/GameplayWindowProvider.h"

#include "Core/MatchState.h"
#include "Core/ServiceLocator.h"
#include "Hero/Controls/Controls.h"
#include "Shell/GenericWindow/GenericWindowViewModel.h"

namespace Gameplay {

using Kvd::Ibo::UI::DialogsStack;
using Kvd::Ibo::UI::Root::IRootViewModel;

GameplayWindowProvider::GameplayWindowProvider(Contexts& contexts, Jub::DI::IScope& scope)
    : _contexts(contexts), _root(scope.Resolve<IRootViewModel>()),
      _backButtonOverride(_root->SetHandlerOnEmptyBackButtonStack([] { Controls::Press(Controls::Pause); })) {}

GameplayWindowProvider::~GameplayWindowProvider() {
    Guard([this] { _disposal.Cancel(); });
}

Async<> GameplayWindowProvider::ShowWindow(IRootViewModel::Dialog dialog, bool isBackgroundBlurred) {
    return _root->ShowDialog(std::move(dialog), isBackgroundBlurred, _disposal.Token());
}

Async<> GameplayWindowProvider::ShowPaused(IRootViewModel::Dialog dialog) {
    HoldPause(_contexts.singleton, dialog.get());
    const Disposable pause([this, key = dialog.get()] { ReleasePause(_contexts.singleton, key); });
    co_await ShowWindow(dialog, true);
}

void GameplayWindowProvider::ShowPauseWindow(GameplayType) {
    using namespace Kvd::GenericWindow::Presentation;
    const auto& services = _contexts.singleton.services();
    const auto window = std::make_shared<GenericWindowViewModel>(services.Resolve<ILocalization>());
    const auto close = [window = window.get()] { window->Close(); };
    window->SetHeader(LocalizedStringId("LID_PAUSE_TITLE"));
    window->AddText(LocalizedStringId("LID_PAUSE_KEYS"));
    window->AddButton<GenericWindowTextButtonRedViewModel>(LocalizedStringId("LID_PAUSE_LEAVE"),
        [this] { RequestMatchEnd(_contexts.singleton, RoomEndReasonTypes::UserExit); });
    window->AddButton<GenericWindowTextButtonGreenViewModel>(LocalizedStringId("LID_PAUSE_RESUME"), close);
    window->backButtonAction = close;
    ShowPaused(window).Detach();
}

void GameplayWindowProvider::ShowReviveWindow(GameplayType) {
    const auto factory = _contexts.singleton.services().Resolve<ReviveScreenViewModelFactoryDelegate>();
    ShowWindow((*factory)(_contexts), true).Detach();
}

int32_t GameplayWindowProvider::GetDialogsCount() const {
    return _root->GetDialogsCount() - _root->GetDialogsCount(DialogsStack::common);
}

} // namespace Gameplay
