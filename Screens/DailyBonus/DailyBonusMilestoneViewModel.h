#pragma once
#include "DailyBonus/DailyBonusModel.h"
#include "Screens/GenericReward/GenericRewardViewModel.h"

namespace Kvd::Features::DailyBonus::Presentation {

class DailyBonusMilestoneViewModel final : public Mvvm::IVersioned {
public:
    DailyBonusMilestoneViewModel(DailyBonusMilestoneId milestoneId, std::shared_ptr<DailyBonusModel> dailyBonus,
        std::shared_ptr<InventoryRewardsViewModelFactory> makeRewards, std::shared_ptr<ShowGenericReward> showReward);

    int32_t version() const override { return _dailyBonus->version(); }

    bool canClaim() const { return canClaimMilestone() == DailyBonusMilestoneClaimError::None; }
    bool isClaimed() const { return canClaimMilestone() == DailyBonusMilestoneClaimError::Claimed; }
    bool isLocked() const { return canClaimMilestone() == DailyBonusMilestoneClaimError::Locked; }
    // Returns the progress from the previous milestone to this one, from 0 to 1.
    float milestoneProgress() const;

    // Claims this milestone and all earlier ones, and shows the rewards.
    void ClaimMilestoneAndShowRewards() const;

    const DailyBonusMilestoneId dailyBonusMilestoneId;
    const Ref<DailyBonusMilestoneRef> milestoneRef;
    // The day on which the milestone can be claimed, counted from 1.
    const int32_t day;
    const std::shared_ptr<InventoryRewardsViewModel> milestoneRewards;

private:
    DailyBonusMilestoneClaimError canClaimMilestone() const {
        return _dailyBonus->rules.CanClaimMilestone(dailyBonusMilestoneId);
    }

    std::shared_ptr<DailyBonusModel> _dailyBonus;
    std::shared_ptr<ShowGenericReward> _showReward;
};
DESCRIBED(DailyBonusMilestoneViewModel)

struct DailyBonusMilestoneViewModelFactory
    : std::function<std::shared_ptr<DailyBonusMilestoneViewModel>(DailyBonusMilestoneId)> {
    using function::function;
};

} // namespace Kvd::Features::DailyBonus::Presentation
