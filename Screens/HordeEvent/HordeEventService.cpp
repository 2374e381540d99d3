#include "Screens/HordeEvent/HordeEventService.h"

namespace Kvd::Features::HordeEvent::Presentation {

Async<> HordeEventService::ShowPending() {
    _isShowing = true;
    const Disposable showing([this] { _isShowing = false; });
    const HordeEventRules& rules = _model->rules;
    for (const HordeEventCompleteReportId id : rules.GetCompleteReportIds()) co_await ShowReport(id);
    for (const HordeEventId id : rules.GetActiveEvents())
        if (rules.GetActiveEvents().Contains(id) && !rules.IsStatusShown(id) && MayShowStatus(id))
            co_await ShowStatus(id);
}

bool HordeEventService::MayShowStatus(HordeEventId id) const {
    if (!_model->rules.IsInLastCallState(id)) return _invitations->TryOpen();
    const bool concernsPlayer = _model->rules.GetTotalProgress(id) > 0;
    return concernsPlayer || !_invitations->areWaiting();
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
