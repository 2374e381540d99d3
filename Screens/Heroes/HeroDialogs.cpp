#include "Screens/Heroes/HeroDialogs.h"

#include "Challenge/ChallengeRules.h"
#include "Screens/Campaign/ShowCampaigns.h"
#include "Screens/LiveEvents/ShowLiveEvents.h"
#include "Shell/Navigation/ShowScreens.h"
#include "Trials/TrialsRules.h"

namespace Kvd::Heroes::Presentation {

DESCRIBE(HeroDialog, BASE(Ibo::UI::IRootDialogNoRxViewModel) PROPERTIES(hero) ACTIONS(Close))
DESCRIBE(NewHeroFanfareViewModel, BASE(HeroDialog) PROPERTIES(isHighlightedCloseButton))
DESCRIBE(HeroRankUpFanfareViewModel, BASE(HeroDialog))
DESCRIBE(BattlePassHeroInfoWindowViewModel, BASE(HeroDialog) PROPERTIES(selectedHero))
DESCRIBE(HeroEvolutionScreenViewModel, INTERFACES(HeroDialog, Mvvm::IVersioned) PROPERTIES(scrollIndex))
DESCRIBE(HeroLevelUpLowPlayerLevelScreenViewModel,
    INTERFACES(HeroDialog, Mvvm::IVersioned) PROPERTIES(player, canShowTrials, canShowChallenges, canShowCampaigns)
        ACTIONS(ShowTrials, ShowChallenges, ShowCampaigns, CloseByBackground, CloseByButton))

bool HeroLevelUpLowPlayerLevelScreenViewModel::canShowTrials() const {
    return _meta->rules.Get<TrialsRules>().IsFeatureAvailable();
}

bool HeroLevelUpLowPlayerLevelScreenViewModel::canShowChallenges() const {
    const ChallengeRules& challenges = _meta->rules.Get<ChallengeRules>();
    return challenges.IsFeatureAvailable() && !challenges.GetActiveChallenges().IsEmpty();
}

void HeroLevelUpLowPlayerLevelScreenViewModel::ShowTrials() {
    if (!canShowTrials()) return;
    (*_scope->Resolve<NavigateToTrialsWindow>())(std::nullopt, {}).Detach();
    Close();
}

void HeroLevelUpLowPlayerLevelScreenViewModel::ShowChallenges() {
    if (!canShowChallenges()) return;
    (*_scope->Resolve<ShowChallengeWindow>())({}).Detach();
    Close();
}

void HeroLevelUpLowPlayerLevelScreenViewModel::ShowCampaigns() {
    (*_scope->Resolve<::ShowCampaigns>())(nullptr);
    Close();
}

} // namespace Kvd::Heroes::Presentation
