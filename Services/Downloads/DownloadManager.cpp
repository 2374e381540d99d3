#include "Downloads/DownloadManager.h"

#include "Scene/Application.h"
#include "Text/Format.h"

namespace Kvd::DownloadableFiles {

int64_t DownloadManager::PredictDiskSpace() const {
    int64_t free = _getRemainingDiskSpace();
    for (const auto& task : _downloadTasks) free -= task->progress->bytesToDownload.value_or(0);
    return free;
}

void DownloadManager::InterruptIfFull() {
    if (PredictDiskSpace() >= _minimumSpaceToInterrupt) return;
    for (const auto& task : std::vector(_downloadTasks)) task->interrupt.Cancel();
}

Async<DownloadResult> DownloadManager::DownloadToFile(String url, String localPath, DownloadOptions options) {
    if (PredictDiskSpace() < _minimumSpaceToStart)
        throw NoFreeSpaceException(Format("Download from {0} to {1} failed to start.\n Disk space is less than {2}",
            url, localPath, _minimumSpaceToStart));
    if (!options.progress) options.progress = std::make_shared<DownloadProgress>();
    const auto task = std::make_shared<DownloadTask>(options.progress);
    const CancellationSource either{options.token, task->interrupt.Token()};
    options.token = either.Token();
    if (_downloadTasks.empty()) _frames = Application::Get().Frames().Subscribe([this] { InterruptIfFull(); });
    _downloadTasks.push_back(task);
    const Disposable remove([this, task] {
        std::erase(_downloadTasks, task);
        if (_downloadTasks.empty()) _frames.Dispose();
    });
    try {
        co_return co_await _factory->DownloadToFile(url, localPath, options);
    } catch (const OperationCanceledException&) {
        if (!task->interrupt.IsCancellationRequested()) throw;
        throw NoFreeSpaceException(
            "Download from " + url + " to " + localPath + " interrupted due to no disk space available");
    } catch (const std::exception&) {
        const int64_t remaining = _getRemainingDiskSpace();
        if (remaining >= _minimumSpaceToInterrupt) throw;
        throw NoFreeSpaceException(Format("Download from {0} to {1} excepted while there is {2} bytes left on disk",
                                       url, localPath, remaining),
            std::current_exception());
    }
}

} // namespace Kvd::DownloadableFiles
