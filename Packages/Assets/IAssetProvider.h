#pragma once
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"
#include "Types/Type.h"

namespace Kvd::Features::DLC::Providers {

// Loads assets and, as SceneObject, templates by their content path, wherever they lie.
class IAssetProvider {
public:
    virtual ~IAssetProvider() = default;

    // Returns nullptr when there is none.
    template<class T> T* LoadAsset(const String& path) { return static_cast<T*>(LoadAsset(TypeOf<T>(), path)); }
    virtual void* LoadAsset(const Type& type, const String& path) = 0;

    template<class T> Async<T*> LoadAssetAsync(String path, CancellationToken token) {
        co_return static_cast<T*>(co_await LoadAssetAsync(&TypeOf<T>(), path, token));
    }
    virtual Async<void*> LoadAssetAsync(const Type* type, String path, CancellationToken token) {
        token.ThrowIfCancellationRequested();
        co_return LoadAsset(*type, path);
    }
};

// The sub-assets of "Sprites/Signs" are the assets in that folder, such as "Sprites/Signs/Exit" with the name "Exit".
struct SubAsset {
    String name;
    void* object;
};

// Loads the assets that the program is built with.
class IResourceAssetProvider : public IAssetProvider {
public:
    // Returns the asset itself, if there is one, and its sub-assets.
    virtual std::vector<SubAsset> LoadAssetWithSubAssets(const Type&, const String& /*path*/) { return {}; }
};

} // namespace Kvd::Features::DLC::Providers
