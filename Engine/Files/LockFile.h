#pragma once
#include "Types/String.h"

namespace Engine {

// A file that one owner has to himself, in this program and all others. It is gone when he is done; when his process
// dies, the lock falls, and what is left of the file goes to the next owner. Never name a file that must last.
class LockFile {
public:
    // An IOException when somebody else has it, and still has it when the patience ends.
    explicit LockFile(String path, std::chrono::milliseconds patience = {});
    ~LockFile();
    LockFile(const LockFile&) = delete;
    LockFile& operator=(const LockFile&) = delete;

    // For calls of the system.
    int Descriptor() const { return _file; }

    // The file lasts under another name, where it replaces what was there.
    void RenameTo(const String& path);

private:
    bool TryTake();

    String _path;
    int _file = -1;
};

} // namespace Engine
