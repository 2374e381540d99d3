#pragma once
#include "Types/Describe.h"

namespace Kvd::Mvvm {

// The item to which a view model wants a list to scroll. Each request counts anew, also to the same item; -1 is none.
struct ScrollTargetIndex {
    int32_t value = -1;
};
DESCRIBED(ScrollTargetIndex)

// Returns a new request, or the present one if it is for the same place and `forced` is false.
std::shared_ptr<ScrollTargetIndex> UpdateValue(
    std::shared_ptr<ScrollTargetIndex> current, int32_t value, bool forced = false);

} // namespace Kvd::Mvvm
