#include "Current/Currencies.h"

#include "Types/Describe.h"

namespace Kvd::Features::Currency::State {

DESCRIBE(CurrencyState, FIELDS(currencyRef, count, startTime) UNIQUE(currencyRef))

} // namespace Kvd::Features::Currency::State

namespace Kvd::Currency::Rules {

DESCRIBE(CurrencyTrackerState, FIELDS(currencyRef, spentCount, receivedCount) UNIQUE(currencyRef))

} // namespace Kvd::Currency::Rules
