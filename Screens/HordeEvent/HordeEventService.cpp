#include "Screens/HordeEvent/HordeEventService.h"

namespace Kvd::Features::HordeEvent::Presentation {

Async<> HordeEventService::ShowPending() {
    _isShowing = true;
    const Disposable showing([this] { _isShowing = false; });
    const HordeEventRules& rules = _model->rules;
    while (!rules.GetCompleteReportIds().IsEmpty()) co_await ShowReports();
    for (const HordeEventId id : rules.GetActiveEvents())
        if (rules.GetActiveEvents().Contains(id) && !rules.IsStatusShown(id) && MayShowStatus(id))
            co_await ShowStatus(id);
}

bool HordeEventService::MayShowStatus(HordeEventId id) const {
    if (!_model->rules.IsInLastCallState(id)) return _invitations->TryOpen();
    const bool concernsPlayer = _model->rules.GetTotalProgress(id) > 0;
    return concernsPlayer || !_invitations->areWaiting();
}

Async<> HordeEventService::ShowReports() {
    const HordeEventRules& rules = _model->rules;
    List<HordeEventCompleteReportId> ids = rules.GetCompleteReportIds();
    const Ref<HordeEventRef> event = rules.GetCompleteReportEventRef(ids[0]);
    ids.RemoveIf([&](HordeEventCompleteReportId id) { return rules.GetCompleteReportEventRef(id) != event; });
    if (ids.Count() == 1) co_return co_await ShowReport(ids[0]);
    InventoryGiveReport all;
    for (const HordeEventCompleteReportId id : ids)
        for (const InventoryGiveInfo& info : rules.GetCompleteReport(id).infos)
            all.Add({info.originalEntityRef, info.originalCount, info.appliedItems.Clone(), info.isSubstituted});
    co_await _showReward(_config->lidClaimRewardWindowCaption, all);
    for (const HordeEventCompleteReportId id : ids) _model->ClaimCompleteEventReport(id);
}

Async<> HordeEventService::ShowReport(HordeEventCompleteReportId id) {
    const InventoryGiveReport& report = _model->rules.GetCompleteReport(id);
    const Ref<HordeEventRef> event = _model->rules.GetCompleteReportEventRef(id);
    switch (_model->rules.GetCompleteReportType(id)) {
        using enum HordeEventCompleteReportType;
    case CurrencyExchange: co_await _showExchangeResult(event, report); break;
    case Milestones: co_await _showReward(_config->lidClaimRewardWindowCaption, report); break;
    case EventComplete: co_await _showRewardClaimed(event, report); break;
    default: throw ArgumentOutOfRangeException("type");
    }
    _model->ClaimCompleteEventReport(id);
}

Async<> HordeEventService::ShowStatus(HordeEventId id) {
    const HordeEventStatus status = _model->rules.GetStatus(id);
    const bool isLastCall = status == HordeEventStatus::LastCall;
    co_await (isLastCall ? _showLastCall(id, {}) : _showStartPopup(id, {}));
    // The event may have moved on, or ended, while the dialog was open.
    if (!_model->rules.GetActiveEvents().Contains(id) || _model->rules.GetStatus(id) != status) co_return;
    _model->MarkStatusAsShown(id);
    if (isLastCall) _notifications->StartEscalatedTracking(); // the final rank comes as a notification
}

} // namespace Kvd::Features::HordeEvent::Presentation
