#include "Types/Any.h"

namespace Engine {

Any::Any(const Type& type, const void* value) {
    if (!type.value || !type.value->copy)
        throw InvalidOperationException("A value of type " + type.fullName + " can't be copied.");
    if (type.size <= sizeof(_place)) {
        type.value->copy(_place, value);
        _operations = type.value;
    } else {
        std::unique_ptr<void, void (*)(void*)> memory(::operator new(type.size), ::operator delete);
        type.value->copy(memory.get(), value);
        new (_place) std::shared_ptr<const void>(OwnedValue(memory.release(), {&type}));
        _operations = &ValueOperationsOf<std::shared_ptr<const void>>;
    }
    _type = &type;
}

bool Any::Change(const Type& type, const void* value) {
    // The same bytes are the same value, also where nothing equals itself, as with NaN.
    const auto isSame = [&](const void* old) {
        return (type.value->equal && type.value->equal(old, value)) || memcmp(old, value, type.size) == 0;
    };
    if (_type == &type && isSame(Data())) return false;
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
