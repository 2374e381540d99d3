#include "Downloads/OfflineDownloadableFilesFactory.h"

#include "Downloads/Urls.h"
#include "Files/Digest.h"
#include "Files/Files.h"
#include "Scene/Application.h"

namespace Kvd::DownloadableFiles {

Async<FileCheckResult> OfflineDownloadableFilesFactory::Check(String url, CancellationToken token) {
    co_await Application::Get().NextFrame(token);
    const String source = _basePath + "/" + FileNameOf(url);
    if (!Files::Exists(source)) co_return FileCheckResult{FileStatus::NotAvailable, "", 0};
    co_return FileCheckResult{FileStatus::Available, Md5::Of(Files::Read(source)), Files::Size(source)};
}

Async<DownloadResult> OfflineDownloadableFilesFactory::DownloadToFile(
    String url, String localPath, DownloadOptions options) {
    return DownloadToStream(url, [localPath](std::string_view whole) { Files::Write(localPath, whole); }, options);
}

Async<DownloadResult> OfflineDownloadableFilesFactory::DownloadToStream(
    String url, DownloadStream stream, DownloadOptions options) {
    co_await Application::Get().NextFrame(options.token);
    const Bytes bytes = Files::Read(_basePath + "/" + FileNameOf(url));
    stream(bytes);
    co_return DownloadResult{Md5::Of(bytes), std::ssize(bytes)};
}

} // namespace Kvd::DownloadableFiles
