#pragma once
#include "Assets/IAssetProvider.h"
#include "Pooling/IGameObjectPool.h"

namespace Kvd::Meta {

// Fills the pool of views before they are needed. This base class, which devices on a low preset get, does nothing.
class IUIPreloader {
public:
    virtual ~IUIPreloader() = default;

    // Fills the pool again from every group that was loaded.
    virtual Async<> PrewarmAsync(CancellationToken) { co_return; }
    // Throws when the preloading group at this path can't be loaded.
    virtual Async<> PrewarmGroupAsync(String, CancellationToken) { co_return; }
    // Destroys the views that are not in use.
    virtual void Unload() {}
};
using LoweEndUIPreloader = IUIPreloader;

class UIPreloader final : public IUIPreloader, public std::enable_shared_from_this<UIPreloader> {
public:
    UIPreloader(std::shared_ptr<Features::DLC::Providers::IAssetProvider> assets,
        std::shared_ptr<Pooling::IGameObjectPool> pool)
        : _assets(std::move(assets)), _pool(std::move(pool)) {}

    Async<> PrewarmAsync(CancellationToken token) override {
        std::vector<Async<>> preloads;
        for (const auto& group : _assetGroups) preloads.push_back(_pool->PreloadAsync(group, token));
        for (const Async<>& preload : preloads) co_await preload;
    }
    Async<> PrewarmGroupAsync(String path, CancellationToken token) override {
        const Pooling::PreloadingGroup* const group =
            co_await _assets->LoadAssetAsync<Pooling::PreloadingGroup>(path, token);
        if (!group) throw InvalidDataException("There is no preloading group " + path + ".");
        _assetGroups.emplace_back(group);
        co_await _pool->PreloadAsync(_assetGroups.back(), token);
    }
    void Unload() override { _pool->Clear(); }

private:
    const std::shared_ptr<Features::DLC::Providers::IAssetProvider> _assets;
    const std::shared_ptr<Pooling::IGameObjectPool> _pool;
    std::vector<Handle<const Pooling::PreloadingGroup>> _assetGroups;
};

} // namespace Kvd::Meta
