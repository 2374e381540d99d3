#pragma once
#include "Records/Campaign.h"
#include "Rules/Conditions/ConditionRules.h"
#include "Text/Format.h"

// Returns the last region of a challenge's or an event's difficulty whose condition is met. Throws when there is none.
template<class Difficulty>
Ref<RegionRef> GetLastEnabledRegion(const Difficulty& difficulty, const ConditionRules& conditions) {
    for (int32_t i = difficulty.regionRefs.Count() - 1; i >= 0; i--)
        if (conditions.IsMet(difficulty.regionRefs[i]->enableCondition)) return difficulty.regionRefs[i];
    throw InvalidOperationException(Format("Can't find available region for event '{0}'", difficulty.id));
}
