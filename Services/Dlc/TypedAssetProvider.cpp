#include "Dlc/TypedAssetProvider.h"

#include "Diagnostics/Log.h"
#include "Files/ContentFile.h"
#include "Files/Files.h"
#include "Render/Sprite.h"
#include "Scene/AssetReader.h"
#include "Scene/Assets.h"
#include "Types/DescribeValues.h"

namespace Kvd::Features::DLC::Providers {

AssetPath::AssetPath(const String& text) : path(text.IsNull() ? "" : text.Replace("\\", "/")) {
    const int32_t open = path.LastIndexOf("["), close = path.IndexOf("]");
    if (open < 0 || close < open) return;
    subAsset = path.Substring(open + 1, close - open - 1);
    path = path.Substring(0, open);
}

void* TypedAssetProvider::LoadFromBundles(const Type& type, const String& path) const {
    const auto collection = _downloader->GetCollection(path);
    if (_downloader->IsCollectionLoaded(*collection)) return _downloader->LoadAsset(type, *collection);
    LOG(Warn, "Dlc is not ready to load: {0} and will try load from resources.", path);
    return _resources->LoadAsset(type, path);
}

void* TypedAssetProvider::LoadSprite(const AssetPath& sprite) const {
    const Type& type = TypeOf<Sprite>();
    if (sprite.subAsset.IsNull()) return LoadFromBundles(type, sprite.path);
    void* const found = sprite.path.IsNullOrEmpty() || sprite.subAsset.IsNullOrEmpty()
                            ? nullptr
                            : LoadFromBundles(type, sprite.path + "/" + sprite.subAsset);
    return found ? found : _resources->LoadAsset(type, NotLoadedSpritePath);
}

void* TypedAssetProvider::LoadAsset(const Type& type, const String& path) {
    if (type != TypeOf<Sprite>()) return LoadFromBundles(type, path);
    try {
        return LoadSprite(AssetPath(path));
    } catch (const Exception& error) {
        LOG(Warn, "DLC failed to load sprite from path: {0} ({1})", path, error.Message());
        return _resources->LoadAsset(type, NotLoadedSpritePath);
    }
}

Async<void*> TypedAssetProvider::LoadAssetAsync(const Type* type, String path, CancellationToken token) {
    if (*type == TypeOf<Sprite>())
        co_await _downloader->LoadDownloadedBundlesInCollection(_downloader->GetCollection(path));
    token.ThrowIfCancellationRequested();
    co_return LoadAsset(*type, path);
}

DlcSoundAssetProvider::DlcSoundAssetProvider(std::shared_ptr<IAssetProvider> provider)
    : _assetProvider(std::move(provider)) {
    if (!Files::Exists(ContentFile("SoundManagerFallback.json"))) return;
    const AuthoredFile file = ReadContent("SoundManagerFallback");
    _fallback = AuthoredReader(file).Read<Map<String, String>>(file.Root());
}

void* DlcSoundAssetProvider::LoadAsset(const Type& type, const String& path) {
    if (path.IsNullOrEmpty()) {
        LOG(Warn, "DlcSoundAssetProvider: Path is null or empty for asset type: {0}", type.name);
        return nullptr;
    }
    if (void* sound = _assetProvider->LoadAsset(type, path)) return sound;
    const String* const replacement = _fallback.Find(AssetNameOf(path).Split("/").Last());
    return replacement ? _assetProvider->LoadAsset(type, *replacement) : nullptr;
}

} // namespace Kvd::Features::DLC::Providers
