#pragma once
#include "HordeEvent/HordeEventRules.h"
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"

// The event's smaller dialogs. Each task completes when its dialog has closed.
namespace Kvd::Features::HordeEvent::Presentation {

struct ShowHordeEventStartPopup : std::function<Async<>(HordeEventId id, CancellationToken token)> {
    using function::function;
};

struct ShowHordeEventLastCall : std::function<Async<>(HordeEventId id, CancellationToken token)> {
    using function::function;
};

// Shows what the leftover event currency was exchanged for.
struct ShowHordeEventPointsExchangeResult
    : std::function<Async<>(Ref<HordeEventRef> event, const InventoryGiveReport& report)> {
    using function::function;
};

// Shows the reward for the final rank.
struct ShowHordeEventRewardClaimed
    : std::function<Async<>(Ref<HordeEventRef> event, const InventoryGiveReport& report)> {
    using function::function;
};

} // namespace Kvd::Features::HordeEvent::Presentation
