#include "Current/Leaderboards.h"

#include "Types/Describe.h"

namespace Kvd::Features::Leaderboards::Rules {

DESCRIBE(LeaderboardRoomId, FIELDS(name, partition))
DESCRIBE(LeaderboardState, FIELDS(leaderboardRef, segmentationRef, roomId, score) UNIQUE(leaderboardRef))

} // namespace Kvd::Features::Leaderboards::Rules
