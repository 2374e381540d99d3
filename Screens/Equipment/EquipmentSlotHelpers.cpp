#include "Screens/Equipment/EquipmentSlotHelpers.h"

#include "Equipment/EquipmentRules.h"
#include "Text/Format.h"

namespace Kvd::Features::Equipment::Presentation {

DESCRIBE(
    EquipmentSlotData, FIELDS(iconPath, isWide, gradeBorderPath, isSuperiorGrade, equipmentFusionStepMarker, rarityRef))

namespace EquipmentSlotHelpers {

using enum EquipmentFusionComparisonOperator;

static Ref<EquipmentFusionComparisonRef> AsComparison(Rule rule, EquipmentFusionComparisonType type) {
    const auto comparison = rule.As<EquipmentFusionComparisonRef>();
    return comparison && comparison->type == type ? comparison : nullptr;
}

// Returns -1 when the comparison names no step.
static int32_t GetComparedStepIndex(const EquipmentFusionComparisonRef& comparison, int32_t level) {
    const int32_t value = comparison.value;
    switch (comparison.op) {
    case LessThan: return level + value + 1;
    case LessThanOrEqual: return level + value;
    case Equal: return level;
    case NotEqual: return level >= 1 ? level - 1 : level + 1;
    case GreaterThanOrEqual: return value <= level ? value : -1;
    case GreaterThan: return value + 1 < level ? value + 1 : -1;
    }
    throw NotSupportedException(Format("Unknown comparison operator {0}", int32_t(comparison.op)));
}

EquipmentSlotData GetRequiredForMergerEquipmentData(
    Rule rule, const EquipmentItemRef& mainItem, int32_t fusionLevelIndex, const EquipmentConfigRef& config) {
    const Ref<EquipmentRarityGroupRef> rarity = ClampedAt(mainItem.fusionSteps, fusionLevelIndex)->rarity;
    const std::optional<SlotSprite> sprite = TryFindAppropriateSpriteRecursive(rule, mainItem);
    if (!sprite) return {.iconPath = config.fusionBlankSlotSpriteName, .rarityRef = rarity};
    return {sprite->path, sprite->isWide, mainItem.grade->itemBorderPath, GetHasGradeIcon(rule, mainItem),
        GetFusionStepMarker(rule, mainItem, fusionLevelIndex), rarity};
}

String GetFusionStepMarker(Rule rule, const EquipmentItemRef& mainItem, int32_t fusionLevelIndex) {
    if (const auto group = rule.As<EquipmentFusionAndGroupMatchRuleRef>())
        for (const Rule subRule : group->subRules)
            if (String marker = GetFusionStepMarker(subRule, mainItem, fusionLevelIndex); !marker.IsNullOrEmpty())
                return marker;
    const auto comparison = AsComparison(rule, EquipmentFusionComparisonType::FusionLevel);
    const int32_t index = comparison ? GetComparedStepIndex(*comparison, fusionLevelIndex) : -1;
    return index >= 0 && index < mainItem.fusionSteps.Count() ? mainItem.fusionSteps[index]->marker : nullptr;
}

bool GetHasGradeIcon(Rule rule, const EquipmentItemRef& mainItem) {
    if (const auto group = rule.As<EquipmentFusionAndGroupMatchRuleRef>())
        return std::ranges::any_of(group->subRules, [&](Rule subRule) { return GetHasGradeIcon(subRule, mainItem); });
    const auto comparison = AsComparison(rule, EquipmentFusionComparisonType::Grade);
    if (!comparison || comparison->op == GreaterThanOrEqual || comparison->op == GreaterThan) return false;
    const bool isSuperior = mainItem.grade && mainItem.grade->isSuperiorGrade;
    return comparison->op == Equal ? isSuperior : !isSuperior;
}

std::optional<SlotSprite> TryFindAppropriateSpriteRecursive(Rule rule, const EquipmentItemRef& mainItem) {
    if (const auto group = rule.As<EquipmentFusionAndGroupMatchRuleRef>())
        for (const Rule subRule : group->subRules)
            if (auto sprite = TryFindAppropriateSpriteRecursive(subRule, mainItem)) return sprite;
    if (rule.As<EquipmentFusionMatchItemRef>())
        return SlotSprite{mainItem.iconPath, mainItem.iconContainerType == EquipmentItemIconContainerTypes::Wide};
    if (rule.As<EquipmentFusionMatchCategoryRef>()) return SlotSprite{mainItem.category->iconPath};
    return std::nullopt;
}

} // namespace EquipmentSlotHelpers
} // namespace Kvd::Features::Equipment::Presentation
