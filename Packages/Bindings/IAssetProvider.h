#pragma once
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"
#include "Types/Handle.h"

namespace Kvd::Mvvm {

// A service that finds what views are given by a path: templates, sprites and other assets. A context that has none
// uses a ResourcesAssetProvider.
class IAssetProvider {
public:
    virtual ~IAssetProvider() = default;

    // Returns the asset at the path, or none when there is none.
    template<class T> Handle<T> Load(const String& path) { return static_cast<T*>(Load(TypeOf<T>(), path)); }
    virtual void* Load(const Type& type, const String& path) = 0;
};

// An asset provider for callers that can wait for the asset.
class IAsyncAssetProvider {
public:
    virtual ~IAsyncAssetProvider() = default;

    template<class T> Async<Handle<T>> LoadAsync(String path, CancellationToken token) {
        co_return static_cast<T*>(co_await LoadAsync(&TypeOf<T>(), path, token));
    }
    virtual Async<void*> LoadAsync(const Type* type, String path, CancellationToken token) = 0;
};

} // namespace Kvd::Mvvm
