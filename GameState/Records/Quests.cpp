#include "Records/Quests.h"

#include "Types/Describe.h"

namespace Kvd::Quests::Reference {

DESCRIBE(QuestRef, BASE(EntityRef) FIELDS(actionButtonColor, actionButtonIcon, actionRef, activateCondition,
                       autoclaimOnRemove, completeTask, descriptionColor, expireTask, lidActionButtonCaption,
                       lidDescription, order, pinned, poolRef, removeTask, rewards, rewardsEntitySorterRef, startTask,
                       stopProgressOnComplete, uiProgressDivider) PROPERTIES(ToString))
DESCRIBE(QuestPoolRef, BASE(EntityRef) FIELDS(iconBackground, iconForeground, isSequental, lidName, maxQuestsCount,
                           order, poolGroupRef, quests, questsSorterRef))
DESCRIBE(QuestPoolsGroupRef, BASE(EntityRef) FIELDS(grouped, order, pools))
DESCRIBE(QuestsConfigRef, BASE(LockableFeatureConfigRef) FIELDS(lidFeatureLockedHint, poolsEntitySorterRef))

} // namespace Kvd::Quests::Reference
