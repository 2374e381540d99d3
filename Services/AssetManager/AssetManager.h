#pragma once
#include "AssetManager/BundleInfo.h"
#include "AssetManager/ShippedBundles.h"
#include "Assets/IAssetProvider.h"
#include "Streams/Subject.h"

namespace Kvd::AssetManager {

using Features::DLC::Providers::IResourceAssetProvider;
using Features::DLC::Providers::SubAsset;

// Owns the bundles of all added resource maps: finds, downloads, loads and unloads them. Bundles are addressed by their
// index in bundles(). After Shutdown(), all operations throw AssetManagerShutdownException.
class AssetManager final : public std::enable_shared_from_this<AssetManager> {
public:
    struct Settings {
        String onlineDir;          // the address that bundles are downloaded from
        String streamingAssetsDir; // holds the bundles that come with the game; "package!/folder" inside an archive
        String localDir;           // holds the downloaded bundles
        List<String> bundlesInStreamingAssets;
        List<AssetPackInfo> assetPackInfos;
        std::shared_ptr<IAssetPackDelivery> assetPacks; // needed with assetPackInfos
        // Serves the assets that no map lists, as bundle 0. Without it they are an error.
        std::shared_ptr<IResourceAssetProvider> fallbackAssetLoader;
    };

    AssetManager(Settings settings, std::shared_ptr<DownloadableFiles::IDownloadableFilesFactory> files);

    const String& onlineDir() const { return _settings.onlineDir; }
    const std::vector<std::shared_ptr<const ResourceMapBundle>>& mapBundles() const { return _mapBundles; }
    const List<std::shared_ptr<BundleInfo>>& bundles() const { return _bundles; }
    const Observable<BundleDownloadEvent>& downloadEvents() const { return _downloadEvents; }

    // Downloads the map bundle unless it is on this device, and adds its maps. A damaged map adds nothing.
    Async<> AddResourceMap(String fileName, CancellationToken token);
    List<int32_t> GetBundlesForAssets(const List<String>& sets, const List<String>& assets) const;
    // The asset's own bundle comes first.
    List<int32_t> GetBundlesForAsset(const String& asset) const;

    // Looks for the bundle's file on this device, once.
    void CheckBundle(int32_t index);
    void CheckAllBundles();
    // Callers share one download, which is cancelled when the last of them has given up.
    Async<> DownloadBundle(int32_t index, CancellationToken token);
    Async<> LoadBundle(int32_t index);

    // The bundle must be loaded. Returns nullptr when it has no such asset.
    void* LoadAsset(const Type& type, int32_t index, const String& asset) const;
    std::vector<SubAsset> LoadAssetWithSubAssets(const Type& type, int32_t index, const String& asset) const;

    bool CanUnloadBundle(int32_t index) const { return At(index)->state() != BundleState::Loading; }
    void UnloadBundle(int32_t index);
    // Protects the bundles from UnloadAllExcept until the result is disposed.
    [[nodiscard]] Disposable DoNotUnload(const List<int32_t>& indices);
    void UnloadAllExcept(const List<int32_t>& indices);

    // Deletes the files of the local folder, and removes the asset packs, that no added map needs.
    void CleanupLocalFiles(const List<String>& namesToKeep);
    // Copies the bundles that come with the game out of its package into the local folder.
    Async<> DecompressStreamingAssets(std::shared_ptr<ExtractionProgress> progress, CancellationToken token);

    // Unloads all bundles. Loads that still run end with AssetManagerShutdownException.
    void Shutdown();
    bool isShutdown() const { return _isShutdown; }

private:
    using Handler = std::shared_ptr<BundleInfo>;

    void ThrowIfShutdown() const;
    const Handler& At(int32_t index) const;
    const AssetBundle& Loaded(int32_t index) const;
    String LocalPath(const String& fileName) const { return _settings.localDir + "/" + fileName; }
    const AssetPackInfo* FindPack(const String& fileName) const;

    void AddMap(const String& fileName, ResourceMap map);
    void AddKnown(Set<int32_t>& to, const List<int32_t>* known, const String& what) const;
    void Check(BundleInfo& bundle);
    Async<> Download(Handler bundle, CancellationToken token);
    Async<> DownloadBundleImpl(Handler bundle, CancellationToken token);
    Async<bool> DownloadPack(Handler bundle, String pack, CancellationToken token);
    Async<> Load(Handler bundle);
    Async<> LoadBundleImpl(Handler bundle);

    Settings _settings;
    std::shared_ptr<DownloadableFiles::IDownloadableFilesFactory> _files;
    std::vector<std::shared_ptr<const ResourceMapBundle>> _mapBundles;
    List<Handler> _bundles;
    Map<String, List<int32_t>> _setsToBundles, _assetsToBundles;
    std::vector<std::weak_ptr<const List<int32_t>>> _doNotUnloadBundles;
    Subject<BundleDownloadEvent> _downloadEvents;
    bool _isLoadingMapBundle = false, _isPackInProgress = false, _isShutdown = false;
};
using IAssetManager = AssetManager;

} // namespace Kvd::AssetManager
