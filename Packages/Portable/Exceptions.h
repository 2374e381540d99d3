#pragma once
#include "Types/Exception.h"

namespace Jub::Mirel::Core::Exceptions {

// A rule can't do what it was asked for.
struct RuntimeException : Exception {
    using Exception::Exception;
};
struct NotImplementedException : RuntimeException {
    NotImplementedException() : RuntimeException("The method doesn't implemented") {}
};

} // namespace Jub::Mirel::Core::Exceptions

using Jub::Mirel::Core::Exceptions::NotImplementedException;
using Jub::Mirel::Core::Exceptions::RuntimeException;
