#include "Files/SystemError.h"

#include <system_error>

namespace Engine {

void ThrowSystemError(std::string_view action, const String& path, int error) {
    throw FileException(
        "Can't " + String(action) + " " + path + ": " + std::generic_category().message(error), path, error);
}

} // namespace Engine
