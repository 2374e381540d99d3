#pragma once
#include "Current/Forward.h"
#include "Current/InventoryReports.h"
#include "Records/Forward/Events.h"

namespace Kvd::BattlePass::Rules {

struct BattlePassState {
    Ref<BattlePassRef> battlePassRef;
    DateTime activationTime;
    bool isExpired = false;
    bool premiumPurchased = false;
    bool isStartupDialogShown = false;
};

struct BattlePassMilestoneState {
    BattlePassId passId;
    int32_t index = 0;
    bool isCommonRewardClaimed = false;
    bool isPremiumRewardClaimed = false;
};

// What the end of a pass gave, until it was shown.
struct BattlePassCompleteState {
    Ref<BattlePassRef> battlePassRef;
    std::shared_ptr<InventoryGiveReport> report = std::make_shared<InventoryGiveReport>();
};

} // namespace Kvd::BattlePass::Rules
