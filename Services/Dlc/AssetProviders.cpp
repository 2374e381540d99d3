#include "Dlc/AssetProviders.h"

#include "Diagnostics/Log.h"
#include "Files/Files.h"
#include "Files/Folders.h"
#include "Scene/AssetBundle.h"

namespace Kvd::Features::DLC::Providers {

// Returns what follows the first occurrence of a folder; a path without it stays as it is.
static std::string_view Behind(std::string_view folder, const String& path) {
    const size_t at = path.View().find(folder);
    return path.View().substr(at == std::string_view::npos ? 0 : at + folder.size());
}

String ResourceAssetProvider::FixPath(const String& path) {
    return AssetNameOf(Behind("Resources/", path.Replace("\\", "/")));
}

void* ResourceAssetProvider::LoadAsset(const Type& type, const String& path) { return FindAsset(type, FixPath(path)); }

std::vector<SubAsset> ResourceAssetProvider::LoadAssetWithSubAssets(const Type& type, const String& path) {
    const String main = FixPath(path), folder = Files::PathBelow(Folders::Current().content, main);
    Set<String> names{main};
    for (const String& file : Files::Below(folder))
        names.Add(main + AssetNameOf(file.View().substr(folder.View().size())));
    std::vector<SubAsset> found;
    for (const String& name : names)
        if (void* object = FindAsset(type, name)) found.push_back({name.Split("/").Last(), object});
    return found;
}

void* DlcCombinedAssetProvider::LoadAsset(const Type& type, const String& path) {
    for (const auto& provider : _providers)
        if (void* asset = provider->LoadAsset(type, path)) return asset;
    return nullptr;
}

Async<void*> DlcCombinedAssetProvider::LoadAssetAsync(const Type* type, String path, CancellationToken token) {
    for (const auto& provider : _providers) {
        void* const asset = co_await provider->LoadAssetAsync(type, path, token);
        token.ThrowIfCancellationRequested();
        if (asset) co_return asset;
    }
    co_return nullptr;
}

void* DlcLoggerAssetProvider::ReportIfMissing(void* asset, const Type& type, const String& path) const {
    if (!asset) _problemReporter->Error("DlcLoggerAssetProvider not found: " + path + " (" + type.name + ")");
    return asset;
}

void* DlcLoggerAssetProvider::LoadAsset(const Type& type, const String& path) {
    return path.IsNullOrEmpty() ? nullptr : ReportIfMissing(_assetProvider->LoadAsset(type, path), type, path);
}

Async<void*> DlcLoggerAssetProvider::LoadAssetAsync(const Type* type, String path, CancellationToken token) {
    if (path.IsNullOrEmpty()) co_return nullptr;
    co_return ReportIfMissing(co_await _assetProvider->LoadAssetAsync(type, path, token), *type, path);
}

String BuildAssetsAutoProvider::FixPath(const String& path) {
    const std::string_view name = Behind("BuildAssetsAuto/", path);
    return name == path.View() ? path : AssetNameOf(name);
}

void DlcFallbackAssetLoader::LogLoaded(const Type& type, const String& path) {
    if (_logged.Add(path)) LOG(Warn, "DlcFallbackAssetLoader load from: {0} ({1})", path, type.name);
}

void* DlcFallbackAssetLoader::LoadAsset(const Type& type, const String& path) {
    void* const asset = _resources->LoadAsset(type, path);
    if (asset) LogLoaded(type, path);
    return asset;
}

std::vector<SubAsset> DlcFallbackAssetLoader::LoadAssetWithSubAssets(const Type& type, const String& path) {
    std::vector<SubAsset> assets = _resources->LoadAssetWithSubAssets(type, path);
    if (!assets.empty()) LogLoaded(type, path);
    return assets;
}

} // namespace Kvd::Features::DLC::Providers
