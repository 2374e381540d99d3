#pragma once
#include "Screens/LiveEvents/ShowLiveEvents.h"

// The event's smaller dialogs. Each task completes when its dialog has closed.
namespace Kvd::ExchangeEvents::Presentation {

struct ShowExchangeEventPopup : std::function<Async<>(ExchangeEventId id, CancellationToken token)> {
    using function::function;
};

struct ShowExchangeEventRules : std::function<Async<>(ExchangeEventId id, CancellationToken token)> {
    using function::function;
};

struct ShowExchangeEventLastCall : std::function<Async<>(ExchangeEventId id, CancellationToken token)> {
    using function::function;
};

struct ShowExchangeEventEnd : std::function<Async<>(CancellationToken token)> {
    using function::function;
};

} // namespace Kvd::ExchangeEvents::Presentation
