#include "DI/BindDelegate.h"
#include "Rules/MetaScopeEntry.h"
#include "Screens/LiveEvents/ShowLiveEvents.h"
#include "Screens/Runs/GameplayStarters.h"

namespace Kvd::UI::Meta {

static void ShowEventWindowOf(OwnScope scope, const GameResultForPlayerPayload& result) {
    if (result.challengeId) (*scope->Resolve<ShowChallengeWindow>())({}).Detach();
    if (result.trialsSectorId) (*scope->Resolve<NavigateToTrialsWindow>())(result.trialsSectorId, {}).Detach();
    if (result.hordeEventDifficultyId) (*scope->Resolve<ShowHordeEventWindow>())(HordeEventWindowTab::Main).Detach();
}

static const MetaScopeEntry eventWindowAfterRunRegistration(
    [](Jub::DI::IScopeConfiguration& scope) { BindFunction<ShowEventWindowAfterRun>(scope, ShowEventWindowOf); });

} // namespace Kvd::UI::Meta
