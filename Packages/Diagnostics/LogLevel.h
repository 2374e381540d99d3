#pragma once
#include "Types/Type.h"

namespace Kvd::Diagnostics {

// How grave a message is; as a threshold, what is less grave is left out.
enum class LogLevel : int32_t {
    NotSet, // says nothing: as a threshold it lets everything through
    Debug,
    Info,
    Warn,
    Error,
    Critical,
    Nothing, // lets nothing through
};
DESCRIBED(LogLevel)

} // namespace Kvd::Diagnostics
