#pragma once
#include "Ecs/ComponentSet.h"

namespace Engine {

// Selects the entities of a group by their components:
//
//     game.GetGroup<AllOf<BotComponent, HealthComponent>, NoneOf<DeadComponent>>()
template<class... T> struct AllOf {};
template<class... T> struct AnyOf {};
template<class... T> struct NoneOf {};

struct EntityMatcher {
    ComponentSet all, any, none;

    // Built from AllOf, AnyOf and NoneOf conditions; `List` supplies the indices of the components.
    template<class List, class... Conditions> static consteval EntityMatcher Make() {
        EntityMatcher matcher;
        (matcher.Add<List>(Conditions()), ...);
        return matcher;
    }

    bool Matches(const ComponentSet& components) const {
        return components.HasAll(all) && !components.HasAny(none) && (any.IsEmpty() || components.HasAny(any));
    }
    bool Names(int32_t kind) const { return all.Has(kind) || any.Has(kind) || none.Has(kind); }

    friend bool operator==(const EntityMatcher&, const EntityMatcher&) = default;
    uint32_t Hash() const { return HashCombine(all.Hash(), HashCombine(any.Hash(), none.Hash())); }

private:
    template<class List, class... T> constexpr void Add(AllOf<T...>) { (all.Add(List::template IndexOf<T>()), ...); }
    template<class List, class... T> constexpr void Add(AnyOf<T...>) { (any.Add(List::template IndexOf<T>()), ...); }
    template<class List, class... T> constexpr void Add(NoneOf<T...>) { (none.Add(List::template IndexOf<T>()), ...); }
};

} // namespace Engine
