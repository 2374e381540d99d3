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
    constexpr int32_t length = 16; // hexadecimal digits
    const String path = Folders::Current().data + "/device-id";
    const auto isWhole = [&] {
        if (Files::Size(path) != length) return false;
        const String id = Files::Read(path); // after a power cut it may be all zero bytes
        return std::ranges::all_of(id.View(), [](unsigned char digit) { return std::isxdigit(digit); });
    };
    if (Files::Exists(path) && !isWhole()) Files::KeepAside(path);
    if (!Files::Exists(path)) Files::Write(path, Bytes(NewGuid().Replace("-", "").Substring(0, length)));
    return Files::Read(path);
}

} // namespace Jub::Platform
