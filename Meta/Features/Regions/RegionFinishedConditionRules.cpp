#include "Regions/RegionFinishedConditionRules.h"

#include "Records/Campaign.h"

namespace Kvd::Features::Regions::GameplayStatistics::Rules {

static uint32_t BitOf(const RegionConditionRef& condition) { return 1u << (condition.index & 31); }

bool RegionFinishedConditionRules::IsFinished(Ref<RegionConditionRef> condition) const {
    return MaskOf(condition->regionRef) & BitOf(*condition);
}

int32_t RegionFinishedConditionRules::GetFinishedConditionsCount(Ref<CampaignActRef> act) const {
    int32_t count = 0;
    for (const Ref<RegionRef> region : act->regions) count += GetFinishedConditionsCount(region);
    return count;
}

void RegionFinishedConditionRules::SetFinished(Ref<RegionConditionRef> condition) {
    auto row = _masks.GetOrAdd(&RegionConditionFinishedState::regionRef, condition->regionRef);
    row.Set(&RegionConditionFinishedState::finishedBitMask, row->finishedBitMask | BitOf(*condition));
    _rules.analytics->LogRegionConditionCompleted(condition);
}

void RegionFinishedConditionRules::CompleteConditions(Ref<RegionRef> region, int32_t count) {
    for (const Ref<RegionConditionRef> condition : region->conditions) {
        if (IsFinished(condition)) continue;
        SetFinished(condition);
        if (--count == 0) return;
    }
}

} // namespace Kvd::Features::Regions::GameplayStatistics::Rules
