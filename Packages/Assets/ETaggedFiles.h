#pragma once
#include "Assets/IDownloadableFilesFactory.h"

// Local copies of files on a server, each with the ETag that it came with beside it.
namespace Kvd::DownloadableFiles {

struct ETaggedFileCheckResult {
    FileStatus remoteStatus = FileStatus::NoConnection;
    bool isCachedLocally = false;
    bool isUpToDateLocally = false; // false also when the server can't be reached
};

Async<ETaggedFileCheckResult> CheckETagged(
    std::shared_ptr<IDownloadableFilesFactory> files, String url, String localPath);
// A failure leaves the local copy as it was.
Async<> DownloadETagged(
    std::shared_ptr<IDownloadableFilesFactory> files, String url, String localPath, CancellationToken token = {});
// Only when the local copy is not known to be up to date.
Async<> CheckAndDownloadETagged(
    std::shared_ptr<IDownloadableFilesFactory> files, String url, String localPath, CancellationToken token = {});

// Returns the ETag of the local copy; absent when there is no copy or its ETag is unknown.
String LocalETag(const String& localPath);
void StoreETag(const String& localPath, const String& eTag);

// The local copy is damaged: it no longer counts as up to date.
void ForgetETag(const String& localPath);

} // namespace Kvd::DownloadableFiles
