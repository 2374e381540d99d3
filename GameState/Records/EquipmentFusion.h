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
    InventoryRewards downgradeToZeroReward; // given when an item of this level goes back to the first one
    int32_t level = 0;
    InventoryItemsPrice price; // price of the next level
    String tag;
};

struct EquipmentFusionStepRef : EntityRef {
    float baseCoeff = 0; // factor of the base value of each stat
    List<Ref<EquipmentFusionComponentMatchRuleRef>>
        fuseComponentsPattern; // what the next step takes, a rule for each piece; empty at the end
    float levelCoeff = 0;      // factor of what each level of upgrade adds
    String marker;
    int32_t order = 0;
    String pathTag;
    Ref<EquipmentRarityGroupRef> rarity;
};

// Not used by the game.
struct EquipmentFusionLevelCapStepRef : EntitySorterRef {
    int32_t levelCap = 0;
    int32_t order = 0;
    String pathTag;
};

// Decides whether a piece can be taken for a fusion.
struct EquipmentFusionComponentMatchRuleRef : EntityRef {};

// Accepts the same item as the one that is fused.
struct EquipmentFusionMatchItemRef : EquipmentFusionComponentMatchRuleRef {};

// Accepts items of the same category.
struct EquipmentFusionMatchCategoryRef : EquipmentFusionComponentMatchRuleRef {};

// Accepts what all of the rules accept; with no rules, everything.
struct EquipmentFusionAndGroupMatchRuleRef : EquipmentFusionComponentMatchRuleRef {
    List<Ref<EquipmentFusionComponentMatchRuleRef>> subRules;
};

// Accepts what any of the rules accepts.
struct EquipmentFusionOrGroupMatchRuleRef : EquipmentFusionComponentMatchRuleRef {
    List<Ref<EquipmentFusionComponentMatchRuleRef>> subRules;
};

struct EquipmentFusionNotMatchRuleRef : EquipmentFusionComponentMatchRuleRef {
    Ref<EquipmentFusionComponentMatchRuleRef> rule;
};

// Compares the item that is fused with the other piece.
struct EquipmentFusionComparisonRef : EquipmentFusionComponentMatchRuleRef {
    EquipmentFusionComparisonOperator op{};
    EquipmentFusionComparisonType type{};
    int32_t value = 0; // number that is added to the grade, rarity or level of the other piece
};

} // namespace Kvd::Features::Equipment::Reference
