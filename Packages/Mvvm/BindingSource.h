#pragma once
#include "Types/Any.h"

namespace Kvd::Mvvm {

class IStandIn;

// Where a binding's path starts: a view model, a record or any other value that has members. The source keeps it alive.
class BindingSource {
public:
    BindingSource() = default;
    // Refers to what a pointer, a link or a handle leads to, or holds the value itself.
    template<class T> requires(!std::same_as<std::remove_cvref_t<T>, BindingSource>)
    BindingSource(T&& value) {
        Hold(std::forward<T>(value));
    }

    explicit operator bool() const { return _object; }
    const Any& value() const;
    // The object's exact class when that is described, otherwise the class that it was declared as.
    const Type& type() const;
    void* object() const { return _object; }
    // The stand-in that the source refers to; nullptr for a real object.
    IStandIn* standIn() const { return _isStandIn ? static_cast<IStandIn*>(_object) : nullptr; }

    // The object as another of its classes or interfaces; nullptr when it is none.
    template<class T> std::shared_ptr<T> As() const {
        return {_value,
            _object && !_isStandIn ? static_cast<T*>(_type->Cast(_object, TypeOf<std::remove_const_t<T>>())) : nullptr};
    }

    // Two sources are equal when they lead to the same object.
    friend bool operator==(const BindingSource& a, const BindingSource& b) { return a._object == b._object; }

private:
    void Hold(Any value);

    std::shared_ptr<const Any> _value;
    const Type* _type = nullptr;
    void* _object = nullptr;
    bool _isStandIn = false;
};

} // namespace Kvd::Mvvm
