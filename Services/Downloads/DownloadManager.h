#pragma once
#include "Assets/IDownloadableFilesFactory.h"
#include "Downloads/DiskSpace.h"
#include "Streams/CompositeDisposable.h"

namespace Kvd::DownloadableFiles {

// Refuses or interrupts file downloads with NoFreeSpaceException when the disk is nearly full.
class DownloadManager final : public IDownloadableFilesFactory, public std::enable_shared_from_this<DownloadManager> {
public:
    // The thresholds are in bytes.
    DownloadManager(std::shared_ptr<IDownloadableFilesFactory> factory, int64_t minimumSpaceToStart,
        int64_t minimumSpaceToInterrupt, GetRemainingDiskSpace getRemainingDiskSpace)
        : _factory(std::move(factory)), _getRemainingDiskSpace(WithFallback(std::move(getRemainingDiskSpace))),
          _minimumSpaceToStart(minimumSpaceToStart), _minimumSpaceToInterrupt(minimumSpaceToInterrupt) {}

    Async<FileCheckResult> Check(String url, CancellationToken token = {}) override {
        return _factory->Check(url, token);
    }
    Async<DownloadResult> DownloadToFile(String url, String localPath, DownloadOptions options = {}) override;
    Async<DownloadResult> DownloadToStream(String url, DownloadStream stream, DownloadOptions options = {}) override {
        return _factory->DownloadToStream(url, std::move(stream), std::move(options));
    }

private:
    struct DownloadTask {
        std::shared_ptr<DownloadProgress> progress;
        CancellationSource interrupt;
    };

    // The free bytes minus the announced sizes of the running downloads.
    int64_t PredictDiskSpace() const;
    void InterruptIfFull();

    std::shared_ptr<IDownloadableFilesFactory> _factory;
    GetRemainingDiskSpace _getRemainingDiskSpace;
    int64_t _minimumSpaceToStart, _minimumSpaceToInterrupt;
    std::vector<std::shared_ptr<DownloadTask>> _downloadTasks;
    Disposable _frames; // while downloads run
};

} // namespace Kvd::DownloadableFiles
