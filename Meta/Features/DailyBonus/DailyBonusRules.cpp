/*
 * Runs a repeating calendar of day rewards and milestones from a few counters in the tracked
 * state. The position is derived: the claim count minus today's claim gives the current day and
 * the reachable milestones, so both stay put after a claim and move on once `Update` clears the
 * flags. `Start` begins the first day's task, and `Update` rolls the day over when that task
 * completes. The claim methods check, write the state and then pay through the inventory. The
 * inventory can also call back in, when an extra reward leads to `ClaimAllDays`.
 */
#include "DailyBonus/DailyBonusRules.h"

#include "Current/DailyBonus.h"
#include "DailyBonus/DailyBonusModel.h"
#include "Records/FeatureConditions.h"
#include "Records/GameConfig.h"
#include "Rules/Conditions/FeaturesBlockerRules.h"
#include "Rules/MetaFeature.h"
#include "Rules/Numbers/MathUtility.h"
#include "Text/AnyText.h"
#include "Text/Format.h"

namespace Kvd::Features::DailyBonus::Rules {

DESCRIBE(DailyBonusDayId, FIELDS(index))
DESCRIBE(DailyBonusMilestoneId, FIELDS(index))
DESCRIBE(DailyRegularRewardsClaimError, VALUES(None, Claimed, Locked))
DESCRIBE(DailyBonusMilestoneClaimError, VALUES(None, Claimed, Locked))

namespace {

const MetaFeature<DailyBonusRules, DailyBonusModel> dailyBonusFeature;

// Runs in the initializer list, so bad data throws before any handler is registered.
const DailyBonusRef& Checked(const DailyBonusRef& bonus) {
    // Whole weeks keep `GetCurrentDays` inside the calendar; 28 days in weeks of 7 pass, 30 days
    // don't.
    if (bonus.daysInWeek < 1 || bonus.days.IsEmpty() || bonus.days.Count() % bonus.daysInWeek != 0)
        throw InvalidDataException("The daily bonus needs whole weeks.");
    // The gap is a divisor and the milestone count a modulus further down, so neither may be zero.
    if (bonus.milestoneDaysGap < 1 || bonus.visibleMilestonesCount < 1 || bonus.milestones.IsEmpty())
        throw InvalidDataException("The daily bonus needs milestones, and days between them.");
    return bonus;
}

} // namespace

DailyBonusRules::DailyBonusRules(PlayRules& rules)
    : _rules(rules), _bonus(Checked(*rules.configRef.dailyBonusRef)), _state(rules.state) {
    // The condition follows the derived day, so claiming today's reward doesn't change its answer;
    // the next `Update` does.
    rules.conditionRules.Add<DailyBonusDaysConditionRef>(
        [this](const auto& condition) { return condition.daysRef.Contains(_bonus.days[GetCurrentWeekDay().index]); });
    rules.inventory.Add<ExtraDailyBonusRewardRef>(
        [this](const auto& extra, int64_t, auto& reporter) { GiveExtra(extra, reporter); });
}

bool DailyBonusRules::IsFeatureAvailable() const { return _rules.Get<FeaturesBlockerRules>().IsUnlocked(&_bonus); }

std::optional<TimeSpan> DailyBonusRules::GetTimeLeftUntilUpdate() const {
    return _rules.taskRules.GetTimeLeft(_state->updateTask);
}

List<DailyBonusDayId> DailyBonusRules::GetCurrentDays() const {
    // Rounds down to the start of the week: with weeks of 7 and today at 10, the list is 7 to 13.
    const int32_t today = GetCurrentWeekDay().index, first = today - today % _bonus.daysInWeek;
    List<DailyBonusDayId> days;
    for (int32_t i = 0; i < _bonus.daysInWeek; i++) days.Add({first + i});
    return days;
}

// The index runs over the whole calendar, not one week, and wraps at its end: 31 earlier claims in
// a calendar of 28 days give day 3.
DailyBonusDayId DailyBonusRules::GetCurrentWeekDay() const {
    return {GetTotalClaimedDaysCount() % _bonus.days.Count()};
}

int32_t DailyBonusRules::GetTotalClaimedDaysCount() const {
    // The flag counts as 1 once today is claimed, which cancels the increment made by `ClaimDay`.
    return _state->totalDayClaims - _state->isClaimedTodayRegular;
}

bool DailyBonusRules::CanClaimAnyDay() const { return IsFeatureAvailable() && !_state->isClaimedTodayRegular; }

DailyRegularRewardsClaimError DailyBonusRules::CanClaimRegularRewards(DailyBonusDayId dayId) const {
    using enum DailyRegularRewardsClaimError;
    const int32_t today = GetCurrentWeekDay().index;
    if (!IsFeatureAvailable() || dayId.index > today) return Locked;
    // With today at 3 and unclaimed, day 2 is `Claimed`, day 3 is `None` and day 4 is `Locked`.
    return dayId.index < today || _state->isClaimedTodayRegular ? Claimed : None;
}

bool DailyBonusRules::IsBonusActive() const { return _rules.conditionRules.IsMet(_bonus.bonusConditionRef); }
bool DailyBonusRules::IsClaimedBonus() const { return _state->isClaimedTodayBonus; }

bool DailyBonusRules::CanClaimBonusRewardOnly(DailyBonusDayId dayId) const {
    // Requires the regular reward to be claimed first, so `ClaimDay` can ask this only after it
    // has set its flag.
    return dayId == GetCurrentWeekDay() && CanClaimRegularRewards(dayId) == DailyRegularRewardsClaimError::Claimed &&
           IsBonusActive() && !_state->isClaimedTodayBonus;
}

const DailyBonusMilestoneRef& DailyBonusRules::GetMilestoneRef(DailyBonusMilestoneId milestoneId) const {
    // The records repeat in order: with 3 of them, milestone 7 uses record 1.
    return *_bonus.milestones[milestoneId.index % _bonus.milestones.Count()];
}

int32_t DailyBonusRules::GetFirstUnclaimedOrCurrentMilestoneIndex() const {
    // Without a claim so far this is 0; after milestone 2 it is 3, whether or not that one is
    // reachable yet.
    return _state->lastClaimedMilestoneIndex.value_or(-1) + 1;
}

int32_t DailyBonusRules::GetMilestoneClaimDay(DailyBonusMilestoneId milestoneId) const {
    return _bonus.milestoneStartOffset + milestoneId.index * _bonus.milestoneDaysGap;
}

// -1 before the first.
int32_t DailyBonusRules::GetMaxClaimableMilestoneIndex() const {
    const int32_t days = GetTotalClaimedDaysCount() - _bonus.milestoneStartOffset;
    // The negative case needs its own branch because integer division truncates towards zero: -3 /
    // 7 is 0, which would unlock the first milestone early. With an offset of 7 and a gap of 7, 15
    // days give 8 / 7 = 1.
    return days < 0 ? -1 : days / _bonus.milestoneDaysGap;
}

bool DailyBonusRules::CanClaimAnyMilestone() const {
    return IsFeatureAvailable() && GetFirstUnclaimedOrCurrentMilestoneIndex() <= GetMaxClaimableMilestoneIndex();
}

DailyBonusMilestoneClaimError DailyBonusRules::CanClaimMilestone(DailyBonusMilestoneId milestoneId) const {
    using enum DailyBonusMilestoneClaimError;
    if (!IsFeatureAvailable() || milestoneId.index > GetMaxClaimableMilestoneIndex()) return Locked;
    return milestoneId.index < GetFirstUnclaimedOrCurrentMilestoneIndex() ? Claimed : None;
}

InventoryGiveReport DailyBonusRules::ClaimDay(DailyBonusDayId dayId) {
    if (const auto error = CanClaimRegularRewards(dayId); error != DailyRegularRewardsClaimError::None)
        throw InvalidOperationException(Format("cant claim day with id {0}, reason: {1}", dayId.index, Any(error)));
    // Both values change before anything is paid, so the current day stays the same and a nested
    // `ClaimAllDays`, reached through an extra reward, can't pay this day again.
    _state.Set(&DailyBonusState::totalDayClaims, _state->totalDayClaims + 1);
    _state.Set(&DailyBonusState::isClaimedTodayRegular, true);
    const InventoryRewards& rewards = GetDayRef(dayId).regularRewards;
    InventoryGiveReport report = _rules.inventory.Give(rewards);
    // Asked after the payment, because a nested claim may already have taken the bonus.
    if (CanClaimBonusRewardOnly(dayId)) report.Add(ClaimBonusReward(dayId));
    _rules.analytics->StartEcoTransaction(EcoSource::DailyBonus)
        ->LogDailyBonus(rewards.AsDictionary(), _state->totalDayClaims);
    return report;
}

InventoryGiveReport DailyBonusRules::ClaimBonusReward(DailyBonusDayId dayId) {
    if (!CanClaimBonusRewardOnly(dayId))
        throw InvalidOperationException(Format("ClaimSubscriptionReward failed for dayId {0}", dayId.index));
    _state.Set(&DailyBonusState::isClaimedTodayBonus, true);
    return _rules.inventory.Give(GetDayRef(dayId).bonusRewards);
}

InventoryGiveReport DailyBonusRules::ClaimMilestone(DailyBonusMilestoneId milestoneId) {
    if (const auto error = CanClaimMilestone(milestoneId); error != DailyBonusMilestoneClaimError::None)
        throw InvalidOperationException(
            Format("Cant claim milestone at {0} with reason: {1}", milestoneId.index, Any(error)));
    InventoryGiveReport report;
    // Both ends are read before the state changes, since the first index is derived from the last
    // claimed one.
    const int32_t first = GetFirstUnclaimedOrCurrentMilestoneIndex(), last = GetMaxClaimableMilestoneIndex();
    _state.Set(&DailyBonusState::lastClaimedMilestoneIndex, last);
    for (int32_t i = first; i <= last; i++) {
        const InventoryRewards& rewards = GetMilestoneRef({i}).rewards;
        report.Add(_rules.inventory.Give(rewards));
        _rules.analytics->StartEcoTransaction(EcoSource::DailyBonus)->LogDailyBonusMilestone(rewards.AsDictionary(), i);
    }
    return report;
}

InventoryGiveReport DailyBonusRules::ClaimAllDays() {
    const DailyBonusDayId today = GetCurrentWeekDay();
    if (CanClaimAnyDay()) return ClaimDay(today);
    // `ClaimDay` already includes an active bonus, so this branch serves a bonus that became
    // active after the day was claimed.
    return CanClaimBonusRewardOnly(today) ? ClaimBonusReward(today) : InventoryGiveReport();
}

void DailyBonusRules::Start() {
    // Keeps a task that is already in the state, so a restart doesn't prolong the day.
    if (!_state->updateTask) StartDay();
}

void DailyBonusRules::Update() {
    // While the feature is unavailable the day doesn't roll over and the flags keep their values.
    if (!IsFeatureAvailable() || !_rules.taskRules.IsCompleted(_state->updateTask)) return;
    StartDay();
    // Clearing this flag moves the calendar on by one if the day was claimed; otherwise the same
    // day is offered again. A bonus left unclaimed after its day's claim lapses here.
    _state.Set(&DailyBonusState::isClaimedTodayRegular, false);
    _state.Set(&DailyBonusState::isClaimedTodayBonus, false);
}

void DailyBonusRules::StartDay() {
    _state.Set(&DailyBonusState::updateTask, _rules.taskRules.Start(_bonus.updateTask));
}

// Gives a part of today's rewards, and then claims what is left to claim. The claim has a report of its own.
void DailyBonusRules::GiveExtra(const ExtraDailyBonusRewardRef& extra, InventoryGiveReporter& reporter) {
    const ExtraRewardConfigBaseRef& config = *extra.rewardConfigRef;
    InventoryRewards rewards;
    // Reads the record of the current day whether or not it was claimed, so the extra part is also
    // given after a claim.
    for (const auto& [item, count] : GetDayRef(GetCurrentWeekDay()).regularRewards.AsDictionary())
        if (config.itemsToGive.Contains(item)) rewards._items.Add(item, MathUtility::MultiplyFloor(count, config.coef));
    _rules.inventory.Give(rewards, reporter);
    for (const auto& [item, count] : ClaimAllDays().AccumulateItems()) reporter.WillGive(item, count);
}

} // namespace Kvd::Features::DailyBonus::Rules
