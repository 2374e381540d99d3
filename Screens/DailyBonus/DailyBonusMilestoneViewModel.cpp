#include "Screens/DailyBonus/DailyBonusMilestoneViewModel.h"

namespace Kvd::Features::DailyBonus::Presentation {

DESCRIBE(DailyBonusMilestoneViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(canClaim, isClaimed, isLocked, milestoneProgress, milestoneRef, day,
        milestoneRewards) ACTIONS(ClaimMilestoneAndShowRewards) IMMUTABLE(milestoneRef, day, milestoneRewards))

DailyBonusMilestoneViewModel::DailyBonusMilestoneViewModel(DailyBonusMilestoneId milestoneId,
    std::shared_ptr<DailyBonusModel> dailyBonus, std::shared_ptr<InventoryRewardsViewModelFactory> makeRewards,
    std::shared_ptr<ShowGenericReward> showReward)
    : dailyBonusMilestoneId(milestoneId), milestoneRef(&dailyBonus->rules.GetMilestoneRef(milestoneId)),
      day(dailyBonus->rules.GetMilestoneClaimDay(milestoneId) + 1),
      milestoneRewards((*makeRewards)(milestoneRef->rewards)), _dailyBonus(std::move(dailyBonus)),
      _showReward(std::move(showReward)) {}

float DailyBonusMilestoneViewModel::milestoneProgress() const {
    const int32_t end = day - 1;
    const int32_t start = std::max(end - _dailyBonus->rules.GetDailyBonusRef().milestoneDaysGap, -1);
    return Clamp01(float(_dailyBonus->rules.GetTotalClaimedDaysCount() - start) / (end - start));
}

void DailyBonusMilestoneViewModel::ClaimMilestoneAndShowRewards() const {
    if (!canClaim()) return;
    const InventoryGiveReport report = _dailyBonus->ClaimMilestone(dailyBonusMilestoneId);
    (*_showReward)(_dailyBonus->rules.GetDailyBonusRef().lidMilestoneRewardsTitle, report).Detach();
}

} // namespace Kvd::Features::DailyBonus::Presentation
