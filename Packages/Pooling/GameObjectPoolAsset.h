#pragma once
#include "Pooling/GameObjectPool.h"

namespace Kvd::Pooling {

// A pool that components name by its path in the content folder. Its file says of which kind it is:
// { "@type": "StandardGameObjectPoolAsset" }
class GameObjectPoolAsset : public EngineObject, public IGameObjectPool {};
DESCRIBED(GameObjectPoolAsset)

// Keeps nothing: every copy is a new one.
class DisableGameObjectPoolAsset final : public GameObjectPoolAsset {
public:
    SceneObject& GetInstance(Handle<const SceneObject> prefab, SceneObject* parent) override;
    SceneObject* TryGetInstance(Handle<const SceneObject>, SceneObject*) override { return nullptr; }
    void Release(SceneObject* instance) override { instance->Destroy(); }
    void Clear() override {}
    void Dispose() override {}
    int32_t GetInstancesCount(const SceneObject&) const override { return 0; }
    Async<> PreloadAsync(Handle<const SceneObject>, int32_t, CancellationToken) override { co_return; }
    Async<> PreloadAsync(Handle<const PreloadingGroup>, CancellationToken) override { co_return; }
};
DESCRIBED(DisableGameObjectPoolAsset)

// Makes its pool when that is first needed. Not used by the game.
class StandardGameObjectPoolAsset final : public GameObjectPoolAsset {
public:
    SceneObject& GetInstance(Handle<const SceneObject> prefab, SceneObject* parent) override;
    SceneObject* TryGetInstance(Handle<const SceneObject> prefab, SceneObject* parent) override;
    void Release(SceneObject* instance) override;
    void Clear() override;
    void Dispose() override { _implementation.reset(); }
    int32_t GetInstancesCount(const SceneObject& prefab) const override;
    Async<> PreloadAsync(Handle<const SceneObject> prefab, int32_t count, CancellationToken token) override;
    Async<> PreloadAsync(Handle<const PreloadingGroup> group, CancellationToken token) override;

private:
    GameObjectPool& GetImplementation();

    std::unique_ptr<GameObjectPool> _implementation;
};
DESCRIBED(StandardGameObjectPoolAsset)

} // namespace Kvd::Pooling
