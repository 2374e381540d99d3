#pragma once
#include "Files/Files.h"
#include "Files/Folders.h"

namespace Kvd::Features::TempFiles::Runtime {

struct FilePath {
    String fileName, fullPath;
};

struct TempFile {
    // Where a file of this name lies among those that can be fetched or made again. It need not be there.
    static FilePath Create(const String& fileName) {
        return {fileName, Files::PathBelow(Folders::Current().cache, fileName)};
    }
};

} // namespace Kvd::Features::TempFiles::Runtime
