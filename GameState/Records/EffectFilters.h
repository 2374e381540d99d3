#pragma once
#include "Records/Forward/Combat.h"

// Which units an effect can have as its targets. Not used by the game.
namespace Portable::Reference {

enum class GroupOperation : int32_t { And, Or };

// Decides whether a unit can be a target.
struct BaseSearchFilter : EntityRef {
    bool invert = false;
    bool isEnabledIfNoMoreTargets = false; // also when there is no other target
};

struct ContainsEffectMechanicSearchFilter : BaseSearchFilter {
    EffectMechanic effectMechanic{};
};

struct ContainsEffectSearchFilter : BaseSearchFilter {
    Ref<EffectRef> effectRef;
};

struct ContainsEffectTagSearchFilter : BaseSearchFilter {
    String tag;
};

struct ContainsUnitBehaviourSearchFilter : BaseSearchFilter {
    UnitBehaviourFlags behaviourFlag{};
};

struct ContainsUnitTagsSearchFilter : BaseSearchFilter {
    List<String> tags;
};

struct ContainsUnitsSearchFilter : BaseSearchFilter {
    List<Ref<UnitRef>> unitIds;
};

struct SearchFilterGroupSearchFilter : BaseSearchFilter {
    GroupOperation operation{};
    List<Ref<BaseSearchFilter>> subFilterRefs;
};

struct UnitLifetimeSearchFilter : BaseSearchFilter {
    float lifetime = 0;
    bool moreThan = false; // else less
};

} // namespace Portable::Reference
