#include "Assets/ETaggedFiles.h"

#include "Files/Files.h"

namespace Kvd::DownloadableFiles {

namespace {

String TagPath(const String& localPath) { return localPath + ".tag"; }

} // namespace

String LocalETag(const String& localPath) {
    try {
        if (Files::Exists(localPath)) return Files::Read(TagPath(localPath), 1 << 16);
    } catch (const Exception&) {
    }
    return nullptr;
}

Async<ETaggedFileCheckResult> CheckETagged(
    std::shared_ptr<IDownloadableFilesFactory> files, String url, String localPath) {
    const FileCheckResult check = co_await files->Check(url);
    const String tag = LocalETag(localPath);
    co_return ETaggedFileCheckResult{
        .remoteStatus = check.onlineStatus,
        .isCachedLocally = !tag.IsNull(),
        .isUpToDateLocally = check.onlineStatus == FileStatus::Available && !tag.IsNullOrEmpty() && check.eTag == tag,
    };
}

Async<> DownloadETagged(
    std::shared_ptr<IDownloadableFilesFactory> files, String url, String localPath, CancellationToken token) {
    const DownloadOptions options{.token = token, .overwrite = true};
    const DownloadResult result = co_await files->DownloadToFile(url, localPath, options);
    StoreETag(localPath, result.eTag);
}

Async<> CheckAndDownloadETagged(
    std::shared_ptr<IDownloadableFilesFactory> files, String url, String localPath, CancellationToken token) {
    const ETaggedFileCheckResult check = co_await CheckETagged(files, url, localPath);
    if (!check.isUpToDateLocally) co_await DownloadETagged(files, url, localPath, token);
}

void StoreETag(const String& localPath, const String& eTag) { Files::Write(TagPath(localPath), eTag); }

void ForgetETag(const String& localPath) { Files::Remove(TagPath(localPath)); }

} // namespace Kvd::DownloadableFiles
