/*
 * Interprets a tree of rule records for a pair of items, the fusion target and a possible
 * component. The constructor registers a handler for each class of rule, and `IsMatched` picks the
 * handler by the record's class. Group and inverse rules call `IsMatched` again for their parts,
 * while the item, category and comparison rules answer directly from the two items.
 */
#include "Equipment/EquipmentFusionMatchRules.h"

#include "Records/Equipment.h"
#include "Records/EquipmentFusion.h"
#include "Rules/Nesting.h"
#include "Rules/Rows.h"
#include "Text/Format.h"

namespace Kvd::Features::Equipment::Rules {

namespace {

int64_t ComparedValue(const EquipmentItemState& item, EquipmentFusionComparisonType type) {
    using enum EquipmentFusionComparisonType;
    switch (type) {
    case Grade: return item.itemRef->grade->sortingOrder;
    // Rarity belongs to the fusion step, not to the item record, so it changes as the item is
    // fused.
    case Rarity: return ClampedAt(item.itemRef->fusionSteps, item.fusionLevelIndex)->rarity->sortingOrder;
    case FusionLevel: return item.fusionLevelIndex;
    }
    throw NotSupportedException(Format("Unsupported comparison type {0}", int32_t(type)));
}

bool Compare(
    const EquipmentItemState& target, const EquipmentItemState& component, const EquipmentFusionComparisonRef& rule) {
    using enum EquipmentFusionComparisonOperator;
    // The rule's value shifts the component's side. With `Equal`, `FusionLevel` and a value of 1,
    // a target at level 3 accepts a component at level 2, because 3 == 2 + 1.
    const int64_t left = ComparedValue(target, rule.type), right = ComparedValue(component, rule.type) + rule.value;
    switch (rule.op) {
    case LessThan: return left < right;
    case LessThanOrEqual: return left <= right;
    case Equal: return left == right;
    case NotEqual: return left != right;
    case GreaterThanOrEqual: return left >= right;
    case GreaterThan: return left > right;
    }
    throw NotSupportedException(Format("Unsupported operator {0}", int32_t(rule.op)));
}

} // namespace

// Wraps a handler for a concrete rule class in the common signature. The cast relies on the key:
// the handler is stored under the type of `T` and looked up by the type of the rule itself.
template<class T, class F> void EquipmentFusionMatchRules::Add(F isMatched) {
    _handlers.Add(TypeOf<T>(), [isMatched](const Item& target, const Item& component, const auto& rule) {
        return isMatched(target, component, static_cast<const T&>(rule));
    });
}

// The group and inverse handlers capture `this`, so a copied object would call back into the
// original; that is why the class can't be copied.
EquipmentFusionMatchRules::EquipmentFusionMatchRules() {
    // A group without rules matches here, as `all_of` is true for an empty range, whereas an empty
    // "or" group never matches.
    Add<EquipmentFusionAndGroupMatchRuleRef>([this](const Item& target, const Item& component, const auto& group) {
        return std::ranges::all_of(group.subRules, [&](auto rule) { return IsMatched(target, component, rule); });
    });
    Add<EquipmentFusionOrGroupMatchRuleRef>([this](const Item& target, const Item& component, const auto& group) {
        return std::ranges::any_of(group.subRules, [&](auto rule) { return IsMatched(target, component, rule); });
    });
    Add<EquipmentFusionNotMatchRuleRef>([this](const Item& target, const Item& component, const auto& inverse) {
        return !IsMatched(target, component, inverse.rule);
    });
    Add<EquipmentFusionMatchItemRef>(
        [](const Item& target, const Item& component, const auto&) { return target.itemRef == component.itemRef; });
    Add<EquipmentFusionMatchCategoryRef>([](const Item& target, const Item& component, const auto&) {
        return target.itemRef->category == component.itemRef->category;
    });
    Add<EquipmentFusionComparisonRef>(Compare);
}

bool EquipmentFusionMatchRules::IsMatched(
    const Item& target, const Item& component, Ref<EquipmentFusionComponentMatchRuleRef> rule) const {
    // Nested rules pass through here once for each level and share `_depth`, which is mutable
    // because matching is const.
    const Meta::Nesting nesting(_depth);
    const Type& type = TypeOf(*rule);
    // The handler has to be registered for the rule's own class; a new class of rule needs an
    // `Add` in the constructor, or this method throws.
    if (const auto* handler = _handlers.FindExact(type)) return (*handler)(target, component, *rule);
    throw InvalidOperationException(
        Format("No handler is registered for fusion match rule match {0} of type {1}", rule->id, type.name));
}

} // namespace Kvd::Features::Equipment::Rules
