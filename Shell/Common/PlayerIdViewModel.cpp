#include "Shell/Common/PlayerIdViewModel.h"

#include "DI/BindDelegate.h"
#include "Input/Input.h"
#include "Rules/MetaScopeEntry.h"

namespace Kvd::Ibo::UI::Meta {

DESCRIBE(CopyToClipboardButtonViewModel, ACTIONS(OnButtonPressed))
DESCRIBE(PlayerIdViewModel, PROPERTIES(playerId, copyToClipboard) IMMUTABLE(playerId, copyToClipboard))

static const MetaScopeEntry playerIdRegistration([](Jub::DI::IScopeConfiguration& scope) {
    BindFunction<PlayerIdViewModelFactory>(scope, [](const OwnScope& own) {
        return std::make_shared<PlayerIdViewModel>(
            own->Resolve<IPlayerInfoHolder>()->playerId(), own->Resolve<ShowLocalizedTextHint>());
    });
});

void CopyToClipboardButtonViewModel::OnButtonPressed() const {
    (*_showHint)("LID_PLAYER_ID_COPIED");
    Input::Get().clipboard(_valueToCopy);
}

} // namespace Kvd::Ibo::UI::Meta
