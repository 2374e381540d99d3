#pragma once
#include "Types/Exception.h"

namespace Kvd::Ibo {

// The backend can't be reached. That is no fault of the game.
struct ConnectionException : Exception {
    explicit ConnectionException(String message) : Exception(std::move(message)) {}
};

} // namespace Kvd::Ibo
