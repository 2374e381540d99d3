#include "Shell/Common/SecretPageLauncherViewModel.h"

#include "Rules/MetaScopeEntry.h"
#include "Types/Describe.h"

namespace Kvd::Ibo::UI::Meta {

DESCRIBE(SecretPageLauncherViewModel, ACTIONS(LeftUp, LeftDown, RightUp, RightDown))

static const MetaScopeEntry secretPageLauncherRegistration(
    [](Jub::DI::IScopeConfiguration& scope) { scope.Bind<SecretPageLauncherViewModel>().ReuseNone(); });

void SecretPageLauncherViewModel::Tap(Side side) {
    constexpr std::array combination{
        Side::RightDown, Side::RightDown, Side::LeftDown, Side::LeftUp, Side::RightUp, Side::LeftUp, Side::LeftDown};
    if (side != combination[_sideIndex]) _sideIndex = 0;
    if (side != combination[_sideIndex] || ++_sideIndex < combination.size()) return;
    _sideIndex = 0;
    if (_showSecretDialog) (*_showSecretDialog)({}).Detach();
}

} // namespace Kvd::Ibo::UI::Meta
