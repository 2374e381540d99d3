#pragma once
#include "Mvvm/BindingSource.h"

namespace Kvd::Mvvm {

class BindingPath;

// Takes the place of a view model that does not exist, so that a view can be previewed and tested alone. A
// BindingSource that holds one has its type but is no object of that type: As<T>() returns nullptr, reads are answered
// here, and writes and calls do nothing.
class IStandIn {
public:
    virtual ~IStandIn() = default;

    virtual const Type& type() const = 0;
    // Returns the same value for a path each time.
    virtual Any Read(const BindingPath& path) = 0;
    // Returns a stand-in for a derived class or a contextual extension.
    virtual BindingSource As(const Type& other) = 0;
};
DESCRIBED(IStandIn)

} // namespace Kvd::Mvvm
