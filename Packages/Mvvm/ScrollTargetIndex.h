#pragma once
#include "Types/Describe.h"

namespace Kvd::Mvvm {

// The item to which a view model wants a list to scroll. Each request counts anew, also to the same item; -1 is none.
struct ScrollTargetIndex {
    int32_t value = -1;
};
DESCRIBED(ScrollTargetIndex)

// A new request, or the present one when it is for the same place; unless that is to be asked for again.
std::shared_ptr<ScrollTargetIndex> UpdateValue(
    std::shared_ptr<ScrollTargetIndex> current, int32_t value, bool forced = false);

} // namespace Kvd::Mvvm
