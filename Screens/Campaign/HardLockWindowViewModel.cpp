#include "Screens/Campaign/HardLockWindowViewModel.h"

#include "AfkRewards/AfkRewardRules.h"
#include "Challenge/ChallengeRules.h"
#include "Heroes/HeroesRules.h"
#include "Rules/ClientGameAnalytics.h"
#include "Screens/Campaign/ShowCampaigns.h"
#include "Screens/Heroes/HeroItemViewModels.h"
#include "Screens/LiveEvents/ShowLiveEvents.h"
#include "Shell/Navigation/NavigationInteractor.h"
#include "Text/AnyText.h"
#include "Trials/TrialsRules.h"

namespace Kvd::Feature::Regions::Presentation {

DESCRIBE(HardLockWindowViewModel::CloseReason,
    VALUES(ButtonCLose, BackgroundClose, StoreButton, ShowCampaigns, ShowAfk, ShowTrials, ShowChallenges, PlayButton))
DESCRIBE(HardLockWindowViewModel,
    INTERFACES(Ibo::UI::IRootDialogNoRxViewModel, Mvvm::IVersioned) PROPERTIES(hero, region, closeReason, advice,
        hasAdvice, canShowAfk, canShowStore, canShowTrials, canShowChallenges) ACTIONS(FollowAdvice, ShowAfk, ShowStore,
        ShowTrials, ShowChallenges, ShowCampaigns, CloseByBackground, CloseByButton, ContinueGameplayBeginning))

HardLockWindowViewModel::HardLockWindowViewModel(
    Ref<RegionRef> regionRef, std::shared_ptr<MetaModel> meta, OwnScope scope)
    : hero((*scope->Resolve<HeroViewModelFactory>())(meta->rules.Get<HeroesRules>().GetEquippedHero())),
      region((*scope->Resolve<RegionViewModelFactory>())(regionRef)), _meta(std::move(meta)), _scope(scope) {}

void HardLockWindowViewModel::Close() {
    if (!closeRequested() && closeReason != CloseReason::StoreButton)
        _scope->Resolve<IClientGameAnalytics>()->LogHardLockClose(TextOf(closeReason), region->isBlocked() ? 3 : 2);
    RootDialog::Close();
}

Advice HardLockWindowViewModel::GetAdvice() const { return AdviseImprovement(_scope, false, "LID_EMPTY_STRING"); }

// The navigation closes the window.
void HardLockWindowViewModel::FollowAdvice() {
    if (const std::optional<MainPages> page = GetAdvice().page)
        _scope->Resolve<INavigationInteractor>()->NavigateTo(*page);
}

bool HardLockWindowViewModel::canShowAfk() const { return _meta->rules.Get<AfkRewardRules>().IsFeatureAvailable(); }
bool HardLockWindowViewModel::canShowTrials() const { return _meta->rules.Get<TrialsRules>().IsFeatureAvailable(); }

bool HardLockWindowViewModel::canShowChallenges() const {
    const auto& challenges = _meta->rules.Get<ChallengeRules>();
    return challenges.IsFeatureAvailable() && !challenges.GetActiveChallenges().IsEmpty();
}

void HardLockWindowViewModel::ShowAfk() {
    if (!canShowAfk()) return;
    CloseFor(CloseReason::ShowAfk);
    (*_scope->Resolve<ShowAfkRewards>())({}).Detach();
}

// The navigation closes the window.
void HardLockWindowViewModel::ShowStore() {
    closeReason = CloseReason::StoreButton;
    _scope->Resolve<INavigationInteractor>()->NavigateTo(MainPages::Store);
}

void HardLockWindowViewModel::ShowTrials() {
    if (!canShowTrials()) return;
    CloseFor(CloseReason::ShowTrials);
    (*_scope->Resolve<NavigateToTrialsWindow>())(std::nullopt, {}).Detach();
}

void HardLockWindowViewModel::ShowChallenges() {
    if (!canShowChallenges()) return;
    CloseFor(CloseReason::ShowChallenges);
    (*_scope->Resolve<ShowChallengeWindow>())({}).Detach();
}

void HardLockWindowViewModel::ShowCampaigns() {
    const auto& rules = _meta->rules.Get<RegionsRules>();
    const Ref<CampaignActRef> act = region->regionRef->actRef;
    Ref<RegionRef> previous;
    if (act && region->regionRef->indexInAct >= 1)
        previous = RegionsRules::GetCampaignRegionByIndexInAct(act, region->regionRef->indexInAct - 1);
    else if (act && rules.IndexOfCampaignAct(act) >= 1)
        previous = rules.GetCampaignActByIndex(rules.IndexOfCampaignAct(act) - 1)->regions.Last();
    if (previous) (*_scope->Resolve<Presentation::ShowCampaigns>())(previous);
    CloseFor(CloseReason::ShowCampaigns);
}

} // namespace Kvd::Feature::Regions::Presentation
