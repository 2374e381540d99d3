/*
 * Builds one calendar day with its two rewards and a claim command for each. A command tests the
 * rules, claims through the model and passes the report to Show, which opens the reward window.
 */
#include "Screens/DailyBonus/DailyBonusDayViewModel.h"

namespace Kvd::Features::DailyBonus::Presentation {

// The immutable properties are set at construction, while the claim states and day follow the
// model. For example, with 9 days claimed, current index 2 and this index 4, day is 9 + 1 + 4 - 2
// = 12.
DESCRIBE(DailyBonusDayViewModel,
    BASE(Mvvm::IVersioned)
        PROPERTIES(day, canClaim, isClaimed, isLocked, canClaimBonus, canClaimBonusRewardOnly, isClaimedBonus,
            isLockedBonus, dayRef, dayRewards, dayBonusRewards, bonus, claimDayAndShowRewards, claimBonusAndShowRewards)
            IMMUTABLE(dayRef, dayRewards, dayBonusRewards, bonus, claimDayAndShowRewards, claimBonusAndShowRewards))

DailyBonusDayViewModel::DailyBonusDayViewModel(DailyBonusDayId dayId, std::shared_ptr<DailyBonusModel> dailyBonus,
    std::shared_ptr<InventoryRewardsViewModelFactory> makeRewards, std::shared_ptr<ShowGenericReward> showReward,
    std::shared_ptr<LandingSubscriptionViewModelFactory> makeSubscription)
    : dailyBonusDayId(dayId), dayRef(&dailyBonus->rules.GetDayRef(dayId)), bonus((*makeSubscription)()),
      dayRewards((*makeRewards)(dayRef->regularRewards)), dayBonusRewards((*makeRewards)(dayRef->bonusRewards)),
      claimDayAndShowRewards(std::make_shared<Mvvm::Command>(
          [this] {
              // The condition is tested here as well as in the command's predicate, so running it
              // again after a claim does nothing.
              if (canClaim()) Show(_dailyBonus->ClaimDay(dailyBonusDayId));
          }, [this] { return canClaim(); })),
      claimBonusAndShowRewards(std::make_shared<Mvvm::Command>(
          [this] {
              // Covers only the bonus that is claimed on its own; canClaimBonus is wider and also
              // counts a day whose regular reward is still open.
              if (canClaimBonusRewardOnly()) Show(_dailyBonus->ClaimBonusReward(dailyBonusDayId));
          }, [this] { return canClaimBonusRewardOnly(); })),
      _dailyBonus(std::move(dailyBonus)), _showReward(std::move(showReward)) {}

// Both claims share this title, and neither waits for the window to close.
void DailyBonusDayViewModel::Show(const InventoryGiveReport& report) const {
    (*_showReward)(_dailyBonus->rules.GetDailyBonusRef().lidDayRewardsTitle, report).Detach();
}

} // namespace Kvd::Features::DailyBonus::Presentation
