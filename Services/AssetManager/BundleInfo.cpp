#include "AssetManager/BundleInfo.h"

#include "Text/Format.h"
#include "Types/Describe.h"

namespace Kvd::AssetManager {

DESCRIBE(BundleState, VALUES(Unknown, Online, Downloading, Downloaded, Loading, Loaded))

String ToText(BundleState state) { return TypeOf<BundleState>().NameOf(static_cast<int64_t>(state)); }

BundleState BundleInfo::state() const {
    if (_isFallback || _loaded) return BundleState::Loaded;
    if (!_isChecked) return BundleState::Unknown;
    if (_path.IsNull())
        return _downloadTask && !_downloadTask->IsCompleted() ? BundleState::Downloading : BundleState::Online;
    return _loadTask && !_loadTask->IsCompleted() ? BundleState::Loading : BundleState::Downloaded;
}

int64_t BundleInfo::bytesDownloaded() const {
    const BundleState current = state();
    if (current == BundleState::Downloading) return _progress->bytesDownloaded;
    return current > BundleState::Downloading ? bytesToDownload : 0;
}

BundleStateException::BundleStateException(BundleState bundleState, BundleState expectedBundleState)
    : Exception(Format("Bundle state was {0}, expected {1}", bundleState, expectedBundleState)),
      bundleState(bundleState), expectedBundleState(expectedBundleState) {}

} // namespace Kvd::AssetManager
