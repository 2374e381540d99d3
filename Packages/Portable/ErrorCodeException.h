#pragma once
#include "Types/Exception.h"

namespace Kvd::Ibo {

// A failure of a stage of the start-up. The error dialog shows its category and its type, with two digits each.
struct ErrorCodeException : Exception {
    ErrorCodeException(int32_t category, int32_t code, String message, std::exception_ptr inner)
        : Exception(std::move(message), std::move(inner)), category(category), code(code) {}

    int32_t category, code;
};

} // namespace Kvd::Ibo
