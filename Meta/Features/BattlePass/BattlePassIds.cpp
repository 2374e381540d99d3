#include "BattlePass/BattlePassIds.h"

#include "Types/Describe.h"

namespace Kvd::BattlePass::Rules {

DESCRIBE(BattlePassMilestoneRefId, FIELDS(passId, index))
DESCRIBE(BattlePassRewardId, FIELDS(milestoneRefId, isPremium, index))

} // namespace Kvd::BattlePass::Rules
