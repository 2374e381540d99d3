#pragma once
#include "Tasks/Async.h"
#include "Types/Bytes.h"
#include "Types/Set.h"
#include "Types/Type.h"

namespace Engine {

// Loads an asset or, for SceneObject, a template by its content path. Returns nullptr when its file does not exist;
// throws when the file is faulty.
void* FindAsset(const Type& type, const String& path);

// Returns the asset that a content file belongs to: its name without the extension.
String AssetNameOf(std::string_view file);

// A zip archive of content files. While the bundle exists, its files are part of the content and hide built-in files of
// the same name.
class AssetBundle {
public:
    // Unpacks the archive into the cache folder on a worker thread. Throws InvalidDataException when it is damaged.
    static Async<std::shared_ptr<AssetBundle>> LoadFromFile(String path);

    AssetBundle(String folder, const List<String>& files);
    AssetBundle(const AssetBundle&) = delete;
    ~AssetBundle();

    const Set<String>& assetNames() const { return _assetNames; }
    // Returns nullptr when the bundle has no such asset.
    void* LoadAsset(const Type& type, const String& name) const;
    Bytes ReadFile(const String& name) const;

private:
    String _folder;
    Set<String> _assetNames;
};

} // namespace Engine
