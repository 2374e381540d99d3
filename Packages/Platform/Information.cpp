#include "Platform/Information.h"

#include "Files/Folders.h"

#include <filesystem>

namespace Jub::Platform {

int64_t Information::GetFileSystemSize() { return std::filesystem::space(Folders::Current().data.CString()).capacity; }

int64_t Information::GetFileSystemFreeSize() {
    return std::filesystem::space(Folders::Current().data.CString()).available;
}

} // namespace Jub::Platform
