#include "Hud/Dialogs/Revive/ReviveScreenViewModel.h"

#include "Core/IGameplayWindowProvider.h"
#include "Core/RunData/GameplayOptions.h"
#include "Core/ServiceLocator.h"

namespace Gameplay {

DESCRIBE(
    ReviveScreenViewModel, INTERFACES(Kvd::Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(reviveCommon) ACTIONS(Close))

static std::shared_ptr<ReviveCommonViewModel::BarItems> MakeBarItems(Contexts& contexts) {
    using Kvd::Ibo::UI::Root::AdditionalInventoryBarItemsViewModelProvider;
    const auto make = contexts.singleton.services().TryResolve<AdditionalInventoryBarItemsViewModelProvider>();
    return make ? (*make)() : nullptr;
}

ReviveScreenViewModel::ReviveScreenViewModel(Contexts& contexts)
    : _barItems(MakeBarItems(contexts)), reviveCommon(std::make_shared<ReviveCommonViewModel>(contexts, _barItems)),
      _contexts(contexts) {}

// The HUD, which takes the key in a fight, is hidden while the hero is down.
bool ReviveScreenViewModel::OnBackButtonPressed() {
    _contexts.singleton.services().windowProvider->ShowPauseWindow(_contexts.singleton.options().gameplayType);
    return true;
}

void ReviveScreenViewModel::Close() {
    reviveCommon->Finish();
    RootDialog::Close();
}

} // namespace Gameplay
