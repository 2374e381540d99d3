#pragma once
#include "DailyBonus/DailyBonusRules.h"
#include "Rules/Command.h"

namespace Kvd::Features::DailyBonus::Model {

// The commands of the daily bonus.
class DailyBonusModel final : public FeatureModel<DailyBonusRules, "dailyBonus"> {
public:
    using FeatureModel::FeatureModel;

    // Returns whether any day, bonus reward or milestone can be claimed.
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
