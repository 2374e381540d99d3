#pragma once
#include "Assets/ETaggedFiles.h"

namespace Kvd::DownloadableFiles {

// Downloads the file if the server has another version than the local copy. The download replaces that copy only when
// `validate`, which gets its path, does not throw: the last good copy survives a damaged update.
Async<ETaggedFileCheckResult> RefreshCachedFile(std::shared_ptr<IDownloadableFilesFactory> files, String url,
    String localPath, std::function<void(const String& path)> validate, CancellationToken token = {});

} // namespace Kvd::DownloadableFiles
