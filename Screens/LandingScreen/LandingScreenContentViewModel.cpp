#include "Screens/LandingScreen/LandingScreenContentViewModel.h"

#include "Rules/MetaRegistration.h"
#include "Scene/Application.h"
#include "Screens/TopBar/TopBarViewModel.h"
#include "Shell/Dialogs/BindWindow.h"

namespace Kvd::UI::Meta {

DESCRIBE(LandingScreenContentViewModel,
    BASE(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(dailyBonusButton) IMMUTABLE(dailyBonusButton))

// The game between matches begins here.
static Kvd::Meta::StartMeta MakeStart(Jub::DI::IScope& scope) {
    return Kvd::Meta::StartMeta(
        [topBar = scope.Resolve<TopBar::View::ShowTopBarWindow>(), content = scope.Resolve<ShowLandingScreenContent>()](
            const CancellationToken& token) {
        (*content)(token).Detach();
        (*topBar)(token).Detach();
        return Application::Get().NextFrame(token); // then both can be seen
    });
}

static const MetaRegistration landingScreenContentRegistration([](Jub::DI::IScopeConfiguration& scope) {
    BindWindow<ShowLandingScreenContent, LandingScreenContentViewModel>(scope);
    scope.Register<Kvd::Meta::StartMeta>(MakeStart);
});

} // namespace Kvd::UI::Meta
