#pragma once
#include "Records/Equipment.h"
#include "Records/EquipmentFusion.h"

namespace Kvd::Features::Equipment::Presentation {

// What an empty slot of a fusion shows of the item that it expects.
struct EquipmentSlotData {
    String iconPath;
    bool isWide = false;
    String gradeBorderPath;
    bool isSuperiorGrade = false;
    String equipmentFusionStepMarker;
    Ref<EquipmentRarityGroupRef> rarityRef;
};
DESCRIBED(EquipmentSlotData)

namespace EquipmentSlotHelpers {

using Rule = Ref<EquipmentFusionComponentMatchRuleRef>;

struct SlotSprite {
    String path;
    bool isWide = false;
};

EquipmentSlotData GetRequiredForMergerEquipmentData(
    Rule rule, const EquipmentItemRef& mainItem, int32_t fusionLevelIndex, const EquipmentConfigRef& config);
// Returns the marker of the fusion step that the rule asks for, or an absent text.
String GetFusionStepMarker(Rule rule, const EquipmentItemRef& mainItem, int32_t fusionLevelIndex);
// Returns whether the rule asks for an item of superior grade.
bool GetHasGradeIcon(Rule rule, const EquipmentItemRef& mainItem);
// Returns the picture of the item or of its category, when the rule asks for one of them.
std::optional<SlotSprite> TryFindAppropriateSpriteRecursive(Rule rule, const EquipmentItemRef& mainItem);

} // namespace EquipmentSlotHelpers
} // namespace Kvd::Features::Equipment::Presentation
