#pragma once
#include "AssetManager/ResourceMap.h"
#include "Assets/IDownloadableFilesFactory.h"
#include "Scene/AssetBundle.h"

namespace Kvd::AssetManager {

// States of a bundle, in the order in which it passes through them.
enum class BundleState : int32_t { Unknown, Online, Downloading, Downloaded, Loading, Loaded };
DESCRIBED(BundleState)
String ToText(BundleState state);

// A bundle of the asset manager. Its state follows from its download task and its load task.
class BundleInfo {
public:
    BundleInfo(std::shared_ptr<const ResourceMapBundle> mapBundle, const BundleData& data)
        : mapBundle(std::move(mapBundle)), name(data._name), fileName(data._fileName),
          bytesToDownload(data._downloadSize) {}

    const std::shared_ptr<const ResourceMapBundle> mapBundle; // none for a map bundle and for the fallback
    const String name, fileName;
    const int64_t bytesToDownload;

    BundleState state() const;
    int64_t bytesDownloaded() const;

private:
    friend class AssetManager;

    bool _isChecked = false;
    String _path; // absent until the file is on this device
    std::shared_ptr<DownloadableFiles::DownloadProgress> _progress =
        std::make_shared<DownloadableFiles::DownloadProgress>();
    std::optional<Async<>> _downloadTask, _loadTask;
    CancellationSource _downloadCancellation;
    int32_t _downloadCounter = 0; // callers that wait for the download
    std::shared_ptr<AssetBundle> _loaded;
    bool _isFallback = false;
};

struct AssetManagerShutdownException : Exception {
    AssetManagerShutdownException() : Exception("The asset manager has been shut down.") {}
};

struct BundleStateException : Exception {
    BundleStateException(BundleState bundleState, BundleState expectedBundleState);

    BundleState bundleState, expectedBundleState;
};
struct BundleNotDownloadedException : BundleStateException {
    explicit BundleNotDownloadedException(BundleState state) : BundleStateException(state, BundleState::Downloaded) {}
};
struct BundleNotLoadedException : BundleStateException {
    explicit BundleNotLoadedException(BundleState state) : BundleStateException(state, BundleState::Loaded) {}
};

enum class AssetManagerBundleDownloadSource : int32_t { CDN, AndroidPack };

// A step of a bundle's download, for diagnostics.
struct BundleDownloadEvent {
    enum class Kind : uint8_t { Started, Fallback, Succeeded, Cancelled, Failed };

    Kind kind;
    const BundleInfo* bundle;
    AssetManagerBundleDownloadSource source; // for Fallback, the source that was given up
    int64_t elapsedMilliseconds;
    std::exception_ptr error;
};

} // namespace Kvd::AssetManager
