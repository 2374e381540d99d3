#include "Platform/Information.h"

#include "Files/Files.h"
#include "Files/Folders.h"
#include "Files/Guid.h"

#include <filesystem>

namespace Jub::Platform {

int64_t Information::GetFileSystemSize() { return std::filesystem::space(Folders::Current().data.CString()).capacity; }

int64_t Information::GetFileSystemFreeSize() {
    return std::filesystem::space(Folders::Current().data.CString()).available;
}

String Information::androidId() {
    constexpr int32_t length = 16;
    const String path = Folders::Current().data + "/device-id";
    if (Files::Exists(path) && Files::Size(path) != length) Files::KeepAside(path);
    if (!Files::Exists(path)) Files::Write(path, Bytes(NewGuid().Replace("-", "").Substring(0, length)));
    return Files::Read(path);
}

} // namespace Jub::Platform
