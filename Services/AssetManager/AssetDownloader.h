#pragma once
#include "AssetManager/AssetManager.h"

namespace Kvd::AssetManager {

// Sets and assets of the resource maps, with the bundles that hold them.
struct AssetCollection {
    List<String> sets, assets;
    List<int32_t> bundles;

    bool isOneAssetCollection() const { return sets.IsEmpty() && assets.Count() == 1; }
};

enum class QueuePriority : int32_t { Background, Normal, Immediate };
enum class QueuePosition : int32_t { Head, Tail };

struct CollectionDownloadProgress {
    int64_t bytesDownloaded = 0, bytesToDownload = 0;
};

// Downloads collections through a queue with priorities. All Immediate requests run at once and pause the others;
// without any, the first Normal request is started, or else the first Background request.
class AssetDownloader final : public IDisposable, public std::enable_shared_from_this<AssetDownloader> {
public:
    using Collection = std::shared_ptr<const AssetCollection>;

    class DownloadRequest {
    public:
        Collection collection;

        Async<> task() const { return _completion.Task(); }
        // The request ends as cancelled in the next frame.
        void Cancel() { _token = CancellationToken::Cancelled(); }

    private:
        friend class AssetDownloader;

        QueuePriority _priority{};
        CancellationToken _token;
        Completion<> _completion;
        std::optional<CancellationSource> _running; // none while it is blocked
        std::vector<Async<>> _downloadTasks;        // for each bundle, while it runs
        bool _loads = false;
        Map<int32_t, Async<>> _loadTasks;
        std::exception_ptr _error;
    };

    explicit AssetDownloader(std::shared_ptr<AssetManager> manager);
    // Cancels all requests at once.
    void Dispose() override;

    AssetManager& manager() const { return *_manager; }
    bool isShutdown() const { return _manager->isShutdown(); }
    // The waiting downloads by priority, highest first.
    const std::vector<std::shared_ptr<DownloadRequest>>& downloadQueue() const { return _queue; }

    Collection GetCollection(const List<String>& sets, const List<String>& assets) const;
    Collection GetCollection(const String& asset) const;
    bool IsCollectionDownloaded(const AssetCollection& collection) const;
    bool IsCollectionLoaded(const AssetCollection& collection) const;
    CollectionDownloadProgress GetCollectionDownloadProgress(const AssetCollection& collection) const;
    [[nodiscard]] Disposable DoNotUnloadCollection(const AssetCollection& collection) const {
        return _manager->DoNotUnload(collection.bundles);
    }

    Async<> DownloadCollection(
        Collection collection, QueuePriority priority, QueuePosition position, CancellationToken token);
    // Loads each bundle as soon as it has arrived.
    Async<> DownloadAndLoadCollection(
        Collection collection, QueuePriority priority, QueuePosition position, CancellationToken token);
    Async<> LoadCollection(Collection collection);
    Async<> LoadDownloadedBundlesInCollection(Collection collection);

    // Returns the collection's first asset of the type. The synchronous form needs the collection loaded, the
    // asynchronous one downloaded.
    void* LoadAsset(const Type& type, const AssetCollection& collection) const;
    std::vector<SubAsset> LoadAssetWithSubAssets(const Type& type, const AssetCollection& collection) const;
    Async<void*> LoadAssetAsync(const Type* type, Collection collection);
    Async<std::vector<SubAsset>> LoadAssetWithSubAssetsAsync(const Type* type, Collection collection);
    Async<void*> DownloadAndLoadAsset(const Type* type, Collection collection, QueuePriority priority,
        QueuePosition position, CancellationToken token);
    Async<std::vector<SubAsset>> DownloadAndLoadAssetWithSubAssets(const Type* type, Collection collection,
        QueuePriority priority, QueuePosition position, CancellationToken token);

private:
    std::shared_ptr<DownloadRequest> Enqueue(
        Collection collection, QueuePriority priority, QueuePosition position, CancellationToken token);
    void RunPass();
    void Unblock(DownloadRequest& request);
    static void Block(DownloadRequest& request);
    // Returns whether the request has finished.
    bool Update(DownloadRequest& request);
    const BundleInfo& Checked(int32_t index) const;
    [[noreturn]] void ThrowNotReady(const AssetCollection& collection, const char* how) const;

    std::shared_ptr<AssetManager> _manager;
    std::vector<std::shared_ptr<DownloadRequest>> _queue;
    Disposable _frames;
};
using IAssetDownloader = AssetDownloader;

} // namespace Kvd::AssetManager
