#pragma once
#include "Mvvm/BindingSource.h"

namespace Kvd::Mvvm {

// A value as one of another type, as bindings convert it by themselves:
//   numbers and enumerations to other numbers, and texts to numbers; an empty text is 0
//   anything to text
//   a value to an optional one and back
//   pointers, links and handles to those of a base class or interface, and nothing to an empty one
//   commands and actions to what controls call
// An error when the types have nothing to do with each other.
Any Convert(const Any& value, const Type& to);

template<class T> T Convert(const Any& value) {
    if constexpr (std::same_as<T, Any> || std::same_as<T, BindingSource>)
        return value;
    else
        return value.As<T>() ? value.Get<T>() : Convert(value, TypeOf<T>()).template Get<T>();
}

// No value at all, an absent text, or a pointer, link or handle to nothing.
bool IsNothing(const Any& value);

} // namespace Kvd::Mvvm
