#include "Downloads/CachedFile.h"

#include "Files/Files.h"
#include "Streams/CompositeDisposable.h"

namespace Kvd::DownloadableFiles {

Async<ETaggedFileCheckResult> RefreshCachedFile(std::shared_ptr<IDownloadableFilesFactory> files, String url,
    String localPath, std::function<void(const String& path)> validate, CancellationToken token) {
    const ETaggedFileCheckResult check = co_await CheckETagged(files, url, localPath);
    token.ThrowIfCancellationRequested();
    if (check.remoteStatus != FileStatus::Available || check.isUpToDateLocally) co_return check;
    const String candidate = localPath + ".new";
    const Disposable cleanUp([candidate] { Guard([&] { Files::Remove(candidate); }); });
    const DownloadOptions options{.token = token, .overwrite = true};
    const DownloadResult result = co_await files->DownloadToFile(url, candidate, options);
    validate(candidate);
    Files::Move(candidate, localPath);
    StoreETag(localPath, result.eTag);
    co_return check;
}

} // namespace Kvd::DownloadableFiles
