#include "Screens/Campaign/CampaignActViewModel.h"

#include "Records/GameConfig.h"
#include "Screens/GenericReward/GenericRewardViewModel.h"

namespace Kvd::Feature::Regions::Presentation {

DESCRIBE(CampaignActRewardBoxViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(campaignActRewardBoxRef, canClaim, isClaimed, isLocked, progressFraction, rewards,
        isTooltipVisible) ACTIONS(ClaimMilestoneAndShowRewards, ShowTooltip, HideTooltip))
DESCRIBE(CampaignActViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(campaignActRef, gate, orderedCampaignRegionsInAct, indexOfCampaignAct, isUnlocked,
        isComplete, isActInProgress, isFanfareShown, isCurrentActHighlighted)
        PROPERTIES(isConditionsEnabled, conditionsCount, finishedConditionsCount, isAllConditionsFinished,
            isAllRegionsAndConditionsFinished, campaignActBoxes, campaignActBoxesScrollIndex, canClaimAnyRewardBox))

int32_t CampaignActRewardBoxViewModel::GetConditionProgressStartsFrom() const {
    const int32_t index = campaignActRewardBoxRef->index;
    return index < 1 ? 0 : campaignActRewardBoxRef->actRef->rewardBoxes[index - 1]->conditionsCount;
}

float CampaignActRewardBoxViewModel::progressFraction() const {
    const int32_t start = GetConditionProgressStartsFrom(), target = campaignActRewardBoxRef->conditionsCount;
    const int32_t count = _regions->rules.finished.GetFinishedConditionsCount(campaignActRewardBoxRef->actRef);
    return count >= target ? 1 : count <= start ? 0 : float(count - start) / float(target - start);
}

std::shared_ptr<InventoryRewardsViewModel> CampaignActRewardBoxViewModel::rewards() const {
    const InventoryRewards now = _regions->rules.GetRewards(campaignActRewardBoxRef);
    if (!_rewards || !std::ranges::equal(_rewards->inventoryRewards.GetItems(), now.GetItems()))
        _rewards = (*_scope->Resolve<InventoryRewardsViewModelFactory>())(now);
    return _rewards;
}

void CampaignActRewardBoxViewModel::ClaimMilestoneAndShowRewards() const {
    if (!canClaim()) return;
    const LocalizedStringId& title =
        _scope->Resolve<MetaModel>()->rules.configRef.campaignFeatureConfigRef->boxRewardsTitle;
    (*_scope->Resolve<ShowGenericReward>())(title, _regions->Claim(campaignActRewardBoxRef)).Detach();
}

CampaignActViewModel::CampaignActViewModel(
    Ref<CampaignActRef> act, std::shared_ptr<RegionsModel> regions, OwnScope scope)
    : campaignActRef(act), gate((*scope->Resolve<DlcGateViewModelFactory>())(act->dlcGate)),
      _regions(std::move(regions)), _scope(scope) {
    for (const Ref<RegionRef> region : RegionsRules::GetOrderedCampaignRegionsInAct(act))
        orderedCampaignRegionsInAct.Add((*scope->Resolve<RegionViewModelFactory>())(region));
    for (const Ref<CampaignActRewardBoxRef> box : RegionsRules::GetCampaignActBoxes(act))
        campaignActBoxes.Add(std::make_shared<CampaignActRewardBoxViewModel>(box, _regions, scope));
    campaignActBoxesScrollIndex = GetDefaultCampaignActBoxesScrollIndex();
}

bool CampaignActViewModel::isCurrentActHighlighted() const {
    return _scope->Resolve<MetaNavigator>()->IsElementHighlighted(UIElementIdFactory::CurrentActOnCampaignsScreen());
}

int32_t CampaignActViewModel::GetDefaultCampaignActBoxesScrollIndex() const {
    for (int32_t i = 0; i < campaignActBoxes.Count(); i++)
        if (!campaignActBoxes[i]->isClaimed()) return campaignActBoxes[i]->canClaim() ? i : std::max(i - 1, 0);
    return -1;
}

void CampaignActViewModel::SelectBox(Ref<CampaignActRewardBoxRef> box) {
    const int32_t index = campaignActRef->rewardBoxes.IndexOf(box);
    if (index < 0) return;
    campaignActBoxesScrollIndex = index;
    campaignActBoxes[index]->ShowTooltip();
}

} // namespace Kvd::Feature::Regions::Presentation
