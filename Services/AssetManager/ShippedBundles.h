#pragma once
#include "Assets/IDownloadableFilesFactory.h"
#include "Types/List.h"
#include "Types/Map.h"
#include "Types/Type.h"

namespace Kvd::AssetManager {

// Bundles that a store installs together, beside the game.
struct AssetPackInfo {
    String name;
    List<String> bundles; // file names
};
DESCRIBED(AssetPackInfo)

// Lists the bundles that come with the game instead of from the content server.
struct AssetBundlesDescriptor {
    static constexpr const char* DEFAULT_RESOURCE_NAME = "AssetBundlesDescriptor";

    List<String> bundlesInStreamingAssets;
    List<AssetPackInfo> googleAssetPacks;
};
DESCRIBED(AssetBundlesDescriptor)

// The store's service that installs asset packs.
class IAssetPackDelivery {
public:
    virtual ~IAssetPackDelivery() = default;

    // Returns an empty text while the pack is not installed.
    virtual String InstallFolder(const String& pack) = 0;
    // Calls `onProgress` with values from 0 to 1.
    virtual Async<> Download(String pack, std::function<void(float)> onProgress, CancellationToken token) = 0;
    virtual void Remove(const String& pack) = 0;
};

struct ExtractionProgress {
    int32_t filesToDecompress = 0, filesDecompressed = 0;
};

namespace ApkReader {

// Copies entries of the game's package, a zip archive, to local files. `destinations` has a path for each entry name.
Async<> Extract(String apkPath, Map<String, String> destinations, std::shared_ptr<ExtractionProgress> progress,
    CancellationToken token);

} // namespace ApkReader

} // namespace Kvd::AssetManager
