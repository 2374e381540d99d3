/*
 * Describes leaderboards, the segments that divide their players, and the order of scores.
 */
#include "Records/Leaderboards.h"

#include "Types/Describe.h"

namespace Kvd::Features::Leaderboards::Reference {

// HighestToLowest is 0 and therefore the order of a leaderboard whose data names none.
DESCRIBE(ScoreOrdering, VALUES(HighestToLowest, LowestToHighest))

DESCRIBE(
    LeaderboardRef, BASE(EntityRef) FIELDS(addToLeaderboardConditionRef, bracketSegmentationRefList, bracketSize,
                        displayNameLid, endTime, localCacheLifetime, maxRank, maxVisibleRank, scoreOrdering, startTime))
DESCRIBE(LeaderboardSegmentationRef, BASE(EntityRef) FIELDS(conditionRef, order))

} // namespace Kvd::Features::Leaderboards::Reference
