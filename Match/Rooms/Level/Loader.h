#pragma once
#include "Assets/IAssetProvider.h"
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"
#include "Types/List.h"

namespace Kvd::Features::Gameplay::LevelGenerator {

// Loads the templates and configurations that a level is built from. A missing asset fails the task.
class ILoader {
public:
    virtual ~ILoader() = default;

    template<class T> Async<const T*> LoadAsync(String path, CancellationToken token) {
        co_return static_cast<const T*>(co_await LoadAsset(&TypeOf<T>(), std::move(path), std::move(token)));
    }
    // Loads one path after the other, and stops at the first failure.
    template<class T> Async<std::vector<const T*>> LoadAsync(List<String> paths, CancellationToken token) {
        std::vector<const T*> assets;
        for (const String& path : paths) assets.push_back(co_await LoadAsync<T>(path, token));
        co_return assets;
    }

private:
    virtual Async<const void*> LoadAsset(const Type* type, String path, CancellationToken token) = 0;
};

class Loader final : public ILoader {
public:
    explicit Loader(std::shared_ptr<DLC::Providers::IAssetProvider> assetProvider)
        : _assetProvider(std::move(assetProvider)) {}

private:
    Async<const void*> LoadAsset(const Type* type, String path, CancellationToken token) override;

    std::shared_ptr<DLC::Providers::IAssetProvider> _assetProvider;
};

} // namespace Kvd::Features::Gameplay::LevelGenerator
