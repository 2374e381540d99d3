#pragma once
#include "AssetManager/AssetDownloader.h"

namespace Kvd::Features::DLC::Providers {

// A path that may name a sub-asset: "Sprites/Signs[Exit]".
struct AssetPath {
    explicit AssetPath(const String& text);

    // Returns "Sprites/Signs/Exit".
    String FullName() const { return subAsset.IsNull() ? path : path + "/" + subAsset; }

    String path;
    String subAsset; // absent without one
};

// Loads from the bundles that are loaded, and otherwise from the built-in content. A sprite may be named as a
// sub-asset; a sprite that fails to load is replaced by a placeholder.
class TypedAssetProvider final : public IAssetProvider, public std::enable_shared_from_this<TypedAssetProvider> {
public:
    // The placeholder, if the content has a sprite at this path.
    static constexpr const char* NotLoadedSpritePath = "Sprites/NotLoaded";

    TypedAssetProvider(
        std::shared_ptr<AssetManager::AssetDownloader> downloader, std::shared_ptr<IResourceAssetProvider> resources)
        : _downloader(std::move(downloader)), _resources(std::move(resources)) {}

    void* LoadAsset(const Type& type, const String& path) override;
    // First loads the bundles of a sprite, if they are downloaded.
    Async<void*> LoadAssetAsync(const Type* type, String path, CancellationToken token) override;

private:
    void* LoadFromBundles(const Type& type, const String& path) const;
    void* LoadSprite(const AssetPath& path) const;

    std::shared_ptr<AssetManager::AssetDownloader> _downloader;
    std::shared_ptr<IResourceAssetProvider> _resources;
};
using IDlcAssetProvider = TypedAssetProvider;

} // namespace Kvd::Features::DLC::Providers
