#include "Assets/ETaggedFiles.h"

#include "Files/Files.h"

namespace Kvd::DownloadableFiles {

namespace {

String TagPath(const String& localPath) { return localPath + ".tag"; }

// Absent when there is no copy, or nobody knows what it is.
String LocalTag(const String& localPath) {
    try {
        if (Files::Exists(localPath)) return Files::Read(TagPath(localPath), 1 << 16);
    } catch (const Exception&) {
    }
    return nullptr;
}

} // namespace

Async<ETaggedFileCheckResult> CheckETagged(
    std::shared_ptr<IDownloadableFilesFactory> files, String url, String localPath) {
    const FileCheckResult check = co_await files->Check(url);
    const String tag = LocalTag(localPath);
    co_return ETaggedFileCheckResult{
        .remoteStatus = check.onlineStatus,
        .isCachedLocally = !tag.IsNull(),
        .isUpToDateLocally = check.onlineStatus == FileStatus::Available && !tag.IsNull() && check.eTag == tag,
    };
}

Async<> DownloadETagged(std::shared_ptr<IDownloadableFilesFactory> files, String url, String localPath) {
    const String tag = co_await files->DownloadToFile(url, localPath);
    Files::Write(TagPath(localPath), tag);
}

Async<> CheckAndDownloadETagged(std::shared_ptr<IDownloadableFilesFactory> files, String url, String localPath) {
    const ETaggedFileCheckResult check = co_await CheckETagged(files, url, localPath);
    if (!check.isUpToDateLocally) co_await DownloadETagged(files, url, localPath);
}

void ForgetETag(const String& localPath) { Files::Remove(TagPath(localPath)); }

} // namespace Kvd::DownloadableFiles
