#include "Current/HordeEvents.h"

#include "Types/Describe.h"

namespace Kvd::Features::HordeEvent::Rules {

DESCRIBE(HordeEventState,
    FIELDS(eventRef, activationTime, premiumPurchased, currentWinStreak, winStreakResetTime, finalRankInLeaderboard,
        status, isStatusClaimed, isRewardForEventClaimed, rewardsClaimDeadlineTime, pendingPointsForBattlePass, matchId,
        mostDifficultRegionStarted, greatestDifficultyStarted) UNIQUE(eventRef))
DESCRIBE(HordeEventMilestoneState, FIELDS(milestoneRef, eventId, commonRewardClaimed, premiumRewardClaimed))
DESCRIBE(HordeEventRunTrackerState,
    FIELDS(eventRef, difficultyRef, gamesAbandoned, winStreak, winTotal, loseStreak, loseTotal))
DESCRIBE(HordeEventCompleteReportType, VALUES(CurrencyExchange, Milestones, EventComplete))
DESCRIBE(HordeEventCompleteReportState, FIELDS(report, eventRef, type))

} // namespace Kvd::Features::HordeEvent::Rules
