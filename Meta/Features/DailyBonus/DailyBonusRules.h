#pragma once
#include "Records/DailyBonus.h"
#include "Rules/PlayRules.h"

namespace Kvd::Features::DailyBonus::Rules {

// A day of the calendar, by its place in there.
struct DailyBonusDayId {
    int32_t index = 0;

    friend bool operator==(const DailyBonusDayId&, const DailyBonusDayId&) = default;
};
DESCRIBED(DailyBonusDayId)

// A milestone, counted on without end; the records begin again at theirs.
struct DailyBonusMilestoneId {
    int32_t index = 0;

    friend bool operator==(const DailyBonusMilestoneId&, const DailyBonusMilestoneId&) = default;
};
DESCRIBED(DailyBonusMilestoneId)

// Why something can't be claimed.
enum class DailyRegularRewardsClaimError : int32_t { None, Claimed, Locked };
DESCRIBED(DailyRegularRewardsClaimError)
enum class DailyBonusMilestoneClaimError : int32_t { None, Claimed, Locked };
DESCRIBED(DailyBonusMilestoneClaimError)

// A reward for each day on which the player comes, a second one while a condition is met, and one for each milestone.
// Who misses a day goes on with the next one of the calendar.
class DailyBonusRules final : public IStartupRules, public IUpdateRules {
public:
    explicit DailyBonusRules(PlayRules& rules);

    const DailyBonusRef& GetDailyBonusRef() const { return _bonus; }
    bool IsFeatureAvailable() const;
    // Until the next day; below 0 when it is about to begin.
    std::optional<TimeSpan> GetTimeLeftUntilUpdate() const;

    // The week that the player is in, and the day of it that is today.
    List<DailyBonusDayId> GetCurrentDays() const;
    DailyBonusDayId GetCurrentWeekDay() const;
    const DailyBonusDayRef& GetDayRef(DailyBonusDayId dayId) const { return *_bonus.days[dayId.index]; }
    // Before today.
    int32_t GetTotalClaimedDaysCount() const;

    bool CanClaimAnyDay() const;
    DailyRegularRewardsClaimError CanClaimRegularRewards(DailyBonusDayId dayId) const;

    // The second reward comes with the first, or can be claimed after it.
    bool IsBonusActive() const;
    bool IsClaimedBonus() const;
    bool CanClaimAnyDayBonus() const { return CanClaimBonusRewardOnly(GetCurrentWeekDay()); }
    bool CanClaimBonusRewardOnly(DailyBonusDayId dayId) const;

    const DailyBonusMilestoneRef& GetMilestoneRef(DailyBonusMilestoneId milestoneId) const;
    int32_t GetFirstUnclaimedOrCurrentMilestoneIndex() const;
    // How many days it takes.
    int32_t GetMilestoneClaimDay(DailyBonusMilestoneId milestoneId) const;
    bool CanClaimAnyMilestone() const;
    DailyBonusMilestoneClaimError CanClaimMilestone(DailyBonusMilestoneId milestoneId) const;

    // What can't be claimed is an error.
    InventoryGiveReport ClaimDay(DailyBonusDayId dayId);
    InventoryGiveReport ClaimBonusReward(DailyBonusDayId dayId);
    // Also all milestones before it.
    InventoryGiveReport ClaimMilestone(DailyBonusMilestoneId milestoneId);
    // Whatever can be claimed today, which may be nothing.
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
