#include "Screens/ExchangeEvents/ExchangeEventsService.h"

namespace Kvd::ExchangeEvents::Presentation {

Async<> ExchangeEventsService::ShowPending() {
    _isShowing = true;
    const Disposable showing([this] { _isShowing = false; });
    const ExchangeEventsRules& rules = _model->rules;
    for (const ExchangeEventCompleteReportId id : rules.GetCompleteReportIds()) co_await ShowEnd(id);
    for (const ExchangeEventId id : rules.GetAllEvents()) {
        if (rules.IsLastCall(id) && !rules.IsStatusShown(id)) {
            const bool concernsPlayer = rules.GetExchangeCurrencyCount(id) > 0;
            if (concernsPlayer || !_invitations->areWaiting()) co_await ShowLastCall(id);
        } else if (rules.CanShowPopup(id) && _invitations->TryOpen()) {
            _model->OnPopupShown(id);
            // The command also updates the rules, which may find that the event has ended.
            if (rules.IsActive(id)) co_await _showPopup(id, _lifetime.Token());
        }
    }
}

Async<> ExchangeEventsService::ShowEnd(ExchangeEventCompleteReportId id) const {
    co_await _showEnd(_lifetime.Token());
    co_await _showReward(_config->completeRewardTitle, _model->rules.GetCompleteReport(id));
    _model->ClaimCompleteRewardsReport(id);
}

Async<> ExchangeEventsService::ShowLastCall(ExchangeEventId id) const {
    co_await _showLastCall(id, _lifetime.Token());
    if (!_model->rules.IsLastCall(id)) co_return; // it has ended while the dialog was open
    _model->MarkStatusAsShown(id);
    if (!_model->rules.IsLastCall(id)) co_return;
    co_await _showWindow(id, ExchangeEventWindowTab::Quests, _lifetime.Token());
}

} // namespace Kvd::ExchangeEvents::Presentation
