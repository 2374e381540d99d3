#include "HordeEvent/HordeEventRules.h"

#include "Diagnostics/Log.h"
#include "GameplayStatistics/RunCounters.h"
#include "HordeEvent/GiveHordeEventRewardOperation.h"
#include "HordeEvent/HordeEventModel.h"
#include "Records/Campaign.h"
#include "Records/Challenges.h"
#include "Records/Currencies.h"
#include "Records/Damage.h"
#include "Records/Leaderboards.h"
#include "Records/Schedules.h"
#include "Records/Store.h"
#include "Regions/EnabledRegion.h"
#include "Regions/RegionsRules.h"
#include "Rules/Currencies/CurrencyExchangeRules.h"
#include "Rules/Currencies/CurrencyRules.h"
#include "Rules/MetaFeature.h"
#include "Rules/Numbers/PortableHash.h"
#include "Rules/Numbers/RandomHelper.h"
#include "Rules/Tasks/ScheduleRules.h"
#include "Server/ServerNotifications/ServerOperationRules.h"
#include "Store/StorePendingRewardsRules.h"
#include "Text/AnyText.h"
#include "Text/Format.h"

namespace Kvd::Features::HordeEvent::Rules {

DESCRIBE(CanStartGameplayErrorCode, VALUES(None, EventNotActive, RewardClaimDeadlineActive, CantPayPrice))
DESCRIBE(CanClaimHordeEventRewardErrorCode,
    VALUES(None, EventNotInLastCallState, RewardNotCalculatedYet, EventNotActive, AlreadyClaimed))
DESCRIBE(ClaimMilestoneRewardErrorCode, VALUES(Ok, AlreadyClaimed, NotEnoughPoints, PremiumNotPurchased))
DESCRIBE(HordeEventMilestoneRefId, FIELDS(eventId, index))
DESCRIBE(HordeEventRewardId, FIELDS(milestoneId, isPremium))

static const MetaFeature<HordeEventRules, HordeEventModel> hordeEventFeature;

HordeEventRules::HordeEventRules(PlayRules& rules)
    : _rules(rules), _leaderboards(rules.Get<LeaderboardRules>()), _events(rules.state), _claims(rules.state),
      _runs(rules.state), _reports(rules.state), _visited(rules) {
    rules.Get<ServerOperationRules>().Add<GiveHordeEventRewardOperation>([this](const auto& operation) {
        AccumulateRewardForEvent(operation.hordeEventId, operation.rankInLeaderboard);
    });
    rules.Get<StorePendingRewardsRules>().AddMiddleware(
        [this](Ref<StoreProductRef> product, auto&) { PayHeldBackPoints(product); });
    rules.inventory.Add<HordeEventPremiumRef>(
        [this](const auto& premium, int64_t count, auto& reporter) { GivePremium(premium, count, reporter); });
    AddConditions();
}

void HordeEventRules::AddConditions() {
    const auto statusOf = [this](Ref<HordeEventRef> event) {
        return RowOf(event).eventRef ? RowOf(event).status : HordeEventStatus::Finished;
    };
    ConditionRules& conditions = _rules.conditionRules;
    conditions.Add<HordeEventStatusConditionRef>(
        [=](const auto& condition) { return condition.statuses.Contains(statusOf(condition.eventRef)); });
    conditions.Add<HordeEventPremiumPurchasedConditionRef>(
        [this](const auto& condition) { return RowOf(condition.eventRef).premiumPurchased; });
    conditions.Add<HordeEventPointsConditionRef>([this, statusOf](const auto& condition) -> int64_t {
        if (statusOf(condition.eventRef) == HordeEventStatus::Finished) return 0;
        return _leaderboards.GetOwnValueForLeaderboard(condition.eventRef->leaderboardRef).value_or(0);
    }, &HordeEventPointsConditionRef::count);
    conditions.Add<HordeEventRunCountConditionRef>([this](const auto& condition) {
        return GameplayMetrics::Rules::RunCountOf(
            RunsOf(condition.eventRef, condition.difficultyRef), condition.countType);
    }, &HordeEventRunCountConditionRef::count);
}

List<HordeEventId> HordeEventRules::GetActiveEvents() const {
    return IdsOf(_events.Where([](const HordeEventState& row) { return row.status != HordeEventStatus::Finished; }));
}

std::optional<HordeEventId> HordeEventRules::GetActiveEventByRef(Ref<HordeEventRef> event) const {
    const Row row = _events.Find(&HordeEventState::eventRef, event);
    return row ? std::optional(row.id()) : std::nullopt;
}

std::optional<FutureHordeEventData> HordeEventRules::GetNearestFutureEventRef() const {
    std::optional<FutureHordeEventData> nearest;
    for (const Ref<HordeEventRef> event : GetEvents()) {
        const Ref<SchedulePeriodRef> next = ScheduleRules::GetNextPeriodRef(*event->scheduleRef, _rules.utcTime());
        if (next && _rules.conditionRules.IsMet(event->startCondition) &&
            (!nearest || next->startDateTime < nearest->nextPeriodRef->startDateTime))
            nearest = {event, next};
    }
    return nearest;
}

DateTime HordeEventRules::GetEventActivationTime(Ref<HordeEventRef> event) const {
    return std::max(RowOf(event).activationTime, DateTime::UnixEpoch);
}

Ref<SchedulePeriodRef> HordeEventRules::GetPeriodAt(Ref<HordeEventRef> event, DateTime time) const {
    return ScheduleRules::GetPeriodRef(*event->scheduleRef, time);
}

TimeSpan HordeEventRules::GetTimeToEventFinish(HordeEventId id) const {
    const HordeEventRef& event = *GetEventRef(id);
    return std::max(GetTimeToLastCallFinish(id) - event.rewardsClaimDeadlineTimeSpan, TimeSpan());
}

Ref<RegionRef> HordeEventRules::GetRegionRef(HordeEventDifficultyId id) const {
    return GetLastEnabledRegion(*GetDifficultyRef(id), _rules.conditionRules);
}

// The seed does not depend on the current period, so a region keeps its tag for the life of the schedule.
Ref<ElementalDamageTagRef> HordeEventRules::GetElementalDamageTagRef(HordeEventDifficultyId id) const {
    const Ref<RegionRef> region = GetRegionRef(id);
    const DateTime firstStart = GetEventRef(id.eventId)->scheduleRef->periods[0]->startDateTime;
    const int64_t seed = Arithmetics::Rules::RandomHelper::CombineSeed(
        firstStart.UnixMilliseconds(), id.index, PortableHash::CalculateHash(region->id.id));
    return RegionsRules::GetRandomElementalTagRef(seed, region);
}

const List<Ref<MutatorRef>>& HordeEventRules::GetMutators(HordeEventDifficultyId id) const {
    const HordeEventDifficultyRef& difficulty = *GetDifficultyRef(id);
    const Row row = _events.Get(id.eventId);
    const TimeSpan elapsed =
        std::max(_rules.utcTime() - GetPeriodAt(row->eventRef, row->activationTime)->startDateTime, TimeSpan());
    const int64_t step =
        difficulty.mutatorsChangeInterval > TimeSpan() ? elapsed / difficulty.mutatorsChangeInterval : 0;
    return difficulty.mutatorCollectionRefs[step % std::max(difficulty.mutatorCollectionRefs.Count(), 1)]->mutators;
}

CanStartGameplayErrorCode HordeEventRules::CanStartGameplay(HordeEventDifficultyId id) const {
    using enum CanStartGameplayErrorCode;
    if (!GetActiveEvents().Contains(id.eventId)) return EventNotActive;
    if (IsInLastCallState(id.eventId)) return RewardClaimDeadlineActive;
    return _rules.inventory.CanTake(GetGameplayStartPrice(id)) ? None : CantPayPrice;
}

void HordeEventRules::StartGameplay(HordeEventMatchId matchId, HordeEventDifficultyId id) {
    if (const auto error = CanStartGameplay(id); error != CanStartGameplayErrorCode::None)
        throw InvalidOperationException(Format("Can't start horde event gameplay, reason {0}", Any(error)));
    const Ref<RegionRef> region = GetRegionRef(id);
    _rules.inventory.Take(GetGameplayStartPrice(id));
    _rules.Get<RegionsRules>().LogGameRunStart(region);
    Row row = _events.Get(id.eventId);
    row.Set(&HordeEventState::currentWinStreak, GetCurrentWinStreak(id.eventId));
    row.Set(&HordeEventState::matchId, matchId);
    if (id.index < row->greatestDifficultyStarted) return;
    row.Set(&HordeEventState::greatestDifficultyStarted, id.index);
    row.Set(&HordeEventState::mostDifficultRegionStarted, region);
}

void HordeEventRules::Start() {
    // An event that no longer fits its schedule is dropped without payment.
    for (const Row& row : _events.All())
        if (!GetPeriodAt(row->eventRef, row->activationTime)) RemoveEvent(row);
    for (const Ref<HordeEventRef> event : GetEvents()) {
        const auto& periods = event->scheduleRef->periods;
        if (!periods.IsEmpty() &&
            event->leaderboardRef->endTime < periods.Last()->endDateTime + event->rewardsClaimDeadlineTimeSpan)
            LOG(Error, "The leaderboard of {0} ends before the event's claim deadline", event->id);
    }
}

void HordeEventRules::Update() {
    for (const Ref<HordeEventRef> event : GetEvents()) TryStartEvent(event);
    for (Row row : _events.All()) {
        const Ref<SchedulePeriodRef> current = GetPeriodAt(row->eventRef, _rules.utcTime());
        // The player may have missed the whole gap after his period. His final rank is only paid in the last call.
        const DateTime end = row->rewardsClaimDeadlineTime - row->eventRef->rewardsClaimDeadlineTimeSpan;
        const bool isOver = _rules.utcTime() >= end && (!current || !GetPeriodAt(row->eventRef, end));
        if (row->status == HordeEventStatus::Started && isOver) {
            row.Set(&HordeEventState::status, HordeEventStatus::LastCall);
            row.Set(&HordeEventState::isStatusClaimed, false);
        }
        if (row->status == HordeEventStatus::LastCall && current &&
            current == GetPeriodAt(row->eventRef, row->activationTime)) // the last call came at a wrong date
            row.Set(&HordeEventState::status, HordeEventStatus::Started);
        // By a wrong date, another period may be on.
        if (_rules.utcTime() >= row->rewardsClaimDeadlineTime ||
            (current && _rules.Get<ScheduleRules>().IsOver(*row->eventRef->scheduleRef, row->activationTime)))
            EndEvent(row);
    }
}

void HordeEventRules::TryStartEvent(Ref<HordeEventRef> event) {
    if (GetActiveEventByRef(event) || !_leaderboards.IsLeaderboardActive(event->leaderboardRef)) return;
    const Ref<SchedulePeriodRef> period = GetPeriodAt(event, _rules.utcTime());
    if (!period || !_rules.conditionRules.IsMet(event->startCondition)) return;
    const auto visited = _visited.Find(event, *event->scheduleRef, _rules.utcTime());
    // Energy from an earlier event does not carry over.
    _rules.inventory.Take(InventoryItemsPrice::Create(
        event->energyCurrency, _rules.Get<CurrencyRules>().GetQuantity(event->energyCurrency)));
    const InventoryRewards energyLeft(event->energyCurrency, visited ? visited->energy : 0);
    _rules.inventory.Give(visited ? energyLeft : event->rewardsAtEventStart);
    Row row = _events.GetOrAdd(&HordeEventState::eventRef, event);
    row.Set(&HordeEventState::rewardsClaimDeadlineTime, period->endDateTime + event->rewardsClaimDeadlineTimeSpan);
    row.Set(&HordeEventState::activationTime, _rules.utcTime());
    _leaderboards.SetValueForLeaderboard(event->leaderboardRef, visited ? visited->points : 0);
    if (!visited) return;
    row.Set(&HordeEventState::premiumPurchased, visited->premiumPurchased);
    row.Set(&HordeEventState::isRewardForEventClaimed, visited->isRankRewardClaimed);
    for (const int32_t index : visited->commonClaims) SetClaimed({{row.id(), index}, false});
    for (const int32_t index : visited->premiumClaims) SetClaimed({{row.id(), index}, true});
}

void HordeEventRules::EndEvent(const Row& row) {
    const auto keep = [&](HordeEventCompleteReportType type, InventoryGiveReport report) {
        if (report.IsEmpty()) return;
        Tracked<HordeEventCompleteReportState> kept = _reports.Add();
        kept.Set(&HordeEventCompleteReportState::eventRef, row->eventRef);
        kept.Set(&HordeEventCompleteReportState::report, std::make_shared<InventoryGiveReport>(std::move(report)));
        kept.Set(&HordeEventCompleteReportState::type, type);
    };
    InventoryGiveReport exchanged;
    _rules.Get<CurrencyExchangeRules>().ExchangeRemainingCurrency(
        row->eventRef->eventCurrency, row->eventRef->exchangeConfigRef, exchanged, EcoSource::Horde_Event);
    keep(HordeEventCompleteReportType::CurrencyExchange, std::move(exchanged));
    keep(HordeEventCompleteReportType::Milestones, ClaimAllMilestoneRewards(row.id()));
    if (CanClaimHordeEventReward(row.id()) == CanClaimHordeEventRewardErrorCode::None)
        keep(HordeEventCompleteReportType::EventComplete, ClaimRewardForEvent(row.id()));

    const HordeEventRef& event = *row->eventRef;
    VisitedPeriodState left{.premiumPurchased = row->premiumPurchased,
        .points = GetTotalProgress(row.id()),
        .energy = _rules.Get<CurrencyRules>().GetQuantity(event.energyCurrency),
        .isRankRewardClaimed = row->isRewardForEventClaimed};
    for (const HordeEventMilestoneRefId milestone : GetMilestones(row.id())) {
        if (IsMilestoneRewardClaimed({milestone, false})) left.commonClaims.Add(milestone.index);
        if (IsMilestoneRewardClaimed({milestone, true})) left.premiumClaims.Add(milestone.index);
    }
    _visited.Leave(row->eventRef, *event.scheduleRef, row->activationTime, left);
    RemoveEvent(row);
}

void HordeEventRules::RemoveEvent(const Row& row) {
    for (const auto& claims : _claims.Where(&HordeEventMilestoneState::eventId, row.id())) _claims.Remove(claims.id());
    for (const auto& runs : _runs.Where(&HordeEventRunTrackerState::eventRef, row->eventRef)) _runs.Remove(runs.id());
    _events.Remove(row.id());
}

} // namespace Kvd::Features::HordeEvent::Rules
