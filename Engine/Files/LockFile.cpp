#include "Files/LockFile.h"

#include "Files/SystemError.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <thread>

namespace Engine {

namespace {

// False when the owner before has renamed or removed the file since it was opened.
bool HasName(int file, const String& path) {
    struct stat opened, named;
    return fstat(file, &opened) == 0 && lstat(path.CString(), &named) == 0 && opened.st_dev == named.st_dev &&
           opened.st_ino == named.st_ino;
}

} // namespace

LockFile::LockFile(String path, std::chrono::milliseconds patience) : _path(std::move(path)) {
    const auto end = std::chrono::steady_clock::now() + patience;
    while (!TryTake()) {
        if (std::chrono::steady_clock::now() >= end) throw IOException("The file " + _path + " is in use.");
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

bool LockFile::TryTake() {
    _file = open(_path.CString(), O_RDWR | O_CREAT | O_CLOEXEC | O_NOFOLLOW, 0600);
    if (_file < 0) ThrowSystemError("open", _path);
    if (flock(_file, LOCK_EX | LOCK_NB) == 0 && HasName(_file, _path)) return true;
    close(_file);
    return false;
}

LockFile::~LockFile() {
    // Removed before the lock falls, or it could be the next owner's.
    if (_path != nullptr) unlink(_path.CString());
    close(_file);
}

void LockFile::RenameTo(const String& path) {
    if (rename(_path.CString(), path.CString()) != 0) ThrowSystemError("replace", path);
    _path = nullptr;
}

} // namespace Engine
