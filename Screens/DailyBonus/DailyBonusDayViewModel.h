#pragma once
#include "DailyBonus/DailyBonusModel.h"
#include "Mvvm/Command.h"
#include "Screens/GenericReward/GenericRewardViewModel.h"
#include "Screens/Subscriptions/SubscriptionViewModel.h"

namespace Kvd::Features::DailyBonus::Presentation {

// One day of the calendar, with its regular reward and its bonus reward.
class DailyBonusDayViewModel final : public Mvvm::IVersioned {
public:
    DailyBonusDayViewModel(DailyBonusDayId dayId, std::shared_ptr<DailyBonusModel> dailyBonus,
        std::shared_ptr<InventoryRewardsViewModelFactory> makeRewards, std::shared_ptr<ShowGenericReward> showReward,
        std::shared_ptr<LandingSubscriptionViewModelFactory> makeSubscription);

    int32_t version() const override { return _dailyBonus->version(); }

    bool canClaim() const { return canClaimRegularRewards() == DailyRegularRewardsClaimError::None; }
    bool isClaimed() const { return canClaimRegularRewards() == DailyRegularRewardsClaimError::Claimed; }
    bool isLocked() const { return canClaimRegularRewards() == DailyRegularRewardsClaimError::Locked; }

    // Returns the number of the day, from 1. It goes on when the list of days begins again.
    int32_t day() const {
        const DailyBonusRules& rules = _dailyBonus->rules;
        return rules.GetTotalClaimedDaysCount() + 1 + dailyBonusDayId.index - rules.GetCurrentWeekDay().index;
    }

    // Returns whether the bonus reward can be claimed, with the regular reward or after it.
    bool canClaimBonus() const { return (canClaim() && !isLockedBonus()) || canClaimBonusRewardOnly(); }
    bool canClaimBonusRewardOnly() const { return _dailyBonus->rules.CanClaimBonusRewardOnly(dailyBonusDayId); }
    // Returns whether today's bonus reward was claimed.
    bool isClaimedBonus() const { return _dailyBonus->rules.IsClaimedBonus(); }
    bool isLockedBonus() const { return !_dailyBonus->rules.IsBonusActive(); }

    const DailyBonusDayId dailyBonusDayId;
    const Ref<DailyBonusDayRef> dayRef;
    const std::shared_ptr<SubscriptionViewModel> bonus; // the subscription that unlocks the bonus reward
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
