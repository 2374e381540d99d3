#pragma once
#include "DailyBonus/DailyBonusRules.h"
#include "Rules/Command.h"

namespace Kvd::Features::DailyBonus::Model {

// What the player can do with the daily bonus.
class DailyBonusModel final : public FeatureModel<DailyBonusRules, "dailyBonus"> {
public:
    using FeatureModel::FeatureModel;

    // Is there something to claim?
    bool isBadgeVisible() const {
        return rules.CanClaimAnyDay() || rules.CanClaimAnyMilestone() || rules.CanClaimAnyDayBonus();
    }

    COMMAND(ClaimDay, dayId);
    COMMAND(ClaimMilestone, milestoneId);
    COMMAND(ClaimAllDays);
    COMMAND(ClaimBonusReward, dayId);
};

} // namespace Kvd::Features::DailyBonus::Model

using Kvd::Features::DailyBonus::Model::DailyBonusModel;
