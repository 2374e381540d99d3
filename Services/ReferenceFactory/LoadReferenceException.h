#pragma once
#include "Portable/ErrorCodeException.h"
#include "Types/Exception.h"

namespace Kvd::Root {

// The static data can't be had.
struct LoadReferenceException : Ibo::ErrorCodeException {
    enum class Type : int32_t { NotAvailable = 1, NoFreeSpace, NoConnection, Unknown, VersionMismatch };

    LoadReferenceException(Type type, String message, std::exception_ptr inner)
        : ErrorCodeException(3, static_cast<int32_t>(type), std::move(message), std::move(inner)), type(type) {}

    Type type;
};

// The causes when nothing else failed.
struct LoadReferenceNoConnectionException : Exception {};
struct LoadReferenceNotAvailableException : Exception {};

} // namespace Kvd::Root
