#pragma once
#include "Pooling/IGameObjectPool.h"

namespace Kvd::Pooling {

// Which components are notified that an object is taken or goes back: none, those of the object itself, or those of all
// active objects below it, too.
enum class PoolCallbackMode { None, RootOnly, FullHierarchy };

// How a pool stands with one template.
struct PrefabUsageStatistics {
    int32_t poolId = 0;                 // the template's id
    int32_t active = 0, loaded = 0;     // copies in use and lying ready
    int32_t spawned = 0, preLoaded = 0; // how they came to be: when they were needed, or ahead
    String prefabName;
};

class GameObjectPool final : public IAsyncGameObjectPool {
public:
    // Copies lie under a hidden object that outlives scenes, or under one of the caller's. The pool destroys it in the
    // end.
    GameObjectPool();
    explicit GameObjectPool(SceneObject& poolRoot) : _poolRoot(&poolRoot) {}
    ~GameObjectPool() override { Dispose(); }

    PoolCallbackMode callbackMode = PoolCallbackMode::RootOnly;

    SceneObject& GetInstance(Handle<const SceneObject> prefab, SceneObject* parent) override;
    SceneObject* TryGetInstance(Handle<const SceneObject> prefab, SceneObject* parent) override;
    Async<Handle<SceneObject>> GetInstanceAsync(Handle<const SceneObject> prefab, Handle<SceneObject> parent) override;
    void Release(SceneObject* instance) override;
    void Clear() override;
    void Dispose() override;

    int32_t GetInstancesCount(const SceneObject& prefab) const override;
    bool HasGiven(const SceneObject& instance) const { return _instances.Contains(instance.InstanceId()); }
    List<PrefabUsageStatistics> GetStatistics() const;

    Async<> PreloadAsync(Handle<const SceneObject> prefab, int32_t count, CancellationToken token = {}) override;
    Async<> PreloadAsync(Handle<const PreloadingGroup> group, CancellationToken token = {}) override;

    // The pool's tasks. They are cancelled with the pool.
    TaskScope& GetTaskScope() const { return _tasks; }

private:
    // The objects below a copy, each with its parent, as they were when the copy was first used.
    using Parents = std::vector<std::pair<Handle<SceneObject>, Handle<SceneObject>>>;
    struct Given {
        int32_t poolId;
        Parents parents;
    };
    struct Idle {
        Handle<SceneObject> object;
        Parents parents; // empty before the first use
    };
    // All copies of one template.
    struct InstanceBag : PrefabUsageStatistics {
        std::vector<Idle> storage; // the last one to come goes first
    };

    void ThrowIfDisposed() const;
    InstanceBag& GetBag(const SceneObject& prefab);
    SceneObject& Retain(const SceneObject& prefab, SceneObject& instance, Parents parents = {});
    void InvokeCallbacks(SceneObject& instance, void (IPoolCallbackReceiver::*call)());
    // Makes copies until so many lie ready. Returns false when there were enough.
    Async<bool> EnsurePoolCapacity(Handle<const SceneObject> prefab, int32_t count, CancellationToken token);

    Map<int32_t, std::unique_ptr<InstanceBag>> _pools; // by the template's id
    Map<int32_t, Given> _instances;                    // copies in use, by their id
    Handle<SceneObject> _poolRoot;
    bool _isDisposed = false;

    CancellationSource _disposing;
    mutable TaskScope _tasks;
};

} // namespace Kvd::Pooling
