#pragma once
#include "Pooling/GameObjectPool.h"
#include "Scene/Instantiate.h"

namespace Kvd::Ibo {

// The root's pool. With a low preset it keeps no copies for GetInstance, to save memory.
class ProjectGameObjectPool final : public Pooling::IAsyncGameObjectPool {
public:
    explicit ProjectGameObjectPool(bool isLowQuality) : _isLowQuality(isLowQuality) {}
    void Dispose() override { _pool.Dispose(); }

    SceneObject& GetInstance(Handle<const SceneObject> prefab, SceneObject* parent) override {
        if (!_isLowQuality) return _pool.GetInstance(prefab, parent);
        SceneObject& instance = Instantiate(*prefab, parent);
        instance.activeSelf(true);
        return instance;
    }
    SceneObject* TryGetInstance(Handle<const SceneObject> prefab, SceneObject* parent) override {
        return _pool.TryGetInstance(prefab, parent);
    }
    Async<Handle<SceneObject>> GetInstanceAsync(Handle<const SceneObject> prefab, Handle<SceneObject> parent) override {
        return _pool.GetInstanceAsync(prefab, parent);
    }
    void Release(SceneObject* instance) override {
        if (!_isLowQuality || !instance || _pool.HasGiven(*instance)) return _pool.Release(instance);
        instance->Destroy();
        instance->activeSelf(false); // at once, like what goes back to the pool
    }
    void Clear() override { _pool.Clear(); }
    int32_t GetInstancesCount(const SceneObject& prefab) const override { return _pool.GetInstancesCount(prefab); }

    Async<> PreloadAsync(Handle<const SceneObject> prefab, int32_t count, CancellationToken token = {}) override {
        return _isLowQuality ? Nothing() : _pool.PreloadAsync(prefab, count, token);
    }
    Async<> PreloadAsync(Handle<const Pooling::PreloadingGroup> group, CancellationToken token = {}) override {
        return _isLowQuality ? Nothing() : _pool.PreloadAsync(group, token);
    }

private:
    static Async<> Nothing() { co_return; }

    const bool _isLowQuality;
    Pooling::GameObjectPool _pool;
};

} // namespace Kvd::Ibo
