#pragma once
#include "Current/Campaign.h"
#include "Rules/PlayRules.h"

namespace Kvd::Features::Regions::GameplayStatistics::Rules {

// Which objectives of the regions are finished. A finished objective stays finished.
class RegionFinishedConditionRules {
public:
    explicit RegionFinishedConditionRules(PlayRules& rules) : _rules(rules), _masks(rules.state) {}

    bool IsFinished(Ref<RegionConditionRef> condition) const;
    int32_t GetFinishedConditionsCount(Ref<RegionRef> region) const { return std::popcount(MaskOf(region)); }
    int32_t GetFinishedConditionsCount(Ref<CampaignActRef> act) const;

    void SetFinished(Ref<RegionConditionRef> condition);
    // Finishes the first `count` open objectives, or all of them for a count below 1.
    void CompleteConditions(Ref<RegionRef> region, int32_t count);

private:
    uint32_t MaskOf(Ref<RegionRef> region) const {
        return _masks.GetOrDefault(&RegionConditionFinishedState::regionRef, region).finishedBitMask;
    }

    PlayRules& _rules;
    TrackedTable<RegionConditionFinishedState> _masks;
};

} // namespace Kvd::Features::Regions::GameplayStatistics::Rules

using Kvd::Features::Regions::GameplayStatistics::Rules::RegionFinishedConditionRules;
