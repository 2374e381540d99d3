#pragma once
#include "Types/Map.h"
#include "Types/Type.h"

namespace Kvd::Meta {

// A map from classes to values.
template<class V> class ByClass {
public:
    void Add(const Type& type, V value) {
        _own.Add(&type, std::move(value));
        _found.Clear();
    }

    const V* FindExact(const Type& type) const { return _own.Find(&type); }
    // Returns the value of the class or of its nearest base; of several bases, the one added last.
    const V* Find(const Type& type) const {
        if (const V* found = _own.Find(&type)) return found;
        if (const Type* const* found = _found.Find(&type)) return _own.Find(*found);
        const Type* nearest = nullptr;
        for (const auto& [base, value] : _own)
            if (type.Is(*base) && (!nearest || !nearest->Is(*base))) nearest = base;
        if (!nearest) return nullptr;
        _found.Add(&type, nearest);
        return _own.Find(nearest);
    }

private:
    Map<const Type*, V> _own;
    mutable Map<const Type*, const Type*> _found;
};

} // namespace Kvd::Meta
