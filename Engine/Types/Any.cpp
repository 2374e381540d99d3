#include "Types/Any.h"

namespace Engine {

// The same bytes are the same value, also where nothing equals itself, as with NaN.
static bool AreSame(const Type& type, const void* a, const void* b) {
    return (type.value->equal && type.value->equal(a, b)) || memcmp(a, b, type.size) == 0;
}

Any::Any(const Type& type, const void* value) {
    if (!type.value || !type.value->copy)
        throw InvalidOperationException("A value of type " + type.fullName + " can't be copied.");
    if (type.size <= sizeof(_storage)) {
        type.value->copy(_storage, value);
        _operations = type.value;
    } else {
        std::unique_ptr<void, void (*)(void*)> memory(::operator new(type.size), ::operator delete);
        type.value->copy(memory.get(), value);
        new (_storage) std::shared_ptr<const void>(OwnedValue(memory.release(), {&type}));
        _operations = &ValueOperationsOf<std::shared_ptr<const void>>;
    }
    _type = &type;
}

bool Any::Change(const Type& type, const void* value) {
    if (_type == &type && AreSame(type, Data(), value)) return false;
    *this = Any(type, value);
    return true;
}

const Type& Any::GetType() const {
    if (!_type) throw NullReferenceException();
    return *_type;
}

void Any::ThrowCast(const Type& wanted) const {
    if (!_type) throw NullReferenceException();
    throw InvalidCastException("A value of type " + _type->fullName + " can't be taken as " + wanted.fullName + ".");
}

bool operator==(const Any& a, const Any& b) {
    return a._type == b._type && (!a._type || AreSame(*a._type, a.Data(), b.Data()));
}

const Type& DescribeType(Tag<Any>) {
    static const Type& type =
        MakeType("Any", {.kind = Kind::Any, .size = sizeof(Any), .value = &ValueOperationsOf<Any>});
    return type;
}

} // namespace Engine
