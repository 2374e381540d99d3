#include "Shell/Common/PlayerIdViewModel.h"

#include "Input/Input.h"
#include "Rules/MetaRegistration.h"

namespace Kvd::Ibo::UI::Meta {

DESCRIBE(CopyToClipboardButtonViewModel, ACTIONS(OnButtonPressed))
DESCRIBE(PlayerIdViewModel, PROPERTIES(playerId, copyToClipboard) IMMUTABLE(playerId, copyToClipboard))

static const MetaRegistration playerIdRegistration(
    [](Jub::DI::IScopeConfiguration& scope) { scope.BindFactory<PlayerIdViewModelFactory, PlayerIdViewModel>(); });

void CopyToClipboardButtonViewModel::OnButtonPressed() const {
    (*_showHint)("LID_PLAYER_ID_COPIED");
    Input::Get().clipboard(_valueToCopy);
}

} // namespace Kvd::Ibo::UI::Meta
