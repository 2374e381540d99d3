#pragma once
#include "Ecs/ComponentSet.h"

namespace Engine {

// Which entities belong to a group, by the components that they have:
//
//     game.GetGroup<AllOf<BotComponent, HealthComponent>, NoneOf<DeadComponent>>()
template<class... T> struct AllOf {};
template<class... T> struct AnyOf {};
template<class... T> struct NoneOf {};

struct EntityMatcher {
    ComponentSet all, any, none;

    // Made of conditions of the three kinds; List knows the components' numbers.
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
