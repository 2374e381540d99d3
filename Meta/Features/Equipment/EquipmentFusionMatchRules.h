#pragma once
#include "Current/Equipment.h"
#include "Rules/ByClass.h"

namespace Kvd::Features::Equipment::Rules {

// Evaluates the rule records that say which items can serve as components of a fusion.
class EquipmentFusionMatchRules {
public:
    EquipmentFusionMatchRules();
    EquipmentFusionMatchRules(const EquipmentFusionMatchRules&) = delete;

    // Throws for a class of rule without a handler.
    bool IsMatched(const EquipmentItemState& target, const EquipmentItemState& component,
        Ref<EquipmentFusionComponentMatchRuleRef> rule) const;

private:
    using Item = EquipmentItemState;

    template<class T, class F> void Add(F isMatched);

    Kvd::Meta::ByClass<std::function<bool(const Item&, const Item&, const EquipmentFusionComponentMatchRuleRef&)>>
        _handlers;
    mutable int32_t _depth = 0;
};

} // namespace Kvd::Features::Equipment::Rules

using Kvd::Features::Equipment::Rules::EquipmentFusionMatchRules;
