#pragma once
#include "Assets/IDownloadableFilesFactory.h"
#include "Downloads/DownloadableFilesDB.h"
#include "Net/Http.h"

namespace Kvd::DownloadableFiles {

// Implements a download to a file on top of a download to a stream.
class StreamBasedDownloadableFilesFactory : public IDownloadableFilesFactory,
                                            public std::enable_shared_from_this<StreamBasedDownloadableFilesFactory> {
public:
    explicit StreamBasedDownloadableFilesFactory(DownloadableFilesDB db) : _downloadableFilesDb(std::move(db)) {}

    // Throws IOException while another download of the same file runs.
    Async<DownloadResult> DownloadToFile(String url, String localPath, DownloadOptions options = {}) final;

private:
    DownloadableFilesDB _downloadableFilesDb;
};

// Checks with HEAD and downloads with GET. It never retries.
class HttpDownloadableFilesFactory : public StreamBasedDownloadableFilesFactory {
public:
    // Limits of a download; zero means no limit.
    struct Limits {
        std::chrono::milliseconds idleTimeout{0}, connectionTimeout{0}, timeout{0}; // the last is of the whole transfer
        int32_t maxConnections = 0;
    };

    HttpDownloadableFilesFactory(DownloadableFilesDB db, Limits limits)
        : StreamBasedDownloadableFilesFactory(std::move(db)), _limits(limits) {}

    Async<FileCheckResult> Check(String url, CancellationToken token = {}) override;
    Async<DownloadResult> DownloadToStream(String url, DownloadStream stream, DownloadOptions options = {}) override;

private:
    Async<HttpResponse> Send(HttpRequest request, CancellationToken token);

    Limits _limits;
    int32_t _connections = 0;
};

// Gives up on a transfer that stalls.
struct WebRequestDownloadableFilesFactory final : HttpDownloadableFilesFactory {
    WebRequestDownloadableFilesFactory(DownloadableFilesDB db, std::chrono::milliseconds idleTimeout)
        : HttpDownloadableFilesFactory(std::move(db), {.idleTimeout = idleTimeout}) {}
};

// Limits the time to connect and the number of parallel transfers. One that stands still for a minute has failed.
struct AltHttpDownloadableFilesFactory final : HttpDownloadableFilesFactory {
    AltHttpDownloadableFilesFactory(
        DownloadableFilesDB db, std::chrono::milliseconds connectionTimeout, int32_t maxConnections)
        : HttpDownloadableFilesFactory(std::move(db), {.idleTimeout = std::chrono::minutes(1),
                                                          .connectionTimeout = connectionTimeout,
                                                          .maxConnections = maxConnections}) {}
};

// Downloads the small files that the game needs to start. The player waits for them, so a slow server is given up soon.
struct StartupFilesFactory final : HttpDownloadableFilesFactory {
    explicit StartupFilesFactory(DownloadableFilesDB db)
        : HttpDownloadableFilesFactory(
              std::move(db), {.idleTimeout = std::chrono::seconds(5), .timeout = std::chrono::minutes(1)}) {}
};

// Part of the message of a download that lost its connection or never had one.
constexpr const char* CannotConnectText = "Error: Cannot connect to destination host";

// Returns whether the error, one of its causes or a member of an aggregate is a lost or stalled connection.
bool IsSocketError(const std::exception_ptr& error);
// The same for a disk without room.
bool IsDiskFull(const std::exception_ptr& error);

} // namespace Kvd::DownloadableFiles
