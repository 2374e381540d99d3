#include "Files/ContentFile.h"

#include "Files/Files.h"
#include "Files/Folders.h"

namespace Engine {

static std::mutex mountMutex;
static std::vector<String> mountedFolders;

String ContentFile(std::string_view name) {
    const std::lock_guard lock(mountMutex);
    for (auto folder = mountedFolders.rbegin(); folder != mountedFolders.rend(); ++folder)
        if (String path = Files::PathBelow(*folder, name); Files::Exists(path)) return path;
    return Files::PathBelow(Folders::Current().content, name);
}

void MountContent(const String& folder) {
    const std::lock_guard lock(mountMutex);
    mountedFolders.push_back(folder);
}

void UnmountContent(const String& folder) {
    const std::lock_guard lock(mountMutex);
    std::erase(mountedFolders, folder);
}

} // namespace Engine
