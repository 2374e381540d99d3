#pragma once
#include "Records/Forward.h"

namespace Kvd::Features::Leaderboards::Reference {

enum class ScoreOrdering : int32_t { HighestToLowest, LowestToHighest };

struct LeaderboardRef : EntityRef {
    Ref<ConditionRef> addToLeaderboardConditionRef;
    List<Ref<LeaderboardSegmentationRef>> bracketSegmentationRefList;
    int32_t bracketSize = 0;
    String displayNameLid;
    DateTime endTime;
    TimeSpan localCacheLifetime;
    int32_t maxRank = 0;
    int32_t maxVisibleRank = 0;
    ScoreOrdering scoreOrdering{};
    DateTime startTime;
};

struct LeaderboardSegmentationRef : EntityRef {
    Ref<ConditionRef> conditionRef;
    int32_t order = 0;
};

} // namespace Kvd::Features::Leaderboards::Reference
