#include "Files/Folders.h"

#include "Files/Files.h"
#include "Files/SystemError.h"

#include <pwd.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>

namespace Engine {

namespace {

Folders current;

String Home() {
    if (const char* home = getenv("HOME"); home && *home) return home;
    const passwd* user = getpwuid(getuid());
    if (!user) throw IOException("The user has no home folder.");
    return user->pw_dir;
}

String UserFolder(const char* variable, const char* belowHome, const String& program) {
    const char* chosen = getenv(variable);
    // A path that isn't absolute doesn't count.
    const String base = chosen && *chosen == '/' ? String(chosen) : Home() + belowHome;
    const String folder = Files::PathBelow(base, program);
    Files::CreateFolder(folder);
    if (chmod(folder.CString(), 0700) != 0) ThrowSystemError("protect", folder);
    return folder;
}

} // namespace

Folders Folders::OfUser(const String& program) {
    return {
        UserFolder("XDG_DATA_HOME", "/.local/share", program),
        UserFolder("XDG_CONFIG_HOME", "/.config", program),
        UserFolder("XDG_CACHE_HOME", "/.cache", program),
        FindContent(),
    };
}

String Folders::FindContent() {
    std::error_code error;
    std::filesystem::path folder = std::filesystem::read_symlink("/proc/self/exe", error).parent_path();
    while (!std::filesystem::exists(folder / "Content", error) && folder.has_relative_path())
        folder = folder.parent_path();
    return (folder / "Content").native();
}

const Folders& Folders::Current() {
    if (current.data == nullptr) throw InvalidOperationException("The folders of the program are not set.");
    return current;
}

void Folders::SetCurrent(Folders folders) { current = std::move(folders); }

} // namespace Engine
