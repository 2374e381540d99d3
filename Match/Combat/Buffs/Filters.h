#pragma once
#include "Core/Forward.h"
#include "Records/Forward/Combat.h"

// What buffs and triggers are for.
namespace Gameplay {

// Is the record among the wanted ones? An empty list wants all.
template<class T> bool IsEntityFit(const List<Ref<T>>& wanted, std::type_identity_t<Ref<T>> record) {
    return wanted.IsEmpty() || wanted.Contains(record);
}

// Is the kind of hit or ammunition among the wanted ones? An empty list, or None in it, wants all.
template<class E> bool IsTypeFit(const List<E>& wanted, E type) {
    return wanted.IsEmpty() || wanted.Contains(E::None) || wanted.Contains(type);
}

// Do the two lists have a tag in common? Nothing fits an empty list.
inline bool IsDamageSourceTypeFit(const List<Ref<DamageTagRef>>& wanted, const List<Ref<DamageTagRef>>& tags) {
    return std::ranges::any_of(wanted, [&](Ref<DamageTagRef> tag) { return tags.Contains(tag); });
}

} // namespace Gameplay
