#pragma once
#include "Text/Format.h"
#include "Types/Any.h"

namespace Engine {

// Calls visit(Tag<T>()) with the number that a type is: an integer, a float, a double or a Decimal. False when it is
// none.
template<class F> bool VisitNumber(const Type& type, F visit) {
    const auto visitOneOf = [&]<class... T>(
                                Tag<T>... numbers) { return ((type == TypeOf<T>() && (visit(numbers), true)) || ...); };
    return visitOneOf(Tag<int32_t>(), Tag<float>(), Tag<int64_t>(), Tag<double>(), Tag<int8_t>(), Tag<int16_t>(),
        Tag<uint8_t>(), Tag<uint16_t>(), Tag<uint32_t>(), Tag<uint64_t>(), Tag<Decimal>());
}

// Returns the text of a value: absent for an empty Any, and the class name for a type without ToText.
String TextOf(const Any& value);
// Constrained, so that other values are not converted to Any.
template<std::same_as<Any> T> String ToText(const T& value) { return TextOf(value); }

// Returns a format argument that refers to the value.
FormatArgument ToArgument(const Any& value);

} // namespace Engine
