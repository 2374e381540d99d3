#pragma once
#include "Screens/ExchangeEvents/ExchangeEventViewModel.h"
#include "Screens/LiveEvents/ShowLiveEvents.h"

// What leads the player to the event's window.
namespace Kvd::ExchangeEvents::Presentation {

// Advertises an event. It closes by itself when the active phase ends.
class ExchangeEventPopupViewModel final : public Ibo::UI::RootDialog<>, public Mvvm::IVersioned {
public:
    ExchangeEventPopupViewModel(
        ExchangeEventId id, const ExchangeEventViewModelFactory& makeEvent, ShowExchangeEvent show)
        : exchangeEvent(makeEvent(id)), _showWindow(std::move(show)) {}

    int32_t version() const override { return exchangeEvent->version(); }
    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogsWithTopBar; }
    bool closeRequested() const override { return RootDialog::closeRequested() || !exchangeEvent->isActive(); }

    void ShowExchangeEventWindow();

    const std::shared_ptr<ExchangeEventViewModel> exchangeEvent;

private:
    ShowExchangeEvent _showWindow;
};
DESCRIBED(ExchangeEventPopupViewModel)

using ExchangeEventPopupViewModelFactory = ViewModelFactory<ExchangeEventPopupViewModel, ExchangeEventId>;

// The event's place on the landing screen, which is empty while no event runs.
class LandingExchangeEventViewModel final : public Mvvm::IVersioned {
public:
    LandingExchangeEventViewModel(
        std::shared_ptr<ExchangeEventsModel> model, ExchangeEventViewModelFactory makeEvent, ::ShowExchangeEvent show);

    int32_t version() const override { return _model->version(); }

    std::shared_ptr<ExchangeEventViewModel> exchangeEvent() const { return _event.value(); }
    void ShowExchangeEvent() const;

private:
    std::shared_ptr<ExchangeEventsModel> _model;
    ::ShowExchangeEvent _showWindow;
    const CachedChild<ExchangeEventViewModel> _event;
};
DESCRIBED(LandingExchangeEventViewModel)

} // namespace Kvd::ExchangeEvents::Presentation
