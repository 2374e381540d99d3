#pragma once
#include "Assets/IDownloadableFilesFactory.h"

namespace Kvd::DownloadableFiles {

// Avoids waiting for a network that has just failed: for a while it answers all requests at once with the failure.
class CachedDownloadableFilesFactory final : public IDownloadableFilesFactory,
                                             public std::enable_shared_from_this<CachedDownloadableFilesFactory> {
public:
    CachedDownloadableFilesFactory(std::shared_ptr<IDownloadableFilesFactory> factory, int32_t networkCooldownSeconds)
        : _downloadableFilesFactory(std::move(factory)), _networkCooldownSeconds(networkCooldownSeconds) {}

    Async<FileCheckResult> Check(String url, CancellationToken token = {}) override;
    Async<DownloadResult> DownloadToFile(String url, String localPath, DownloadOptions options = {}) override;
    Async<DownloadResult> DownloadToStream(String url, DownloadStream stream, DownloadOptions options = {}) override;
    void ResetCooldown() override { _networkCooldownTime = 0; }

private:
    bool IsCooldownActive() const;
    void StartCooldown();
    Async<DownloadResult> Watch(Async<DownloadResult> download);

    std::shared_ptr<IDownloadableFilesFactory> _downloadableFilesFactory;
    int32_t _networkCooldownSeconds;
    double _networkCooldownTime = 0; // its end, in unscaled seconds
};

} // namespace Kvd::DownloadableFiles
