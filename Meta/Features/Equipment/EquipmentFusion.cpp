/*
 * Decides which items can be fused, commits fusions and plans automatic ones. A target's current
 * fusion step supplies a pattern with one match rule for each slot, and a component list is
 * positional: entry i has to fit rule i. The queries and the planner propose such lists, and
 * `CommitFusion` checks them again before it raises the target and removes the components.
 * `RunAutoFusion` repeats planning and committing for one rarity after another.
 */
#include "Records/EquipmentFusion.h"

#include "Current/Equipment.h"
#include "Current/GameState.h"
#include "Equipment/EquipmentRules.h"
#include "Records/Equipment.h"
#include "Rules/Rows.h"
#include "Text/AnyText.h"
#include "Text/Format.h"

namespace Kvd::Features::Equipment::Rules {

// A target at its maximum level gets a shared empty pattern, so callers can count slots without a
// check of their own. The static object keeps the returned reference valid.
const EquipmentRules::Pattern& EquipmentRules::PatternOf(EquipmentId target) const {
    static const Pattern none;
    return IsMaxFusionLevel(target) ? none : GetFusionStepRef(target)->fuseComponentsPattern;
}

// The slot index must not be negative; one past the pattern's end yields false.
bool EquipmentRules::CanBeFusedWith(EquipmentId target, EquipmentId component, int32_t fusionSlotIndex) const {
    const Pattern& pattern = PatternOf(target);
    return target != component && fusionSlotIndex < pattern.Count() &&
           _fusionMatchingRules.IsMatched(Item(target), Item(component), pattern[fusionSlotIndex]);
}

CommitFusionErrorCode EquipmentRules::GetCommitFusionErrorCode(
    EquipmentId target, const List<EquipmentId>& components) const {
    using enum CommitFusionErrorCode;
    // Has to come before the pattern check, because `PatternOf` is also empty at the maximum level
    // and would hide this reason.
    if (IsMaxFusionLevel(target)) return MaxFusionLevel;
    if (PatternOf(target).IsEmpty()) return NoPatterns;
    if (components.Count() != PatternOf(target).Count()) return ComponentsCountMismatch;
    for (int32_t slot = 0; slot < components.Count(); slot++) {
        // `IndexOf` finds the first occurrence, so a smaller index means a repeat: in a, b, a the
        // last entry has index 0 at slot 2.
        if (components[slot] == target || components.IndexOf(components[slot]) < slot) return RepeatingComponents;
        if (!CanBeFusedWith(target, components[slot], slot)) return PatternNotFits;
    }
    return None;
}

// Fills the slots in pattern order, each with the first unused item that matches, so the result
// can be passed to `CommitFusion` as it is. The list is cleared at the start and again on failure,
// so a caller never sees a partial one.
bool EquipmentRules::TryGetFusionComponentsFor(EquipmentId target, List<EquipmentId>& components) const {
    components.Clear();
    const EquipmentItemState& item = Item(target);
    const auto addComponent = [&](Ref<EquipmentFusionComponentMatchRuleRef> rule) {
        for (const auto& [id, other] : _rules.gameState->equipmentItemStateTable.items)
            if (id != target && !components.Contains(id) && _fusionMatchingRules.IsMatched(item, *other, rule)) {
                components.Add(id);
                return true;
            }
        return false;
    };
    // `all_of` stops at the first slot without a match. It is true for an empty pattern, which is
    // why the result depends on the list instead.
    if (!std::ranges::all_of(PatternOf(target), addComponent)) components.Clear();
    return !components.IsEmpty();
}

bool EquipmentRules::IsFusionReady(EquipmentId id) const {
    List<EquipmentId> components;
    return TryGetFusionComponentsFor(id, components);
}

bool EquipmentRules::IsAnyFusionReady() const {
    return std::ranges::any_of(GetAll(), [this](EquipmentId id) { return IsFusionReady(id); });
}

bool EquipmentRules::IsAutoFusionReady(EquipmentId id) const {
    // The two permission flags come first, as the component search goes through the item table.
    return GetItemRef(id)->grade->autoFuseAllowed && GetFusionStepRef(id)->rarity->autoFuseAllowed && IsFusionReady(id);
}

bool EquipmentRules::CanRunAutoFusion() const {
    return std::ranges::any_of(GetAll(), [this](EquipmentId id) { return IsAutoFusionReady(id); });
}

// Gives texts such as 12(sword:ul3,fl1): the id, the record, the upgrade level and the fusion
// level.
String EquipmentRules::GetEquipmentDescription(EquipmentId id) const {
    const EquipmentItemState& item = Item(id);
    return Format("{0}({1}:ul{2},fl{3})", id.id, item.itemRef->id, item.upgradeLevelIndex, item.fusionLevelIndex);
}

void EquipmentRules::CommitFusion(EquipmentId target, const List<EquipmentId>& components) {
    if (const auto error = GetCommitFusionErrorCode(target, components); error != CommitFusionErrorCode::None) {
        String list = "";
        for (const EquipmentId id : components)
            list = list + (list.IsNullOrEmpty() ? "" : ", ") + GetEquipmentDescription(id);
        throw InvalidOperationException(Format(
            "Cannot commit fusion of {0} with {1}, errorCode: {2}", GetEquipmentDescription(target), list, Any(error)));
    }
    Increase(_items.Get(target), &EquipmentItemState::fusionLevelIndex);
    const auto transaction = _rules.analytics->StartEcoTransaction(EcoSource::Fuse);
    transaction->LogItemFuse(target, components);
    bool wasAnyWorn = false;
    for (const EquipmentId component : components) {
        // Components are still in the table at this point; the upgrade reset and the unequipping
        // both work on the item and must precede its removal.
        if (CanDowngradeLevel(component)) ResetUpgradeLevel(component, *transaction);
        if (IsEquipped(component)) {
            UnEquip(component);
            wasAnyWorn = true;
        }
        _items.Remove(component);
    }
    // Waits until the worn components are off, then lets the target take over, so the player isn't
    // left without the item.
    if (wasAnyWorn && !IsEquipped(target)) Equip(target);
    Increase(_common, &EquipmentCommonState::fusionCount);
}

// The most upgraded items become targets, the least upgraded ones components.
List<EquipmentFusionDescriptor> EquipmentRules::PlanAutoFusion(Ref<EquipmentRarityGroupRef> rarity) const {
    List<EquipmentId> candidates = GetAll();
    candidates.RemoveIf([&](EquipmentId id) {
        return !GetItemRef(id)->grade->autoFuseAllowed || GetFusionStepRef(id)->rarity != rarity;
    });
    // Orders by falling upgrade level, then by id, so equal levels give a repeatable plan.
    std::ranges::sort(candidates, {}, [this](EquipmentId id) { return std::pair(-GetUpgradeLevelIndex(id), id.id); });

    List<EquipmentFusionDescriptor> plan;
    Set<EquipmentId> used;
    for (const EquipmentId target : candidates) {
        const int32_t slots = PatternOf(target).Count();
        // An item may already be spent as a component of an earlier target. Keeping the fusions
        // disjoint lets the caller commit the whole plan without one fusion removing another's
        // items.
        if (slots == 0 || used.Contains(target)) continue;
        List<EquipmentId> components;
        // The count equals the slot index while that slot is open. The inner loop therefore ends
        // once the slot is filled, and the outer one once a slot stays empty. Searching from the
        // back spends the least upgraded items first.
        for (int32_t slot = 0; slot < slots && components.Count() == slot; slot++)
            for (int32_t i = candidates.Count() - 1; i >= 0 && components.Count() == slot; i--)
                if (const EquipmentId id = candidates[i];
                    !used.Contains(id) && !components.Contains(id) && CanBeFusedWith(target, id, slot))
                    components.Add(id);
        if (components.Count() < slots) continue;
        used.Add(target);
        for (const EquipmentId id : components) used.Add(id);
        plan.Add({target, std::move(components)});
    }
    return plan;
}

List<EquipmentId> EquipmentRules::RunAutoFusion() {
    if (!CanRunAutoFusion()) throw InvalidOperationException("Cannot RunAutoFusion, CanRunAutoFusion is false");
    List<Ref<EquipmentRarityGroupRef>> rarities = _rules.reference->GetAll<EquipmentRarityGroupRef>().Clone();
    rarities.RemoveIf([](const auto& rarity) { return !rarity->autoFuseAllowed; });
    // Lower rarities go first and each plan is made after the earlier commits, so an item that
    // fusion lifts into a later rarity can be fused again in the same run.
    rarities.Sort([](const auto& a, const auto& b) { return a->sortingOrder < b->sortingOrder; });
    List<EquipmentId> fused;
    for (const Ref<EquipmentRarityGroupRef> rarity : rarities)
        for (const auto& [target, components] : PlanAutoFusion(rarity)) {
            CommitFusion(target, components);
            if (!fused.Contains(target)) fused.Add(target);
        }
    // A target fused at a lower rarity may have been consumed as a component later on.
    fused.RemoveIf([this](EquipmentId id) { return !Exists(id); });
    return fused;
}

} // namespace Kvd::Features::Equipment::Rules
