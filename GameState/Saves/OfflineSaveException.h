#pragma once
#include "Types/Exception.h"

namespace Kvd::ServerProtocol::Offline {

// The saved game can't be read or written.
struct OfflineSaveException : InvalidDataException {
    enum class Kind : uint8_t {
        Damaged,      // it is kept under another name
        KeyMissing,   // the key on this device does not decrypt it; it is kept under another name
        NewerVersion, // a newer game wrote it; it stays where it is
        NotWritten,   // the file still holds the state before the command
    };

    OfflineSaveException(Kind kind, String message, String path, std::exception_ptr inner = nullptr)
        : InvalidDataException(std::move(message), std::move(inner)), kind(kind), path(std::move(path)) {}

    Kind kind;
    String path; // where the save lies now
};

} // namespace Kvd::ServerProtocol::Offline

using Kvd::ServerProtocol::Offline::OfflineSaveException;
