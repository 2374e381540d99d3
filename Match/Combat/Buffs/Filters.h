#pragma once
#include "Core/Forward.h"
#include "Records/Forward/Combat.h"

// What buffs and triggers are for.
namespace Gameplay {

// None are named: all fit.
template<class T> bool IsEntityFit(const List<Ref<T>>& wanted, std::type_identity_t<Ref<T>> record) {
    return wanted.IsEmpty() || wanted.Contains(record);
}

// The same for kinds of hits or of ammunition; None stands for all, too.
template<class E> bool IsTypeFit(const List<E>& wanted, E type) {
    return wanted.IsEmpty() || wanted.Contains(E::None) || wanted.Contains(type);
}

// They have a tag in common; without any nothing fits.
inline bool IsDamageSourceTypeFit(const List<Ref<DamageTagRef>>& wanted, const List<Ref<DamageTagRef>>& tags) {
    return std::ranges::any_of(wanted, [&](Ref<DamageTagRef> tag) { return tags.Contains(tag); });
}

} // namespace Gameplay
