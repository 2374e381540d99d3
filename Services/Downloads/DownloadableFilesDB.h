#pragma once
#include "Types/String.h"

namespace Kvd::DownloadableFiles {

// Records the running file downloads, so that the partial files of a killed process are deleted at the next start.
class DownloadableFilesDB {
public:
    static constexpr const char* TempSuffix = ".download";

    // Deletes what interrupted downloads left behind. Running downloads and finished files are left alone.
    explicit DownloadableFilesDB(const String& locationPath);

    // Returns the path of the new lock record.
    String CreateLock(const String& localPath, const String& tempPath) const;
    void DestroyLock(const String& lockPath) const;

private:
    String _path;
};

} // namespace Kvd::DownloadableFiles
