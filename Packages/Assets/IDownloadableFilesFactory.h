#pragma once
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"

namespace Kvd::DownloadableFiles {

// What a server says when it is asked for a file.
enum class FileStatus : int32_t {
    NoConnection, // nothing
    NotAvailable,
    Available,
};

struct FileCheckResult {
    FileStatus onlineStatus = FileStatus::NoConnection;
    String eTag;                 // names this version of the file; absent when the server gives none
    std::optional<int64_t> size; // in bytes
};

struct DownloadResult {
    String eTag;
    int64_t size = 0; // in bytes
};

// Written by a download while its data arrive.
struct DownloadProgress {
    int64_t bytesDownloaded = 0;
    std::optional<int64_t> bytesToDownload; // once the server has announced it
};

struct DownloadOptions {
    std::shared_ptr<DownloadProgress> progress;
    CancellationToken token;
    bool overwrite = false;         // without it, a file that exists already is an error
    int64_t largestFile = 64 << 20; // in bytes; a longer one is an error
};

// Receives the body piece by piece, possibly on another thread.
using DownloadStream = std::function<void(std::string_view piece)>;

// Fetches files from web servers.
class IDownloadableFilesFactory {
public:
    virtual ~IDownloadableFilesFactory() = default;

    // Asks for a file without fetching it.
    virtual Async<FileCheckResult> Check(String url, CancellationToken token = {}) = 0;
    // The file replaces the old one when all of it has arrived. Until then, and after a failure, the old one stays.
    virtual Async<DownloadResult> DownloadToFile(String url, String localPath, DownloadOptions options = {}) = 0;
    virtual Async<DownloadResult> DownloadToStream(String url, DownloadStream stream, DownloadOptions options = {}) = 0;
    // Ends the pause that some factories make after a failure, so that the next request is sent again.
    virtual void ResetCooldown() {}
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
