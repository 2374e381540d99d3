#pragma once
#include "AssetManager/AssetDownloader.h"
#include "Dlc/DlcBundlesChecker.h"
#include "Dlc/DlcConnectionProblemWatcher.h"
#include "Dlc/IDlcGateAssetManager.h"

namespace Kvd::Features::DLC {

// Gets gates from the bundles of the resource map.
class DlcGateAssetManager final : public IDlcGateAssetManager,
                                  public IDisposable,
                                  public std::enable_shared_from_this<DlcGateAssetManager> {
public:
    DlcGateAssetManager(std::shared_ptr<AssetManager::AssetDownloader> downloader,
        std::shared_ptr<DlcConnectionProblemWatcher> watcher, std::shared_ptr<DlcBundlesChecker> checker)
        : _downloader(std::move(downloader)), _watcher(std::move(watcher)), _bundlesChecker(std::move(checker)) {}
    // Stops all downloads and unloads all bundles.
    void Dispose() override;

    List<String> resourceMaps() const override;
    List<Gate> gates() const override { return _loadedGates.Clone(); }
    List<String> GetBundleFiles(Gate gate) override;
    bool IsDownloaded(Gate gate) override { return _downloader->IsCollectionDownloaded(*DataOf(gate).collection); }
    DlcGateStatus GetDownloadProgress(Gate gate) override;
    std::optional<DlcGateStatus> GetDownloadingProgress(Gate gate) override;
    Async<> DownloadAsync(Gate gate, CancellationToken token) override;
    Async<> StopAllAsync() override;
    bool IsLoaded(Gate gate) const override { return _loadedGates.Contains(gate); }
    Async<> LoadAsync(Gate gate, CancellationToken token) override;
    void Cleanup(Gate gate) override;
    void MarkCheckBundles(Gate gate) override;

private:
    struct DlcGateMetaData {
        AssetManager::AssetDownloader::Collection collection;
        int64_t alreadyDownloadedBytes;
    };

    DlcGateMetaData DataOf(Gate gate);

    std::shared_ptr<AssetManager::AssetDownloader> _downloader;
    std::shared_ptr<DlcConnectionProblemWatcher> _watcher;
    std::shared_ptr<DlcBundlesChecker> _bundlesChecker;
    Map<Gate, DlcGateMetaData> _collectionCache;
    List<Gate> _loadedGates, _downloading;
};

} // namespace Kvd::Features::DLC
