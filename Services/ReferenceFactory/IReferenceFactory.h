#pragma once
#include "Reference/Reference.h"
#include "Tasks/Async.h"

namespace Kvd::Features::ReferenceFactory {

// Obtains the static data. The variables say which version of it this player gets; each call loads it anew.
class IReferenceFactory {
public:
    virtual ~IReferenceFactory() = default;
    virtual Async<std::shared_ptr<IReference>> Create(const Map<String, String>& abTestVariables) = 0;
};

// The data that the program came with.
std::shared_ptr<IReference> GetOfflineReference();

} // namespace Kvd::Features::ReferenceFactory
