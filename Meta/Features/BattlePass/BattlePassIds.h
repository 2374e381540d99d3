#pragma once
#include "Current/Forward.h"

namespace Kvd::BattlePass::Rules {

// Each index is a position in a list of the pass's record.

struct BattlePassMilestoneRefId {
    BattlePassId passId;
    int32_t index = 0;

    friend bool operator==(const BattlePassMilestoneRefId&, const BattlePassMilestoneRefId&) = default;
};
DESCRIBED(BattlePassMilestoneRefId)

// One item on the common or the premium track of a milestone. A claim always takes the whole track.
struct BattlePassRewardId {
    BattlePassMilestoneRefId milestoneRefId;
    bool isPremium = false;
    int32_t index = 0;

    friend bool operator==(const BattlePassRewardId&, const BattlePassRewardId&) = default;
};
DESCRIBED(BattlePassRewardId)

struct BattlePassPremiumBoostId {
    BattlePassId passId;
    int32_t index = 0;

    friend bool operator==(const BattlePassPremiumBoostId&, const BattlePassPremiumBoostId&) = default;
};

struct BattlePassLevelBoostId {
    BattlePassId passId;
    int32_t index = 0;

    friend bool operator==(const BattlePassLevelBoostId&, const BattlePassLevelBoostId&) = default;
};

} // namespace Kvd::BattlePass::Rules

using Kvd::BattlePass::Rules::BattlePassLevelBoostId;
using Kvd::BattlePass::Rules::BattlePassMilestoneRefId;
using Kvd::BattlePass::Rules::BattlePassPremiumBoostId;
using Kvd::BattlePass::Rules::BattlePassRewardId;
