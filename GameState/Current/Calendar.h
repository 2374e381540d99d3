#pragma once
#include "Current/Forward.h"

namespace Kvd::Meta::Rules {

// What the save knows of a device that may show wrong dates.
struct ClockState {
    DateTime previousTime = DateTime::UnixEpoch; // of the last command before this session
    DateTime latestTime = DateTime::UnixEpoch;   // that a session has begun or ended at
    DateTime jumpTime = DateTime::UnixEpoch;     // when the date last went back, or far ahead: the new one
};

// Something that the player was given for a time; or dates that sessions have shown without a jump between them, which
// are followed by what he was given then.
struct PaidTimeState {
    Ref<EntityRef> itemRef;
    DateTime startTime;
    TimeSpan length;
    bool isDates = false;
};

// A season or event that the player has been in, as he left it.
struct VisitedPeriodState {
    Ref<EntityRef> eventRef;
    DateTime activationTime; // lies within the period
    DateTime lastSeenTime = DateTime::UnixEpoch;
    bool premiumPurchased = false;
    DateTime premiumSource = DateTime::UnixEpoch; // lies within the other period that the premium is from or for
    int64_t points = 0;
    int64_t energy = 0;
    int64_t exchangedCoins = 0;                // for which the end of the event has paid
    List<int32_t> commonClaims, premiumClaims; // the milestones whose rewards he has got
    bool isRankRewardClaimed = false;
};

} // namespace Kvd::Meta::Rules
