#include "Current/Challenges.h"

#include "Types/Describe.h"

namespace Kvd::Challenge::Rules {

DESCRIBE(ChallengeState, FIELDS(expireTask, currentDifficultyId, isExpired, challengeRef, tryCount))
DESCRIBE(ChallengeDifficultyState,
    FIELDS(isClaimed, isCompleted, isUnlocked, mutators, regionRef, challengeId, difficultyRef, elementalDamageTagRef))
DESCRIBE(ChallengeTrackerState, FIELDS(challengeRef, timesStarted, timesWon, roomsCleared) UNIQUE(challengeRef))
DESCRIBE(ChallengeDifficultyTrackerState, FIELDS(difficultyRef, timesStarted, timesWon) UNIQUE(difficultyRef))

} // namespace Kvd::Challenge::Rules
