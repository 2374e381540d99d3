#include "Scene/Assets.h"

#include "Files/Files.h"
#include "Files/Folders.h"
#include "Scene/FrameCosts.h"

namespace Engine {

const AssetKind* AssetKind::Find(const Type& type) {
    for (const AssetKind* kind : All())
        if (kind->type() == type) return kind;
    return nullptr;
}

Assets::Asset& Assets::Find(const Type& type, const String& path) {
    if (Asset* known = _assets.GetOrAdd(&type).Find(path)) {
        if (!known->object) throw FormatException("The " + type.name + " " + path + " needs itself.");
        return *known;
    }
    const AssetKind* kind = AssetKind::Find(type);
    if (!kind) throw InvalidOperationException("A " + type.name + " is nothing that the content folder has.");
    _assets.Get(&type).Add(path, {}); // being read, which may add others
    Asset asset;
    const FrameCosts::Scope cost("read", path);
    try {
        if (path != nullptr) asset.object = kind->make(&path);
    } catch (...) {
        asset.error = std::current_exception();
    }
    if (!asset.object) asset.object = kind->make(nullptr);
    return _assets.Get(&type).Get(path) = std::move(asset);
}

void* Assets::Get(const Type& type, const String& path) {
    Asset& asset = Find(type, path);
    if (asset.error && !std::exchange(asset.isReported, true)) onError(asset.error);
    return asset.object.get();
}

void* Assets::Load(const Type& type, const String& path) {
    const Asset& asset = Find(type, path);
    if (asset.error) std::rethrow_exception(asset.error);
    return asset.object.get();
}

bool Assets::SetVersion(const String& path, const String& version) {
    if (std::exchange(_versions.GetOrAdd(path), version) == version) return false;
    for (auto& [type, assets] : _assets)
        if (Asset* asset = assets.Find(path)) {
            _outdated.push_back(std::move(asset->object));
            assets.Remove(path);
        }
    return true;
}

List<String> ContentFilesBelow(const String& folder) {
    constexpr std::string_view ending = ".json";
    const String content = Folders::Current().content;
    List<String> paths;
    for (const String& file : Files::Below(Files::PathBelow(content, folder)))
        if (file.EndsWith(ending))
            paths.Add(file.View().substr(0, file.View().size() - ending.size()).substr(content.View().size() + 1));
    return paths;
}

} // namespace Engine
