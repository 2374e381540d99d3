#include "AssetManager/BundleBuilder.h"

#include "AssetManager/ResourceMap.h"
#include "Files/Digest.h"
#include "Files/Files.h"
#include "Files/Zip.h"
#include "Json/JSONCodec.h"
#include "Scene/AssetBundle.h"
#include "Types/Describe.h"

namespace Kvd::AssetManager {

DESCRIBE(BundleDefinition, FIELDS(name, sets, folders, dependencies))

namespace {

class BundleBuilder {
public:
    explicit BundleBuilder(String contentFolder) : _contentFolder(std::move(contentFolder)) {}

    void Add(const BundleDefinition& definition) {
        BundleData bundle{._name = definition.name, ._dependencies = FindDependencies(definition)};
        Map<String, Bytes> files;
        for (const String& folder : definition.folders)
            for (const String& path : Files::Below(Files::PathBelow(_contentFolder, folder))) {
                const String name = path.View().substr(_contentFolder.View().size() + 1);
                if (!_takenFiles.Add(name)) continue;
                bundle._localSize += files.Add(name, Files::Read(path)).size();
                AddAsset(AssetNameOf(name), definition);
            }
        bundle._fileName = Publish(definition.name, files);
        bundle._downloadSize = _published.files.Get(bundle._fileName).size();
        _map._bundles.Add(std::move(bundle));
    }

    PublishedBundles Finish() {
        JSON::JSONCodec json;
        _map._hash = Md5::Of(json.Encode(_map));
        _map.Validate();
        Map<String, Bytes> files;
        files.Add(String(ResourceMapContainer::DEFAULT_ASSET_PATH) + ".json",
            json.Encode(ResourceMapContainer{std::move(_map)}));
        _published.resourceMapFileName = Publish("resource_map", files);
        _published.files.Add(_published.resourceMapFileName + "_info.txt", json.Encode(_integrity));
        return std::move(_published);
    }

private:
    List<int32_t> FindDependencies(const BundleDefinition& definition) const {
        Set<int32_t> all;
        for (const String& name : definition.dependencies) {
            const auto found = std::ranges::find(_map._bundles, name, &BundleData::_name);
            if (found == _map._bundles.end())
                throw FormatException(
                    "The bundle " + definition.name + " needs " + name + ", which is not defined before it.");
            all.Add(found - _map._bundles.begin());
            for (const int32_t indirect : found->_dependencies) all.Add(indirect);
        }
        List<int32_t> dependencies;
        dependencies.AddRange(all);
        return dependencies;
    }

    void AddAsset(const String& name, const BundleDefinition& definition) {
        if (!_assetNames.Add(name)) return; // an asset may have several files
        for (const String& setName : definition.sets) {
            SetData* set = std::ranges::find(_map._sets, setName, &SetData::_name);
            if (set == _map._sets.end()) set = &_map._sets.Add({setName});
            set->_assets.Add(_map._assets.Count());
        }
        _map._assets.Add({name, _map._bundles.Count()});
    }

    // Returns the file name.
    String Publish(const String& name, const Map<String, Bytes>& files) {
        Bytes archive = WriteZip(files);
        const String fileName = name + "_" + Md5::Of(archive) + ".bundle";
        _integrity.Add({fileName, std::ssize(archive), Crc32(archive)});
        _published.files.Add(fileName, std::move(archive));
        return fileName;
    }

    String _contentFolder;
    Set<String> _takenFiles, _assetNames;
    ResourceMap _map;
    List<DlcBundleFileInfo> _integrity;
    PublishedBundles _published;
};

} // namespace

PublishedBundles BuildBundles(const List<BundleDefinition>& definitions, const String& contentFolder) {
    BundleBuilder builder(contentFolder);
    for (const BundleDefinition& definition : definitions) builder.Add(definition);
    return builder.Finish();
}

} // namespace Kvd::AssetManager
