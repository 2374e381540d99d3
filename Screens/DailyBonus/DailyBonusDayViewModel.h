#pragma once
#include "DailyBonus/DailyBonusModel.h"
#include "Mvvm/Command.h"
#include "Screens/GenericReward/GenericRewardViewModel.h"
#include "Screens/Subscriptions/SubscriptionViewModel.h"

namespace Kvd::Features::DailyBonus::Presentation {

// A day of the calendar, with the reward that it gives and the second one for those who have the bonus.
class DailyBonusDayViewModel final : public Mvvm::IVersioned {
public:
    DailyBonusDayViewModel(DailyBonusDayId dayId, std::shared_ptr<DailyBonusModel> dailyBonus,
        std::shared_ptr<InventoryRewardsViewModelFactory> makeRewards, std::shared_ptr<ShowGenericReward> showReward,
        std::shared_ptr<LandingSubscriptionViewModelFactory> makeSubscription);

    int32_t version() const override { return _dailyBonus->version(); }

    bool canClaim() const { return canClaimRegularRewards() == DailyRegularRewardsClaimError::None; }
    bool isClaimed() const { return canClaimRegularRewards() == DailyRegularRewardsClaimError::Claimed; }
    bool isLocked() const { return canClaimRegularRewards() == DailyRegularRewardsClaimError::Locked; }

    // Together with the day's first reward or, once that is claimed, alone.
    bool canClaimBonus() const { return (canClaim() && !isLockedBonus()) || canClaimBonusRewardOnly(); }
    bool canClaimBonusRewardOnly() const { return _dailyBonus->rules.CanClaimBonusRewardOnly(dailyBonusDayId); }
    // Today.
    bool isClaimedBonus() const { return _dailyBonus->rules.IsClaimedBonus(); }
    bool isLockedBonus() const { return !_dailyBonus->rules.IsBonusActive(); }

    const DailyBonusDayId dailyBonusDayId;
    const Ref<DailyBonusDayRef> dayRef;
    const std::shared_ptr<SubscriptionViewModel> bonus; // with it there is the second reward
    const std::shared_ptr<InventoryRewardsViewModel> dayRewards, dayBonusRewards;
    const std::shared_ptr<Mvvm::ICommand> claimDayAndShowRewards, claimBonusAndShowRewards;

private:
    DailyRegularRewardsClaimError canClaimRegularRewards() const {
        return _dailyBonus->rules.CanClaimRegularRewards(dailyBonusDayId);
    }
    void Show(const InventoryGiveReport& report) const;

    std::shared_ptr<DailyBonusModel> _dailyBonus;
    std::shared_ptr<ShowGenericReward> _showReward;
};
DESCRIBED(DailyBonusDayViewModel)

struct DailyBonusDayViewModelFactory : std::function<std::shared_ptr<DailyBonusDayViewModel>(DailyBonusDayId)> {
    using function::function;
};

} // namespace Kvd::Features::DailyBonus::Presentation
