#include "Current/BattlePass.h"

#include "Types/Describe.h"

namespace Kvd::BattlePass::Rules {

DESCRIBE(BattlePassState, FIELDS(battlePassRef, activationTime, isExpired, premiumPurchased, isStartupDialogShown))
DESCRIBE(BattlePassMilestoneState, FIELDS(passId, index, isCommonRewardClaimed, isPremiumRewardClaimed))
DESCRIBE(BattlePassCompleteState, FIELDS(battlePassRef, report))

} // namespace Kvd::BattlePass::Rules
