#include "Files/Files.h"

#include "Files/AtomicFile.h"
#include "Files/ByteSource.h"
#include "Files/SystemError.h"

#include <sys/stat.h>

#include <filesystem>

namespace Engine::Files {

namespace {

struct stat Status(const String& path) {
    struct stat status;
    if (stat(path.CString(), &status) != 0) ThrowSystemError("read", path);
    return status;
}

} // namespace

void CheckName(std::string_view name) {
    if (std::ranges::any_of(name, [](unsigned char unit) { return unit < ' ' || unit == 0x7F; }))
        throw InvalidDataException("A file name has a control character in it.");
    for (size_t start = 0; start <= name.size();) {
        const size_t end = std::min(name.find('/', start), name.size());
        const std::string_view part = name.substr(start, end - start);
        if (part.empty() || part == "." || part == "..")
            throw InvalidDataException("The file name \"" + String(name) + "\" is not allowed.");
        start = end + 1;
    }
}

String PathBelow(const String& folder, std::string_view name) {
    CheckName(name);
    return folder + "/" + name;
}

String FolderOf(const String& path) {
    const size_t slash = path.View().rfind('/');
    if (slash == std::string_view::npos) return ".";
    return path.View().substr(0, std::max<size_t>(slash, 1));
}

Bytes Read(const String& path, size_t limit) {
    FileSource file(path);
    return file.ReadToEnd(limit, Size(path));
}

void Write(const String& path, std::string_view bytes) {
    AtomicFile file(path);
    file.Write(bytes);
    file.Commit();
}

bool Exists(const String& path) {
    struct stat status;
    if (stat(path.CString(), &status) == 0) return S_ISREG(status.st_mode);
    if (errno != ENOENT && errno != ENOTDIR) ThrowSystemError("read", path);
    return false;
}

int64_t Size(const String& path) { return Status(path).st_size; }

DateTime Time(const String& path) {
    const timespec time = Status(path).st_mtim;
    return DateTime::FromUnixSeconds(time.tv_sec) + TimeSpan(time.tv_nsec / 100);
}

List<String> Below(const String& folder) {
    List<String> paths;
    std::error_code error;
    const std::filesystem::path start(folder.View());
    constexpr auto followLinks = std::filesystem::directory_options::follow_directory_symlink;
    for (std::filesystem::recursive_directory_iterator at(start, followLinks, error), end; at != end;
        at.increment(error))
        if (at->is_regular_file(error)) paths.Add(at->path().native());
    if (error && error != std::errc::no_such_file_or_directory) ThrowSystemError("list", folder, error.value());
    paths.Sort();
    return paths;
}

void CreateFolder(const String& path) {
    const auto isThere = [&] { return mkdir(path.CString(), 0700) == 0 || errno == EEXIST; };
    if (isThere()) return;
    if (errno == ENOENT && FolderOf(path) != path) {
        CreateFolder(FolderOf(path));
        if (isThere()) return;
    }
    ThrowSystemError("make the folder", path);
}

void Move(const String& from, const String& to) {
    if (rename(from.CString(), to.CString()) != 0) ThrowSystemError("replace", to);
}

void Link(const String& from, const String& to) {
    const String link = to + ".link";
    Remove(link);
    if (::link(from.CString(), link.CString()) != 0) ThrowSystemError("link", from);
    Move(link, to);
    Remove(link); // still there when both were one file already
}

String KeepAside(const String& path) {
    String aside = path + ".damaged";
    for (int32_t i = 2; Exists(aside); i++) aside = path + ".damaged" + std::to_string(i);
    Move(path, aside);
    return aside;
}

void Remove(const String& path) {
    std::error_code error;
    std::filesystem::remove_all(path.View(), error);
    if (error) ThrowSystemError("remove", path, error.value());
}

} // namespace Engine::Files
