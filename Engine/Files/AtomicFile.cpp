#include "Files/AtomicFile.h"

#include "Files/Files.h"
#include "Files/SystemError.h"

#include <fcntl.h>
#include <unistd.h>

#include <mutex>

namespace Engine {

namespace {

void SyncFolder(const String& path) {
    const int folder = open(path.CString(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    const int error = folder < 0 || fsync(folder) != 0 ? errno : 0;
    if (folder >= 0) close(folder);
    // Some file systems can't do this, and the folder may have been removed.
    if (error != 0 && error != EINVAL && error != ENOENT) ThrowSystemError("write", path, error);
}

// The folders of files whose new names a power cut can still undo. A worker may sync them when the program ends, so
// they are never destroyed.
struct UnsyncedFolders {
    std::mutex mutex;
    std::vector<String> paths;
};
UnsyncedFolders& unsynced = *new UnsyncedFolders;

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
    Replace();
    SyncFolders();
}

void AtomicFile::Replace() {
    if (fsync(Descriptor()) != 0) Fail();
    SyncFolders();
    _written->RenameTo(_path);
    _written.reset();
    const std::lock_guard lock(unsynced.mutex);
    unsynced.paths.push_back(Files::FolderOf(_path));
}

void AtomicFile::SyncFolders() {
    const std::lock_guard lock(unsynced.mutex);
    while (!unsynced.paths.empty()) {
        const String path = std::move(unsynced.paths.back());
        unsynced.paths.pop_back(); // a folder that can't be synced must not keep other files from being written
        SyncFolder(path);
    }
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
