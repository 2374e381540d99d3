#pragma once
#include "Types/Exception.h"

namespace Engine {

// A link without the type of its record.
class RefBase {
public:
    explicit operator bool() const { return _record; }
    uint32_t Hash() const { return Hasher<const void*>()(_record); }

protected:
    const void* _record = nullptr;
};

// A link to a record that lives as long as the data it belongs to, or to none. Records are read only; reaching through
// an empty link is an error, not a crash.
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
        if (!_record) throw NullReferenceException();
        return *Get();
    }

    // The same record as one of a derived class; none when it isn't.
    template<class D> Ref<D> As() const { return dynamic_cast<const D*>(Get()); }

    friend bool operator==(Ref a, Ref b) { return a._record == b._record; }
};

} // namespace Engine
