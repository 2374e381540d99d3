#include "Mvvm/BindingSource.h"

#include "Mvvm/IStandIn.h"
#include "Types/Describe.h"

namespace Kvd::Mvvm {

DESCRIBE(IStandIn)

void BindingSource::Hold(Any value) {
    if (value.IsNull()) return;
    _value = std::make_shared<const Any>(std::move(value));
    _type = &_value->GetType();
    _object = const_cast<void*>(_value->Data());
    for (; _object && _type->holder; _type = &_type->element()) _object = _type->holder->get(_object);
    if (!_object || !_type->findExact) return;
    if (*_type == TypeOf<IStandIn>()) {
        _isStandIn = true;
        _type = &standIn()->type();
        return;
    }
    const auto [info, start] = _type->findExact(_object);
    if (const Type* exact = FindType(*info)) {
        _type = exact;
        _object = start;
    }
}

const Any& BindingSource::value() const {
    static const Any none;
    return _value ? *_value : none;
}

const Type& BindingSource::type() const {
    if (!_type) throw NullReferenceException();
    return *_type;
}

} // namespace Kvd::Mvvm
