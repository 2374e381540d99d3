#include "Records/GameFlow.h"

#include "Types/Describe.h"

namespace Kvd::Features::Gameplay {

DESCRIBE(GameResultStatus, VALUES(Win, Loose, Saved, Abandoned))

} // namespace Kvd::Features::Gameplay

namespace Kvd::GameFlow::Reference {

DESCRIBE(ExtraRewardConfigBaseRef, BASE(EntityRef) FIELDS(coef, itemsToGive))
DESCRIBE(ExtraMatchRewardConfigBaseRef, BASE(ExtraRewardConfigBaseRef) FIELDS(availableForStatuses))
DESCRIBE(ExtraMatchRewardConditionConfigRef, BASE(ExtraMatchRewardConfigBaseRef) FIELDS(condition))
DESCRIBE(ExtraMatchRewardProductConfigRef, BASE(ExtraMatchRewardConfigBaseRef) FIELDS(storeProduct))
DESCRIBE(ExtraMatchRewardRef, BASE(InventoryRef) FIELDS(rewardConfigRef))
DESCRIBE(GameFlowConfigRef, BASE(EntityRef) FIELDS(adsExtraReward, conditionExtraReward))

} // namespace Kvd::GameFlow::Reference
