#pragma once
#include "Records/Forward/Conditions.h"
#include "Records/Forward/Events.h"

namespace Kvd::Features::Leaderboards::Reference {

enum class ScoreOrdering : int32_t { HighestToLowest, LowestToHighest };

// Times are UTC.
struct LeaderboardRef : EntityRef {
    Ref<ConditionRef> addToLeaderboardConditionRef;
    List<Ref<LeaderboardSegmentationRef>> bracketSegmentationRefList; // the first whose condition is met
    int32_t bracketSize = 0;                                          // players on one board
    String displayNameLid;
    DateTime endTime;
    TimeSpan localCacheLifetime; // time for which a fetched page is shown again
    int32_t maxRank = 0;
    int32_t maxVisibleRank = 0;
    ScoreOrdering scoreOrdering{};
    DateTime startTime;
};

// Players who are compared with each other.
struct LeaderboardSegmentationRef : EntityRef {
    Ref<ConditionRef> conditionRef;
    int32_t order = 0;
};

} // namespace Kvd::Features::Leaderboards::Reference
