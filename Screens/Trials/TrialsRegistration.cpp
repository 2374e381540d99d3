#include "DI/BindDelegate.h"
#include "Screens/Trials/TrialsButtonViewModel.h"
#include "Screens/Trials/TrialsStatusTrackingService.h"
#include "Screens/Trials/TrialsWindowViewModel.h"
#include "Shell/Dialogs/BindWindow.h"
#include "Shell/Navigation/PageEntries.h"
#include "Shell/Navigation/ShowScreens.h"

namespace Kvd::Features::Trials::Presentation {

static Async<> NavigateToTrials(OwnScope scope, std::optional<TrialsSectorId> sectorId, CancellationToken token) {
    const Ref<GameConfigRef> config = *scope->Resolve<Ref<GameConfigRef>>();
    const auto gate = (*scope->Resolve<DlcGateViewModelFactory>())(config->trialsFeatureConfig->dlcGate);
    if (co_await gate->PrepareGateAsync() != DLC::DclGateStatus::Ready) co_return;
    token.ThrowIfCancellationRequested();
    scope->Resolve<INavigationInteractor>()->NavigateTo({.page = MainPages::Trials, .sectorId = sectorId});
}

static const MetaScopeEntry trialsRegistration([](Jub::DI::IScopeConfiguration& scope) {
    using Ibo::UI::Root::Background;
    BindFactories<TrialsChapterViewModelFactory, TrialsSectorViewModelFactory>(scope);
    scope.Bind<TrialsUIModel>();
    BindFunction<NavigateToTrialsWindow>(scope, NavigateToTrials);
    BindWindow<Ibo::UI::Meta::ShowTrialsWindow, TrialsWindowViewModel>(scope, Background::Blurred);
    BindWindow<ShowTrialsInfoWindow, TrialsInfoWindowViewModel>(scope, Background::Blurred);
    BindMetaService<TrialsStatusTrackingService>(scope);
});

static const ShowsOnLanding<TrialsButtonViewModel> trialsButton(LandingPlace::Modes, 20);
static const PageBadge trialsBadge(
    MainPages::Home, [](Jub::DI::IScope& scope) { return scope.Resolve<TrialsUIModel>()->isBadgeVisible(); });

} // namespace Kvd::Features::Trials::Presentation
