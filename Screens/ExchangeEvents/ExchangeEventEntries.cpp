/*
 * Leads from the popup and from the landing screen to the event's window, in both cases on its
 * quests tab. The popup is tied to one event by id, while the landing entry looks up the first
 * event of the model and may have none.
 */
#include "Screens/ExchangeEvents/ExchangeEventEntries.h"

#include "Screens/LiveEvents/FirstOf.h"

namespace Kvd::ExchangeEvents::Presentation {

DESCRIBE(ExchangeEventPopupViewModel, INTERFACES(Ibo::UI::IRootDialogNoRxViewModel, Mvvm::IVersioned)
                                          PROPERTIES(exchangeEvent) ACTIONS(ShowExchangeEventWindow))
DESCRIBE(LandingExchangeEventViewModel, BASE(Mvvm::IVersioned) PROPERTIES(exchangeEvent) ACTIONS(ShowExchangeEvent))

void ExchangeEventPopupViewModel::ShowExchangeEventWindow() {
    // Detach gives up the result of the call, so the popup goes on to close itself.
    _showWindow(exchangeEvent->exchangeEventId, ExchangeEventWindowTab::Quests, {}).Detach();
    Close();
}

LandingExchangeEventViewModel::LandingExchangeEventViewModel(
    std::shared_ptr<ExchangeEventsModel> model, ExchangeEventViewModelFactory makeEvent, ::ShowExchangeEvent show)
    : _model(std::move(model)), _showWindow(std::move(show)),
      _event([this] { return FirstOf(_model->rules.GetAllEvents()); },
          [make = std::move(makeEvent)](std::optional<ExchangeEventId> id) { return id ? make(*id) : nullptr; },
          _model) {}

void LandingExchangeEventViewModel::ShowExchangeEvent() const {
    // Without an event there is nothing to open, and a tap has no effect.
    if (const auto event = exchangeEvent())
        _showWindow(event->exchangeEventId, ExchangeEventWindowTab::Quests, {}).Detach();
}

} // namespace Kvd::ExchangeEvents::Presentation
