#pragma once
#include "Types/DescribeValues.h"

namespace Kvd::Meta {

// Holds one object of each class for an owner. Each is constructed on first use with the owner, through which it may
// get others.
template<class Owner> class Parts {
public:
    explicit Parts(Owner& owner) : _owner(owner) {}

    template<class T> T& Get() {
        if (const std::shared_ptr<void>* part = _parts.Find(&typeid(T))) {
            if (!*part) throw InvalidOperationException(String(ShortName(FullName<T>())) + " needs itself.");
            return *static_cast<T*>(part->get());
        }
        _parts.Add(&typeid(T), nullptr);
        auto made = std::make_shared<T>(_owner);
        _parts.Set(&typeid(T), made);
        return *made;
    }

private:
    Owner& _owner;
    Map<const std::type_info*, std::shared_ptr<void>> _parts; // dependents are destroyed first
};

} // namespace Kvd::Meta
