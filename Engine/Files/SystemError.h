#pragma once
#include "Types/Exception.h"

#include <cerrno>

namespace Engine {

// The system did not let the program open, read or write a file or folder.
struct FileException : IOException {
    FileException(String message, String path, int error)
        : IOException(std::move(message)), path(std::move(path)), error(error) {}

    bool IsDiskFull() const { return error == ENOSPC || error == EDQUOT; }
    bool IsForbidden() const { return error == EACCES || error == EPERM || error == EROFS; }

    String path;
    int error; // of <cerrno>
};

// Throws a FileException with the system's reason: "Can't read /home/a/b: Permission denied".
[[noreturn]] void ThrowSystemError(std::string_view action, const String& path, int error = errno);

} // namespace Engine
