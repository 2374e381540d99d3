#pragma once
#include "Files/Files.h"
#include "Files/Folders.h"

namespace Kvd::Features::TempFiles::Runtime {

struct FilePath {
    String fileName, fullPath;
};

struct TempFile {
    // Returns the path of a file in the cache folder, which need not exist.
    static FilePath Create(const String& fileName) {
        return {fileName, Files::PathBelow(Folders::Current().cache, fileName)};
    }
};

} // namespace Kvd::Features::TempFiles::Runtime
