#include "Current/Trials.h"

#include "Types/Describe.h"

namespace Kvd::Features::Trials::Rules {

DESCRIBE(TrialsChapterState, FIELDS(updateTask, chapterRef, bestPassedSector, selectedCollectionIndex, expired))
DESCRIBE(TrialsSectorState, FIELDS(rewardClaimed, parentChapterId, collectionIndex, elementalDamageTagRef))

} // namespace Kvd::Features::Trials::Rules
