#pragma once
#include "Types/Exception.h"

#include <cerrno>

namespace Engine {

// Throws the reason that the system gave: "Can't read /home/a/b: Permission denied".
[[noreturn]] void ThrowSystemError(std::string_view action, const String& path, int error = errno);

} // namespace Engine
