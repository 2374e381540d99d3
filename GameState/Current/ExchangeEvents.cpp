#include "Current/ExchangeEvents.h"

#include "Types/Describe.h"

namespace Kvd::ExchangeEvents::Rules {

DESCRIBE(ExchangeEventState, FIELDS(eventRef, lastPopupShowTime, popupShowCount, status, isStatusClaimed,
                                 statusCompleteTask, activationTime) UNIQUE(eventRef))
DESCRIBE(ExchangeEventCompleteReportState, FIELDS(report))

} // namespace Kvd::ExchangeEvents::Rules
