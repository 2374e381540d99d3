#pragma once
#include "Match/Forward.h"

// What buffs and triggers are for.
namespace Gameplay {

// None are named: all fit.
template<class T> bool IsEntityFit(const List<Ref<T>>& wanted, Ref<T> record) {
    return wanted.IsEmpty() || wanted.Contains(record);
}

} // namespace Gameplay
