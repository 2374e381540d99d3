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

// A file that the program came with is missing or damaged.
struct DamagedGameException : InvalidDataException {
    DamagedGameException(String path, std::exception_ptr inner)
        : InvalidDataException("The game's file " + path + " is missing or damaged.", std::move(inner)),
          path(std::move(path)) {}

    String path;
};

// The data that the program came with. Throws DamagedGameException when it can't be read.
std::shared_ptr<IReference> GetOfflineReference();

} // namespace Kvd::Features::ReferenceFactory
