#pragma once
#include "Regions/RegionGameplayStatisticsRules.h"
#include "Regions/RegionsRules.h"
#include "Rules/Command.h"

namespace Kvd::Feature::Regions::Model {

class RegionsModel final : public FeatureModel<RegionsRules, "regions"> {
public:
    using FeatureModel::FeatureModel;

    bool canClaimAnyRewardBox() const {
        return std::ranges::any_of(rules.GetOrderedCampaignActs(), [this](Ref<CampaignActRef> act) {
            return std::ranges::any_of(act->rewardBoxes, [this](auto box) { return rules.CanClaim(box); });
        });
    }

    // The running values of the regions' objectives; `rules.finished` has the finished ones.
    const RegionGameplayStatisticsRules& statistics = meta.rules.Get<RegionGameplayStatisticsRules>();

    COMMAND(RegisterFanfareShown, actRef);
    COMMAND(SelectRegion, regionRef);
    COMMAND(Claim, boxRef);
};

} // namespace Kvd::Feature::Regions::Model

using Kvd::Feature::Regions::Model::RegionsModel;
