#pragma once
#include "Records/InventoryRewards.h"
#include "Records/Sorters.h"

enum class EquipmentFusionComparisonOperator : int32_t {
    LessThan,
    LessThanOrEqual,
    Equal,
    NotEqual,
    GreaterThanOrEqual,
    GreaterThan
};

enum class EquipmentFusionComparisonType : int32_t { Grade, Rarity, FusionLevel };

namespace Kvd::Features::Equipment::Reference {

struct EquipmentUpgradeStepRef : EntityRef {
    InventoryRewards downgradeReward;
    InventoryRewards downgradeToZeroReward;
    int32_t level = 0;
    InventoryItemsPrice price;
    String tag;
};

struct EquipmentFusionStepRef : EntityRef {
    float baseCoeff = 0;
    List<Ref<EquipmentFusionComponentMatchRuleRef>> fuseComponentsPattern;
    float levelCoeff = 0;
    String marker;
    int32_t order = 0;
    String pathTag;
    Ref<EquipmentRarityGroupRef> rarity;
};

struct EquipmentFusionLevelCapStepRef : EntitySorterRef {
    int32_t levelCap = 0;
    int32_t order = 0;
    String pathTag;
};

struct EquipmentFusionComponentMatchRuleRef : EntityRef {};

struct EquipmentFusionMatchItemRef : EquipmentFusionComponentMatchRuleRef {};

struct EquipmentFusionMatchCategoryRef : EquipmentFusionComponentMatchRuleRef {};

struct EquipmentFusionAndGroupMatchRuleRef : EquipmentFusionComponentMatchRuleRef {
    List<Ref<EquipmentFusionComponentMatchRuleRef>> subRules;
};

struct EquipmentFusionOrGroupMatchRuleRef : EquipmentFusionComponentMatchRuleRef {
    List<Ref<EquipmentFusionComponentMatchRuleRef>> subRules;
};

struct EquipmentFusionNotMatchRuleRef : EquipmentFusionComponentMatchRuleRef {
    Ref<EquipmentFusionComponentMatchRuleRef> rule;
};

struct EquipmentFusionComparisonRef : EquipmentFusionComponentMatchRuleRef {
    EquipmentFusionComparisonOperator op{};
    EquipmentFusionComparisonType type{};
    int32_t value = 0;
};

} // namespace Kvd::Features::Equipment::Reference
