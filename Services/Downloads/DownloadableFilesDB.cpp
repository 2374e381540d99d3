#include "Downloads/DownloadableFilesDB.h"

#include "Files/Files.h"
#include "Files/Guid.h"
#include "Files/LockFile.h"
#include "Types/Exception.h"

namespace Kvd::DownloadableFiles {

DownloadableFilesDB::DownloadableFilesDB(const String& locationPath) : _path(locationPath + "/DownloadableFilesDB") {
    for (const String& lock : Files::Below(_path)) {
        try {
            const List<String> lines = String(Files::Read(lock)).Split("\n");
            // Taking the file fails while a download holds it; releasing it deletes it.
            if (lines.Count() >= 2 && lines[0] == lines[1] + TempSuffix && Files::Exists(lines[0]))
                const LockFile partial(lines[0]);
        } catch (const IOException&) {
            continue;
        }
        DestroyLock(lock);
    }
}

String DownloadableFilesDB::CreateLock(const String& localPath, const String& tempPath) const {
    const String lockPath = _path + "/" + NewGuid();
    Files::Write(lockPath, tempPath + "\n" + localPath);
    return lockPath;
}

void DownloadableFilesDB::DestroyLock(const String& lockPath) const {
    try {
        Files::Remove(lockPath);
    } catch (const IOException&) { // the next start tries again
    }
}

} // namespace Kvd::DownloadableFiles
