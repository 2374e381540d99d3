#include "Types/Any.h"

namespace Engine {

const Type& Any::GetType() const {
    if (!_type) throw NullReferenceException();
    return *_type;
}

void Any::ThrowCast(const Type& wanted) const {
    if (!_type) throw NullReferenceException();
    throw InvalidCastException("A value of type " + _type->fullName + " can't be taken as " + wanted.fullName + ".");
}

bool operator==(const Any& a, const Any& b) {
    if (a._type != b._type) return false;
    if (!a._type || a.Data() == b.Data()) return true;
    return a._type->value->equal && a._type->value->equal(a.Data(), b.Data());
}

const Type& DescribeType(Tag<Any>) {
    static const Type& type =
        MakeType("Any", {.kind = Kind::Any, .size = sizeof(Any), .value = &ValueOperationsOf<Any>});
    return type;
}

} // namespace Engine
