#pragma once
#include "Screens/Campaign/RegionViewModel.h"

namespace Kvd::Feature::Regions::Presentation {

// A box that is earned by reaching goals anywhere in its act.
class CampaignActRewardBoxViewModel final : public Mvvm::IVersioned {
public:
    CampaignActRewardBoxViewModel(
        Ref<CampaignActRewardBoxRef> box, std::shared_ptr<RegionsModel> regions, OwnScope scope)
        : campaignActRewardBoxRef(box), _regions(std::move(regions)), _scope(scope) {}

    int32_t version() const override { return _regions->version() + _tooltipVersion; }

    const Ref<CampaignActRewardBoxRef> campaignActRewardBoxRef;
    bool canClaim() const { return _regions->rules.CanClaim(campaignActRewardBoxRef); }
    bool isClaimed() const { return _regions->rules.IsClaimed(campaignActRewardBoxRef); }
    bool isLocked() const { return !canClaim() && !isClaimed(); }
    // Returns the way from the previous box to this one, from 0 to 1.
    float progressFraction() const;
    std::shared_ptr<InventoryRewardsViewModel> rewards() const;
    // Does nothing unless the box can be claimed.
    void ClaimMilestoneAndShowRewards() const;

    bool isTooltipVisible() const { return _isTooltipVisible; }
    void ShowTooltip() { SetTooltipVisible(true); }
    void HideTooltip() { SetTooltipVisible(false); }

private:
    void SetTooltipVisible(bool isVisible) {
        _tooltipVersion += std::exchange(_isTooltipVisible, isVisible) != isVisible;
    }
    int32_t GetConditionProgressStartsFrom() const;

    const std::shared_ptr<RegionsModel> _regions;
    const OwnScope _scope;
    mutable std::shared_ptr<InventoryRewardsViewModel> _rewards;
    bool _isTooltipVisible = false;
    int32_t _tooltipVersion = 0;
};
DESCRIBED(CampaignActRewardBoxViewModel)

// An act with its regions and its reward boxes.
class CampaignActViewModel final : public Mvvm::IVersioned {
public:
    CampaignActViewModel(Ref<CampaignActRef> act, std::shared_ptr<RegionsModel> regions, OwnScope scope);

    int32_t version() const override { return _regions->version(); }

    const Ref<CampaignActRef> campaignActRef;
    const std::shared_ptr<IDlcGateViewModel> gate;
    List<std::shared_ptr<RegionViewModel>> orderedCampaignRegionsInAct;
    int32_t indexOfCampaignAct() const { return Rules().IndexOfCampaignAct(campaignActRef); }
    bool isUnlocked() const { return Rules().IsUnlocked(campaignActRef); }
    bool isComplete() const { return Rules().IsComplete(campaignActRef); }
    bool isActInProgress() const { return isUnlocked() && !isComplete(); }
    bool isFanfareShown() const { return Rules().GetIsFanfareShown(campaignActRef); }
    bool isCurrentActHighlighted() const;

    // Goals.
    bool isConditionsEnabled() const { return Rules().IsConditionsEnabled(campaignActRef); }
    int32_t conditionsCount() const { return RegionsRules::GetConditionsCount(campaignActRef); }
    int32_t finishedConditionsCount() const { return Rules().finished.GetFinishedConditionsCount(campaignActRef); }
    bool isAllConditionsFinished() const { return Rules().IsAllConditionsFinished(campaignActRef); }
    bool isAllRegionsAndConditionsFinished() const { return isComplete() && isAllConditionsFinished(); }

    // Boxes. The strip opens at the first that can be claimed, else before the first that is still to be earned.
    List<std::shared_ptr<CampaignActRewardBoxViewModel>> campaignActBoxes;
    int32_t campaignActBoxesScrollIndex = -1;
    bool canClaimAnyRewardBox() const {
        return std::ranges::any_of(campaignActBoxes, &CampaignActRewardBoxViewModel::canClaim);
    }
    // Scrolls to the box and opens its tooltip. A box of another act changes nothing.
    void SelectBox(Ref<CampaignActRewardBoxRef> box);

private:
    const RegionsRules& Rules() const { return _regions->rules; }
    int32_t GetDefaultCampaignActBoxesScrollIndex() const;

    const std::shared_ptr<RegionsModel> _regions;
    const OwnScope _scope;
};
DESCRIBED(CampaignActViewModel)

} // namespace Kvd::Feature::Regions::Presentation
