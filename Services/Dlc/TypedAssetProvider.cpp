#include "Dlc/TypedAssetProvider.h"

#include "Diagnostics/Log.h"
#include "Render/Sprite.h"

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
                            : LoadFromBundles(type, sprite.FullName());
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
        co_await _downloader->LoadDownloadedBundlesInCollection(_downloader->GetCollection(AssetPath(path).FullName()));
    token.ThrowIfCancellationRequested();
    co_return LoadAsset(*type, path);
}

} // namespace Kvd::Features::DLC::Providers
