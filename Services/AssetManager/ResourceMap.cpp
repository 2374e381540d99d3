#include "AssetManager/ResourceMap.h"

#include "Downloads/Urls.h"
#include "Types/Describe.h"

namespace Kvd::AssetManager {

DESCRIBE(SetData, FIELDS(_name, _assets))
DESCRIBE(AssetData, FIELDS(_name, _bundle))
DESCRIBE(BundleData, FIELDS(_name, _fileName, _localSize, _downloadSize, _dependencies))
DESCRIBE(ResourceMap, FIELDS(_hash, _sets, _assets, _bundles))
DESCRIBE(ResourceMapContainer, FIELDS(map))
DESCRIBE(DlcBundleFileInfo, FIELDS(file_name, file_size, crc32))

void ResourceMap::Validate() const {
    const auto check = [](bool holds, const String& name, const char* fault) {
        if (!holds) throw InvalidDataException("The resource map is damaged: \"" + name + "\" " + fault + ".");
    };
    const auto checkIndex = [&](int32_t index, int32_t count, const String& name) {
        check(index >= 0 && index < count, name, "has an index out of range");
    };
    constexpr int64_t largestDownload = int64_t{1} << 40;
    Set<String> names;
    for (const SetData& set : _sets)
        for (const int32_t asset : set._assets) checkIndex(asset, _assets.Count(), set._name);
    for (const AssetData& asset : _assets) {
        checkIndex(asset._bundle, _bundles.Count(), asset._name);
        check(!asset._name.IsNull() && names.Add(asset._name), asset._name, "is listed twice");
    }
    for (const BundleData& bundle : _bundles) {
        DownloadableFiles::CheckPlainFileName(bundle._fileName);
        check(
            bundle._downloadSize >= 0 && bundle._downloadSize <= largestDownload, bundle._name, "has an invalid size");
        for (const int32_t dependency : bundle._dependencies) checkIndex(dependency, _bundles.Count(), bundle._name);
    }
}

List<int32_t> ResourceMap::GetAllAssetIndicesInSet(const String& set) const {
    const auto found = std::ranges::find(_sets, set, &SetData::_name);
    return found == _sets.end() ? List<int32_t>() : found->_assets.Clone();
}

List<String> ResourceMap::GetAllAssetsInSet(const String& set) const {
    List<String> names;
    for (const int32_t index : GetAllAssetIndicesInSet(set)) names.Add(_assets[index]._name);
    return names;
}

Set<int32_t> ResourceMap::GetAllBundlesIndicesForRequest(const List<String>& sets, const List<String>& assets) const {
    List<int32_t> indices;
    for (const String& set : sets) indices.AddRange(GetAllAssetIndicesInSet(set));
    for (const String& asset : assets) {
        const auto found = std::ranges::find(_assets, asset, &AssetData::_name);
        if (found == _assets.end()) throw Exception("Item not found");
        indices.Add(found - _assets.begin());
    }
    return GetBundlesOfAssets(indices);
}

Set<int32_t> ResourceMap::GetBundlesOfAssets(std::span<const int32_t> assetIndices) const {
    Set<int32_t> bundles;
    for (const int32_t asset : assetIndices) {
        bundles.Add(_assets[asset]._bundle);
        for (const int32_t dependency : _bundles[_assets[asset]._bundle]._dependencies) bundles.Add(dependency);
    }
    return bundles;
}

} // namespace Kvd::AssetManager
