#pragma once
#include "Types/Exception.h"

namespace Jub::DI {

struct RegistrationAfterResolutionException : InvalidOperationException {
    RegistrationAfterResolutionException() : InvalidOperationException("Too late: this is already in use.") {}
};

// A service could not be resolved. The message begins with the cause, which is the inner error; then come the requests
// that led to it, innermost first, a line each.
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

// A service failed while it was disposed; those after it are not disposed.
struct ObjectDisposeException : Exception {
    ObjectDisposeException(const String& type, std::exception_ptr inner);
};

} // namespace Jub::DI
