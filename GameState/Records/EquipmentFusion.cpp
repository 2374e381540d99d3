/*
 * Lists the fields of the upgrade and fusion steps and of the rules that choose pieces for a
 * fusion. And, Or and Not rules refer to other rules by their common base, so they nest into
 * larger ones.
 */
#include "Records/EquipmentFusion.h"

#include "Types/Describe.h"

// Both enums are global, so they are described before the namespace opens.
DESCRIBE(EquipmentFusionComparisonOperator,
    VALUES(LessThan, LessThanOrEqual, Equal, NotEqual, GreaterThanOrEqual, GreaterThan))
DESCRIBE(EquipmentFusionComparisonType, VALUES(Grade, Rarity, FusionLevel))

namespace Kvd::Features::Equipment::Reference {

// The item and category rules have no fields: the type alone says what is matched.
DESCRIBE(EquipmentUpgradeStepRef, BASE(EntityRef) FIELDS(downgradeReward, downgradeToZeroReward, level, price, tag))
DESCRIBE(EquipmentFusionStepRef,
    BASE(EntityRef) FIELDS(baseCoeff, fuseComponentsPattern, levelCoeff, marker, order, pathTag, rarity))
DESCRIBE(EquipmentFusionLevelCapStepRef, BASE(EntitySorterRef) FIELDS(levelCap, order, pathTag))
DESCRIBE(EquipmentFusionComponentMatchRuleRef, BASE(EntityRef))
DESCRIBE(EquipmentFusionMatchItemRef, BASE(EquipmentFusionComponentMatchRuleRef))
DESCRIBE(EquipmentFusionMatchCategoryRef, BASE(EquipmentFusionComponentMatchRuleRef))
DESCRIBE(EquipmentFusionAndGroupMatchRuleRef, BASE(EquipmentFusionComponentMatchRuleRef) FIELDS(subRules))
DESCRIBE(EquipmentFusionOrGroupMatchRuleRef, BASE(EquipmentFusionComponentMatchRuleRef) FIELDS(subRules))
DESCRIBE(EquipmentFusionNotMatchRuleRef, BASE(EquipmentFusionComponentMatchRuleRef) FIELDS(rule))
DESCRIBE(EquipmentFusionComparisonRef, BASE(EquipmentFusionComponentMatchRuleRef) FIELDS(op, type, value))

} // namespace Kvd::Features::Equipment::Reference
