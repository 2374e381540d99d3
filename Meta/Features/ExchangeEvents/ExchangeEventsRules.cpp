/*
 * Runs each exchange event through an active phase and a last call, then pays out what is left.
 * Update starts the events that are due and moves the running ones on; a row in _events holds the
 * status, the task that ends the phase and the popup data. DeactivateEvent removes that row and
 * may leave a payout report in _reports, which stays until it is claimed. An event without a row
 * counts as inactive, so the queries test the status before they read a row.
 */
#include "ExchangeEvents/ExchangeEventsRules.h"

#include "ExchangeEvents/ExchangeEventsModel.h"
#include "Quests/QuestRules.h"
#include "Records/Quests.h"
#include "Records/Schedules.h"
#include "Rules/Currencies/CurrencyExchangeRules.h"
#include "Rules/Currencies/CurrencyRules.h"
#include "Rules/MetaFeature.h"
#include "Rules/Tasks/ScheduleRules.h"
#include "Text/Format.h"

namespace Kvd::ExchangeEvents::Rules {

static const MetaFeature<ExchangeEventsRules, ExchangeEventsModel> exchangeEventsFeature;

ExchangeEventsRules::ExchangeEventsRules(PlayRules& rules)
    : _rules(rules), _events(rules.state), _reports(rules.state) {
    // The lambda captures this, so the rules object must stay in place for as long as the
    // condition can be evaluated.
    rules.conditionRules.Add<ExchangeEventStatusConditionRef>(
        [this](const auto& condition) { return condition.statuses.Contains(GetStatus(condition.eventRef)); });
}

std::optional<ExchangeEventId> ExchangeEventsRules::GetExchangeEventId(Ref<ExchangeEventRef> event) const {
    const Row row = _events.Find(&ExchangeEventState::eventRef, event);
    return row ? std::optional(row.id()) : std::nullopt;
}

bool ExchangeEventsRules::IsExchangeEventQuestPool(Ref<QuestPoolRef> pool) const {
    return std::ranges::any_of(_rules.reference->GetAll<ExchangeEventRef>(),
        [=](auto event) { return event->chestsQuestPoolRef == pool || event->questPoolRefs.Contains(pool); });
}

bool ExchangeEventsRules::CanShowPopup(ExchangeEventId id) const {
    // The id of an ended event stops here, before Get needs its row.
    if (!IsActive(id)) return false;
    const Row row = _events.Get(id);
    // With a limit of 3, counts 0, 1 and 2 allow another popup and 3 doesn't.
    return row->popupShowCount < row->eventRef->popupShowCountLimit &&
           _rules.utcTime() >= _rules.BegunAt(row->lastPopupShowTime) + row->eventRef->popupShowPeriod;
}

std::optional<TaskProgress> ExchangeEventsRules::GetPhaseProgress(ExchangeEventId id, ExchangeEventStatus phase) const {
    // The callers pass Active or LastCall, so an ended event, which is Inactive, returns here
    // before its row is read.
    if (GetStatus(id) != phase || !_events.Get(id)->statusCompleteTask) return {};
    return _rules.taskRules.GetProgress(*_events.Get(id)->statusCompleteTask);
}

int64_t ExchangeEventsRules::GetExchangeCurrencyCount(ExchangeEventId id) const {
    return _rules.Get<CurrencyRules>().GetQuantity(GetExchangeEventRef(id)->exchangeCurrencyRef);
}

void ExchangeEventsRules::OnPopupShown(ExchangeEventId id) {
    if (!CanShowPopup(id))
        throw InvalidOperationException(Format("Called OnPopupShown for {0} when CanShowPopup is false", id.id));
    _events.Get(id).Set(&ExchangeEventState::lastPopupShowTime, _rules.utcTime());
    Increase(_events.Get(id), &ExchangeEventState::popupShowCount);
}

// The flag starts out true and is cleared when the last call begins. The command is therefore
// refused until then, and again once it has been accepted.
void ExchangeEventsRules::MarkStatusAsShown(ExchangeEventId id) {
    if (IsStatusShown(id))
        throw InvalidOperationException(Format("Cannot claim status for {0}, already claimed", id.id));
    if (IsInactive(id))
        _events.Remove(id);
    else
        _events.Get(id).Set(&ExchangeEventState::isStatusClaimed, true);
}

void ExchangeEventsRules::ClaimCompleteRewardsReport(ExchangeEventCompleteReportId id) {
    if (!_reports.Find(id))
        throw InvalidOperationException(Format("Cannot claim complete exchange report for {0}, no report", id.id));
    _reports.Remove(id);
}

void ExchangeEventsRules::Update() {
    // Only new starts depend on the quest feature. Running events are processed regardless, and
    // one started in this pass is processed in it too.
    if (_rules.Get<QuestRules>().IsFeatureAvailable())
        for (const Ref<ExchangeEventRef> event : _rules.reference->GetAll<ExchangeEventRef>()) TryStartEvent(event);
    for (const Row& row : _events.All()) ProcessEvent(row);
}

// An event that started outside its schedule or after its active phase would end at once, in every pass.
void ExchangeEventsRules::TryStartEvent(Ref<ExchangeEventRef> event) {
    if (GetExchangeEventId(event) || !ScheduleRules::GetPeriodRef(*event->scheduleRef, _rules.utcTime()) ||
        !_rules.conditionRules.IsMet(event->startCondition))
        return;
    // The task is started before the row is added, so an event whose active phase is already
    // complete leaves no row behind.
    std::shared_ptr<Task> activePhase = _rules.taskRules.Start(event->activePeriodCompleteTaskRef);
    if (_rules.taskRules.IsCompleted(activePhase)) return;
    Row row = _events.GetOrAdd(&ExchangeEventState::eventRef, event);
    // The epoch stands for no popup yet, so the first one doesn't wait for a period counted from
    // the start of the event.
    row.Set(&ExchangeEventState::lastPopupShowTime, DateTime::UnixEpoch);
    row.Set(&ExchangeEventState::status, ExchangeEventStatus::Active);
    row.Set(&ExchangeEventState::statusCompleteTask, std::move(activePhase));
    row.Set(&ExchangeEventState::isStatusClaimed, true);
    row.Set(&ExchangeEventState::activationTime, _rules.utcTime());
}

void ExchangeEventsRules::ProcessEvent(Row row) {
    const ExchangeEventRef& event = *row->eventRef;
    // The schedule is checked against the time of activation and before the phase, so its end cuts
    // short an active phase or a last call.
    if (_rules.Get<ScheduleRules>().IsOver(*event.scheduleRef, row->activationTime)) return DeactivateEvent(row);
    // At a wrong date before it began, the event goes on.
    if (row->status == ExchangeEventStatus::Inactive || _rules.utcTime() < row->activationTime) return;
    // The start condition must hold for the whole event, not just at its start.
    if (!_rules.conditionRules.IsMet(event.startCondition)) return DeactivateEvent(row);
    if (row->status == ExchangeEventStatus::LastCall && row->statusCompleteTask &&
        _rules.utcTime() < row->statusCompleteTask->startTime) {
        // The last call came at a wrong date.
        row.Set(&ExchangeEventState::status, ExchangeEventStatus::Active);
        // The check below reads this new task, so an active phase that is complete at once leads
        // back to the last call in the same pass.
        row.Set(&ExchangeEventState::statusCompleteTask, _rules.taskRules.Start(event.activePeriodCompleteTaskRef));
    }
    if (!_rules.taskRules.IsCompleted(row->statusCompleteTask)) return;
    if (row->status == ExchangeEventStatus::LastCall) return DeactivateEvent(row);
    row.Set(&ExchangeEventState::status, ExchangeEventStatus::LastCall);
    row.Set(&ExchangeEventState::isStatusClaimed, false);
    // This task is first checked in the next pass, so a last call lasts at least until then.
    row.Set(&ExchangeEventState::statusCompleteTask, _rules.taskRules.Start(event.lastCallPeriodCompleteTaskRef));
}

// The order matters: quest pools are settled first, then the chests' pool, then the remaining
// currency is converted, and only then are completed chests claimed. Converting earlier would miss
// currency that the settling brings.
void ExchangeEventsRules::DeactivateEvent(const Row& row) {
    const ExchangeEventRef& event = *row->eventRef;
    auto& quests = _rules.Get<QuestRules>();
    // Errands that were left unclaimed bring currency, and that opens chests.
    for (const Ref<QuestPoolRef> pool : event.questPoolRefs) quests.Settle(pool);
    quests.Settle(event.chestsQuestPoolRef);
    InventoryGiveReport report;
    _rules.Get<CurrencyExchangeRules>().ExchangeRemainingCurrency(
        event.exchangeCurrencyRef, event.exchangeConfigRef, report, EcoSource::Exchange_Event);
    for (const Ref<QuestRef> chest : event.chestsQuestPoolRef->quests)
        if (const auto id = quests.GetQuestId(chest); id && quests.IsCompleted(*id))
            report.Add(quests.Claim(*id).report);
    // An event that paid nothing leaves no report to show.
    if (!report.IsEmpty())
        _reports.Add().Set(
            &ExchangeEventCompleteReportState::report, std::make_shared<InventoryGiveReport>(std::move(report)));
    // The report has a row of its own and outlives the event. Nothing records that the event ran,
    // so TryStartEvent can start it again if its schedule, condition and active task allow that.
    _events.Remove(row.id());
}

} // namespace Kvd::ExchangeEvents::Rules
