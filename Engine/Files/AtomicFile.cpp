#include "Files/AtomicFile.h"

#include "Files/Files.h"
#include "Files/SystemError.h"

#include <fcntl.h>
#include <unistd.h>

namespace Engine {

namespace {

// The new name of a file lasts only when its folder is on the disk too.
void SyncFolder(const String& path) {
    const int folder = open(path.CString(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    const int error = folder < 0 || fsync(folder) != 0 ? errno : 0;
    if (folder >= 0) close(folder);
    // Some file systems can't do this.
    if (error != 0 && error != EINVAL) ThrowSystemError("write", path, error);
}

} // namespace

AtomicFile::AtomicFile(String path, std::string_view suffix, std::chrono::milliseconds patience)
    : _path(std::move(path)) {
    Files::CreateFolder(Files::FolderOf(_path));
    _written.emplace(_path + suffix, patience);
    if (ftruncate(Descriptor(), 0) != 0) Fail();
}

void AtomicFile::Write(std::string_view bytes) {
    const int file = Descriptor();
    while (!bytes.empty()) {
        const ssize_t count = write(file, bytes.data(), bytes.size());
        if (count >= 0)
            bytes.remove_prefix(count);
        else if (errno != EINTR)
            Fail();
    }
}

void AtomicFile::Commit() {
    if (fsync(Descriptor()) != 0) Fail();
    _written->RenameTo(_path);
    _written.reset();
    SyncFolder(Files::FolderOf(_path));
}

int AtomicFile::Descriptor() const {
    if (!_written) throw InvalidOperationException("The writing of " + _path + " has ended.");
    return _written->Descriptor();
}

void AtomicFile::Fail() {
    const int error = errno;
    _written.reset();
    ThrowSystemError("write", _path, error);
}

} // namespace Engine
