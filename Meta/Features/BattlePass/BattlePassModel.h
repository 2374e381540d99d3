#pragma once
#include "BattlePass/BattlePassRules.h"
#include "Rules/Command.h"

namespace Kvd::BattlePass::Model {

class BattlePassModel final : public FeatureModel<BattlePassRules, "battlePass"> {
public:
    using FeatureModel::FeatureModel;

    COMMAND(ClaimReward, rewardId);
    COMMAND(ClaimAllRewards, id);
    COMMAND(Cheat_CompleteBattlePass, id);
    COMMAND(SetStartupDialogIsShown, id);
    COMMAND(ClaimBattlePassComplete, bpCompleteId);
};

} // namespace Kvd::BattlePass::Model

using Kvd::BattlePass::Model::BattlePassModel;
