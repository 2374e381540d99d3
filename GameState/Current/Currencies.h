#pragma once
#include "Current/Forward.h"
#include "Records/Forward/Items.h"

namespace Kvd::Features::Currency::State {

struct CurrencyState {
    Ref<CurrencyRef> currencyRef;
    int64_t count = 0;
    DateTime startTime;
};

} // namespace Kvd::Features::Currency::State

namespace Kvd::Currency::Rules {

struct CurrencyTrackerState {
    Ref<CurrencyRef> currencyRef;
    int64_t spentCount = 0;
    int64_t receivedCount = 0;
};

} // namespace Kvd::Currency::Rules
