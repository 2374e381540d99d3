#pragma once
#include "Types/Exception.h"

namespace Engine {

// The untyped part of a link.
class RefBase {
public:
    explicit operator bool() const { return _record; }
    uint32_t Hash() const { return Hasher<const void*>()(_record); }

protected:
    const void* _record = nullptr;
};

// A nullable link to a read-only record, which lives as long as its static data. Dereferencing an empty link throws.
template<class T> class Ref : public RefBase {
public:
    using Target = T;

    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(const T* record) { _record = record; }
    template<std::derived_from<T> D> Ref(const Ref<D>& other) : Ref(other.Get()) {}

    const T* Get() const { return static_cast<const T*>(_record); }
    const T* operator->() const { return &**this; }
    const T& operator*() const {
        if (!_record) ThrowNullReference();
        return *Get();
    }

    // Casts to a derived class; returns an empty link when the record is of another class.
    template<class D> Ref<D> As() const { return dynamic_cast<const D*>(Get()); }

    friend bool operator==(Ref a, Ref b) { return a._record == b._record; }
};

} // namespace Engine
