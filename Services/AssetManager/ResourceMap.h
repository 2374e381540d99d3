#pragma once
#include "Types/List.h"
#include "Types/Set.h"
#include "Types/Type.h"

namespace Kvd::AssetManager {

// Assets that a screen or feature needs together.
struct SetData {
    String _name;
    List<int32_t> _assets; // indices into the map's assets
};
DESCRIBED(SetData)

struct AssetData {
    String _name;        // its content path
    int32_t _bundle = 0; // index into the map's bundles
};
DESCRIBED(AssetData)

struct BundleData {
    String _name, _fileName;
    int64_t _localSize = 0, _downloadSize = 0; // in bytes
    List<int32_t> _dependencies;               // every bundle that this one needs, also indirectly
};
DESCRIBED(BundleData)

// Describes a body of downloadable content. The names of the fields are those of the file format.
struct ResourceMap {
    String _hash;
    List<SetData> _sets;
    List<AssetData> _assets;
    List<BundleData> _bundles;

    // Throws InvalidDataException for an index out of range, a repeated asset or a file name that is not plain.
    void Validate() const;

    // Returns the assets or bundles of a set; none for an unknown set.
    List<int32_t> GetAllAssetIndicesInSet(const String& set) const;
    List<String> GetAllAssetsInSet(const String& set) const;
    // Returns the bundles that the sets and assets need, each asset's own bundle before its dependencies.
    Set<int32_t> GetAllBundlesIndicesForRequest(const List<String>& sets, const List<String>& assets) const;
    Set<int32_t> GetBundlesOfAssets(std::span<const int32_t> assetIndices) const;
};
DESCRIBED(ResourceMap)

// A JSON file in a map bundle.
struct ResourceMapContainer {
    static constexpr const char* DEFAULT_ASSET_PATH = "ResourceMapContainer";

    ResourceMap map;
};
DESCRIBED(ResourceMapContainer)

// A map that was added to the asset manager.
struct ResourceMapBundle {
    String url, filename;
    int32_t startIndex = 0; // the global index of its first bundle
    ResourceMap map;
};

// An entry of the integrity file that is published beside a resource map.
struct DlcBundleFileInfo {
    String file_name;
    int64_t file_size = 0;
    uint32_t crc32 = 0;
};
DESCRIBED(DlcBundleFileInfo)

} // namespace Kvd::AssetManager
