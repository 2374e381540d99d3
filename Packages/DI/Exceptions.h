#pragma once
#include "Types/Exception.h"

namespace Jub::DI {

struct RegistrationAfterResolutionException : InvalidOperationException {
    RegistrationAfterResolutionException() : InvalidOperationException("Too late: this is already in use.") {}
};

// A service could not be had. The message begins with the cause, which is the inner error; then come all that were
// asked for on the way there, innermost first, a line each.
struct BaseResolutionException : Exception {
    BaseResolutionException(String cause, String scopeTrace, std::exception_ptr inner);

    String cause, scopeTrace;
};
struct ResolutionException : BaseResolutionException {
    using BaseResolutionException::BaseResolutionException;
};
// A service needs itself.
struct CircularDependancyException : BaseResolutionException {
    using BaseResolutionException::BaseResolutionException;
};

// A service failed to let go of what it holds; those after it are not disposed.
struct ObjectDisposeException : Exception {
    ObjectDisposeException(const String& type, std::exception_ptr inner);
};

} // namespace Jub::DI
