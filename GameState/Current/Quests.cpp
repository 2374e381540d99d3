#include "Current/Quests.h"

#include "Types/Describe.h"

namespace Kvd::Quests::Rules {

DESCRIBE(QuestStatus, VALUES(Pending, Started, Completed, Claimed, Expired))
DESCRIBE(QuestState, FIELDS(questRef, status, startTask, completeTask, expireTask, removeTask, progressCurrentValue,
                         progressTargetValue) UNIQUE(questRef))
DESCRIBE(QuestTrackerState, FIELDS(questRef, timesCompleted, timesClaimed) UNIQUE(questRef))

} // namespace Kvd::Quests::Rules
