#pragma once
#include "Records/DailyBonus.h"
#include "Rules/PlayRules.h"

namespace Kvd::Features::DailyBonus::Rules {

// Identifies a day by its index in the calendar.
struct DailyBonusDayId {
    int32_t index = 0;

    friend bool operator==(const DailyBonusDayId&, const DailyBonusDayId&) = default;
};
DESCRIBED(DailyBonusDayId)

// Identifies a milestone. The index grows without limit; the milestone records repeat.
struct DailyBonusMilestoneId {
    int32_t index = 0;

    friend bool operator==(const DailyBonusMilestoneId&, const DailyBonusMilestoneId&) = default;
};
DESCRIBED(DailyBonusMilestoneId)

// The reasons why a reward can't be claimed.
enum class DailyRegularRewardsClaimError : int32_t { None, Claimed, Locked };
DESCRIBED(DailyRegularRewardsClaimError)
enum class DailyBonusMilestoneClaimError : int32_t { None, Claimed, Locked };
DESCRIBED(DailyBonusMilestoneClaimError)

// The daily calendar: a reward for each day that the player logs in, a bonus reward while a condition is met, and a
// reward for each milestone. A missed day is not skipped: the player continues with the next day of the calendar.
class DailyBonusRules final : public IStartupRules, public IUpdateRules {
public:
    explicit DailyBonusRules(PlayRules& rules);

    const DailyBonusRef& GetDailyBonusRef() const { return _bonus; }
    bool IsFeatureAvailable() const;
    // Returns the time until the next day starts; negative when that day is due.
    std::optional<TimeSpan> GetTimeLeftUntilUpdate() const;

    // Returns the days of the current calendar week.
    List<DailyBonusDayId> GetCurrentDays() const;
    DailyBonusDayId GetCurrentWeekDay() const;
    const DailyBonusDayRef& GetDayRef(DailyBonusDayId dayId) const { return *_bonus.days[dayId.index]; }
    // Returns the number of days claimed before today.
    int32_t GetTotalClaimedDaysCount() const;

    bool CanClaimAnyDay() const;
    DailyRegularRewardsClaimError CanClaimRegularRewards(DailyBonusDayId dayId) const;

    // Returns whether the bonus reward is active. It is paid with the day's reward, or can be claimed afterwards.
    bool IsBonusActive() const;
    bool IsClaimedBonus() const;
    bool CanClaimAnyDayBonus() const { return CanClaimBonusRewardOnly(GetCurrentWeekDay()); }
    bool CanClaimBonusRewardOnly(DailyBonusDayId dayId) const;

    const DailyBonusMilestoneRef& GetMilestoneRef(DailyBonusMilestoneId milestoneId) const;
    int32_t GetFirstUnclaimedOrCurrentMilestoneIndex() const;
    // Returns the number of days needed to reach the milestone.
    int32_t GetMilestoneClaimDay(DailyBonusMilestoneId milestoneId) const;
    bool CanClaimAnyMilestone() const;
    DailyBonusMilestoneClaimError CanClaimMilestone(DailyBonusMilestoneId milestoneId) const;

    // Pays the day's reward. Throws if it can't be claimed.
    InventoryGiveReport ClaimDay(DailyBonusDayId dayId);
    InventoryGiveReport ClaimBonusReward(DailyBonusDayId dayId);
    // Pays this milestone and all unclaimed earlier ones.
    InventoryGiveReport ClaimMilestone(DailyBonusMilestoneId milestoneId);
    // Pays the day rewards that can be claimed today. The report may be empty.
    InventoryGiveReport ClaimAllDays();

private:
    void Start() override;
    void Update() override;

    void StartDay();
    int32_t GetMaxClaimableMilestoneIndex() const;
    void GiveExtra(const ExtraDailyBonusRewardRef& extra, InventoryGiveReporter& reporter);

    PlayRules& _rules;
    const DailyBonusRef& _bonus;
    Tracked<DailyBonusState> _state;
};

} // namespace Kvd::Features::DailyBonus::Rules

using Kvd::Features::DailyBonus::Rules::DailyBonusDayId;
using Kvd::Features::DailyBonus::Rules::DailyBonusMilestoneClaimError;
using Kvd::Features::DailyBonus::Rules::DailyBonusMilestoneId;
using Kvd::Features::DailyBonus::Rules::DailyBonusRules;
using Kvd::Features::DailyBonus::Rules::DailyRegularRewardsClaimError;
