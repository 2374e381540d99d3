#pragma once
#include "Types/String.h"

namespace Engine {

// An exclusive lock across processes. The file is deleted on release; after a crash the next owner takes it over. Never
// use a file that must last.
class LockFile {
public:
    // Throws an IOException when another owner still holds the lock after `patience`.
    explicit LockFile(String path, std::chrono::milliseconds patience = {});
    ~LockFile();
    LockFile(const LockFile&) = delete;
    LockFile& operator=(const LockFile&) = delete;

    // Returns the file descriptor.
    int Descriptor() const { return _file; }

    // Renames the file, replacing the destination, so that it outlives the lock.
    void RenameTo(const String& path);

private:
    bool TryTake();

    String _path;
    int _file = -1;
};

} // namespace Engine
