#pragma once
#include "Types/Exception.h"

#include <cerrno>

namespace Engine {

// Throws an IOException with the system's reason: "Can't read /home/a/b: Permission denied".
[[noreturn]] void ThrowSystemError(std::string_view action, const String& path, int error = errno);

} // namespace Engine
