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

// The text of a value: absent where there is nothing, the name of its class where it has none of its own.
String TextOf(const Any& value);
// Other values do not become an Any to get a text.
template<std::same_as<Any> T> String ToText(const T& value) { return TextOf(value); }

// The value to be shown by a format. It refers to the value.
FormatArgument ToArgument(const Any& value);

} // namespace Engine
