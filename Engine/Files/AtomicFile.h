#pragma once
#include "Files/LockFile.h"

namespace Engine {

// Writes a file that appears as a whole or not at all: until Commit() the old one stays as it is, whatever happens.
// Only the user can read the new one. Missing folders are made.
class AtomicFile {
public:
    // Writes to a temporary file, the path with the suffix. Waits for another writer as long as `patience`, then throws
    // an IOException.
    explicit AtomicFile(
        String path, std::string_view suffix = ".tmp", std::chrono::milliseconds patience = std::chrono::seconds(2));

    void Write(std::string_view bytes);
    void Commit();
    // Puts the file in place like Commit, but leaves SyncFolders to the caller. Until then, a power cut can bring the
    // old file back. Files reach the disk in the order in which they were put in place.
    void Replace();
    // Waits until no power cut can undo a Replace.
    static void SyncFolders();

private:
    int Descriptor() const;
    [[noreturn]] void Fail();

    String _path;
    std::optional<LockFile> _written; // none once it is in place or has failed
};

} // namespace Engine
