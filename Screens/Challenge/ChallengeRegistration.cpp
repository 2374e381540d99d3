/*
 * Hooks the challenge feature into the meta scope and the landing screen. The scope entry binds
 * the models, the two functions that open windows, and the rewards service; the button and the
 * badge are separate entries that get their data through that scope.
 */
#include "DI/BindDelegate.h"
#include "Rules/MetaScopeEntry.h"
#include "Screens/Challenge/ChallengeRewardsService.h"
#include "Screens/Challenge/ChallengeSingleButtonViewModel.h"
#include "Screens/Challenge/ChallengeWindowProvider.h"
#include "Shell/Dialogs/BindWindow.h"
#include "Shell/Navigation/PageEntries.h"

namespace Kvd::Challenge::Presentation {

static const MetaScopeEntry challengeRegistration([](Jub::DI::IScopeConfiguration& scope) {
    BindFactories<ChallengeViewModelFactory, ChallengeDifficultyViewModelFactory, ChallengeWindowViewModelFactory>(
        scope);
    scope.Bind<ChallengeUIModel>();
    scope.Bind<ChallengeWindowProvider>();
    BindMethod<ShowChallengeWindow>(scope, &ChallengeWindowProvider::ShowChallengeWindow);
    BindWindow<ShowChallengeInfoWindow, ChallengeInfoWindowViewModel>(scope, Ibo::UI::Root::Background::Blurred);
    BindMetaService<ChallengeRewardsService>(scope);
});

static const ShowsOnLanding<ChallengeSingleButtonViewModel> challengeButton(LandingPlace::Modes, 10);
// Asks the same isBadgeVisible as the button's own badge, so the page and the button agree.
static const PageBadge challengeBadge(
    MainPages::Home, [](Jub::DI::IScope& scope) { return scope.Resolve<ChallengeUIModel>()->isBadgeVisible(); });

} // namespace Kvd::Challenge::Presentation
