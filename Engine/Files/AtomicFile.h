#pragma once
#include "Files/LockFile.h"

namespace Engine {

// Writes a file that appears as a whole or not at all: until Commit() the old one stays as it is, whatever happens.
// Only the user can read the new one. Missing folders are made.
class AtomicFile {
public:
    // The bytes gather beside the file, under its name with the suffix. Whoever writes there already is waited for as
    // long as the patience lasts; then it is an IOException.
    explicit AtomicFile(
        String path, std::string_view suffix = ".tmp", std::chrono::milliseconds patience = std::chrono::seconds(2));

    void Write(std::string_view bytes);
    void Commit();

private:
    int Descriptor() const;
    [[noreturn]] void Fail();

    String _path;
    std::optional<LockFile> _written; // none once it is in place or has failed
};

} // namespace Engine
