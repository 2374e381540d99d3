#pragma once
#include "Current/Forward.h"
#include "Records/Forward/Events.h"

namespace Kvd::Features::Leaderboards::Rules {

// Identifies one of the rooms that a leaderboard's players are spread over.
struct LeaderboardRoomId {
    String name;
    int64_t partition = 0;

    friend bool operator==(const LeaderboardRoomId&, const LeaderboardRoomId&) = default;
};
DESCRIBED(LeaderboardRoomId)

struct LeaderboardState {
    Ref<LeaderboardRef> leaderboardRef;
    Ref<LeaderboardSegmentationRef> segmentationRef;
    std::optional<LeaderboardRoomId> roomId; // only the server's state has it
    int64_t score = 0;
};

} // namespace Kvd::Features::Leaderboards::Rules

using Kvd::Features::Leaderboards::Rules::LeaderboardRoomId;
