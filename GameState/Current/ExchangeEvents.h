#pragma once
#include "Current/Forward.h"
#include "Current/InventoryReports.h"
#include "Records/Forward/Conditions.h"
#include "Records/Forward/Events.h"

namespace Kvd::ExchangeEvents::Rules {

struct ExchangeEventState {
    Ref<ExchangeEventRef> eventRef;
    DateTime lastPopupShowTime;
    int32_t popupShowCount = 0;
    ExchangeEventStatus status{};
    bool isStatusClaimed = false;
    std::shared_ptr<Task> statusCompleteTask;
    DateTime activationTime;
};

// What the end of an event gave, until it was shown.
struct ExchangeEventCompleteReportState {
    std::shared_ptr<InventoryGiveReport> report = std::make_shared<InventoryGiveReport>();
};

} // namespace Kvd::ExchangeEvents::Rules
