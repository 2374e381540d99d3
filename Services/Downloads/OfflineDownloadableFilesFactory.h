#pragma once
#include "Assets/IDownloadableFilesFactory.h"

namespace Kvd::DownloadableFiles {

// Serves the files of a local folder by the last segment of their address. The ETag of a file is its MD5.
class OfflineDownloadableFilesFactory final : public IDownloadableFilesFactory,
                                              public std::enable_shared_from_this<OfflineDownloadableFilesFactory> {
public:
    explicit OfflineDownloadableFilesFactory(String basePath) : _basePath(std::move(basePath)) {}

    Async<FileCheckResult> Check(String url, CancellationToken token = {}) override;
    Async<DownloadResult> DownloadToFile(String url, String localPath, DownloadOptions options = {}) override;
    Async<DownloadResult> DownloadToStream(String url, DownloadStream stream, DownloadOptions options = {}) override;

private:
    String _basePath;
};

} // namespace Kvd::DownloadableFiles
