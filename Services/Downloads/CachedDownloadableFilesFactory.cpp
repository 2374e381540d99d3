#include "Downloads/CachedDownloadableFilesFactory.h"

#include "Downloads/HttpDownloadableFilesFactory.h"
#include "Scene/Application.h"

namespace Kvd::DownloadableFiles {

bool CachedDownloadableFilesFactory::IsCooldownActive() const {
    return Application::Get().GetTime().unscaled < _networkCooldownTime;
}

void CachedDownloadableFilesFactory::StartCooldown() {
    _networkCooldownTime = Application::Get().GetTime().unscaled + _networkCooldownSeconds;
}

Async<FileCheckResult> CachedDownloadableFilesFactory::Check(String url, CancellationToken token) {
    if (IsCooldownActive()) co_return FileCheckResult{FileStatus::NoConnection, "", 0};
    const FileCheckResult result = co_await _downloadableFilesFactory->Check(url, token);
    if (result.onlineStatus == FileStatus::NoConnection) StartCooldown();
    co_return result;
}

Async<DownloadResult> CachedDownloadableFilesFactory::DownloadToFile(
    String url, String localPath, DownloadOptions options) {
    if (IsCooldownActive()) throw Exception("Network cooldown is already active, requested url: " + url);
    co_return co_await Watch(_downloadableFilesFactory->DownloadToFile(url, localPath, options));
}

Async<DownloadResult> CachedDownloadableFilesFactory::DownloadToStream(
    String url, DownloadStream stream, DownloadOptions options) {
    if (IsCooldownActive()) throw Exception("Network cooldown is already active request url: " + url);
    co_return co_await Watch(_downloadableFilesFactory->DownloadToStream(url, stream, options));
}

Async<DownloadResult> CachedDownloadableFilesFactory::Watch(Async<DownloadResult> download) {
    co_await download.Ended();
    if (IsSocketError(download.Error())) StartCooldown(); // a status such as 404 says that the network works
    co_return download.Result();
}

} // namespace Kvd::DownloadableFiles
