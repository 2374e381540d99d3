#pragma once
#include "Tasks/Async.h"

namespace Kvd::DownloadableFiles {

// What a server says when it is asked for a file.
enum class FileStatus : int32_t {
    NoConnection, // nothing
    NotAvailable,
    Available,
};

struct FileCheckResult {
    FileStatus onlineStatus = FileStatus::NoConnection;
    String eTag; // names this version of the file; absent when the server gives none
};

// Fetches files from web servers.
class IDownloadableFilesFactory {
public:
    virtual ~IDownloadableFilesFactory() = default;

    // Asks for a file without fetching it.
    virtual Async<FileCheckResult> Check(String url) = 0;
    // Gives the file's ETag. The file takes the old one's place when all of it has arrived; until then, and when
    // something fails, the old one stays.
    virtual Async<String> DownloadToFile(String url, String localPath) = 0;
};

// The server answered, but not with the file.
struct FileNotAvailableException : Exception {
    explicit FileNotAvailableException(int32_t statusCode)
        : Exception("Status Code was " + String(std::to_string(statusCode))), statusCode(statusCode) {}

    int32_t statusCode;
};

struct NoFreeSpaceException : Exception {
    using Exception::Exception;
};

} // namespace Kvd::DownloadableFiles
