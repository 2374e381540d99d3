#pragma once
#include "Current/Forward.h"

namespace Kvd::Meta::Rules {

// What the save keeps about the device's clock, which may be wrong.
struct ClockState {
    DateTime jumpTime = DateTime::UnixEpoch; // the date to which it was last set back
};

// A season or event that the player has been in, as he left it.
struct VisitedPeriodState {
    Ref<EntityRef> eventRef;
    DateTime activationTime; // lies within the period
    bool premiumPurchased = false;
    int64_t points = 0;
    int64_t energy = 0;
    List<int32_t> commonClaims, premiumClaims; // the milestones whose rewards he has got
    bool isRankRewardClaimed = false;
};

} // namespace Kvd::Meta::Rules
