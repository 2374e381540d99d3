#include "Pooling/GameObjectPool.h"

#include "Diagnostics/Log.h"
#include "Scene/Instantiate.h"

namespace Kvd::Pooling {

namespace {

struct Wanted {
    Handle<const SceneObject> prefab;
    int32_t count;
};

Wanted TakeLast(List<Wanted>& list) {
    const Wanted last = list.Last();
    list.RemoveAt(list.Count() - 1);
    return last;
}

// What one copy of the template needs.
List<Wanted> DependenciesOf(const SceneObject& prefab) {
    List<Wanted> needed;
    for (const auto& component : prefab.Components())
        if (const auto* dependencies = component->As<PreloadingDependencies>())
            for (const PrefabData& item : dependencies->_items) needed.Add({item._prefab, item._count});
    return needed;
}

} // namespace

GameObjectPool::GameObjectPool() {
    auto root = std::make_unique<SceneObject>("PoolRoot");
    root->activeSelf(false);
    _poolRoot = &Application::Get().LastingScene().Add(std::move(root));
}

void GameObjectPool::ThrowIfDisposed() const {
    if (_isDisposed || !_poolRoot) throw ObjectDisposedException("GameObject pool is disposed.");
}

GameObjectPool::InstanceBag& GameObjectPool::GetBag(const SceneObject& prefab) {
    auto& bag = _pools.GetOrAdd(prefab.InstanceId());
    if (!bag) {
        bag = std::make_unique<InstanceBag>();
        bag->poolId = prefab.InstanceId();
        bag->prefabName = prefab.name;
    }
    return *bag;
}

SceneObject& GameObjectPool::Retain(const SceneObject& prefab, SceneObject& instance, Parents parents) {
    InstanceBag& bag = GetBag(prefab);
    if (parents.empty())
        instance.ForEach([&](SceneObject& object) {
            if (&object != &instance) parents.emplace_back(&object, object.Parent());
        });
    _instances.Add(instance.InstanceId(), {bag.poolId, std::move(parents)});
    bag.active++;
    instance.activeSelf(true);
    InvokeCallbacks(instance, &IPoolCallbackReceiver::OnRetain);
    return instance;
}

SceneObject* GameObjectPool::TryGetInstance(Handle<const SceneObject> prefab, SceneObject* parent) {
    ThrowIfDisposed();
    if (!prefab) throw ArgumentNullException("Prefab cannot be Null.", "prefab");
    auto& storage = GetBag(*prefab).storage;
    // An idle instance may have been destroyed, or be marked for destruction at the end of the frame.
    while (!storage.empty() && !(storage.back().object && storage.back().object->LivesOn())) storage.pop_back();
    if (storage.empty()) return nullptr;

    // Components that are notified of the move may take other objects, or clear the pool.
    Idle idle = std::move(storage.back());
    storage.pop_back();
    SceneObject& instance = *idle.object;
    instance.transform.localPosition(prefab->transform.localPosition());
    instance.transform.localScale(prefab->transform.localScale());
    instance.transform.localRotation(prefab->transform.localRotation());
    try {
        if (parent)
            instance.SetParent(parent, false);
        else
            instance.MoveTo(Application::Get().ActiveScene(), false);
    } catch (...) {
        storage.push_back(std::move(idle));
        throw;
    }
    return &Retain(*prefab, instance, std::move(idle.parents));
}

SceneObject& GameObjectPool::GetInstance(Handle<const SceneObject> prefab, SceneObject* parent) {
    if (SceneObject* ready = TryGetInstance(prefab, parent)) return *ready;
    SceneObject& instance = Instantiate(*prefab, parent);
    GetBag(*prefab).spawned++;
    return Retain(*prefab, instance);
}

Async<Handle<SceneObject>> GameObjectPool::GetInstanceAsync(
    Handle<const SceneObject> prefab, Handle<SceneObject> parent) {
    if (SceneObject* ready = TryGetInstance(prefab, parent.Get())) co_return ready;
    const auto copies = co_await InstantiateAsync(prefab, 1, parent, _disposing.Token());
    GetBag(*prefab).spawned++;
    co_return &Retain(*prefab, *copies[0]);
}

void GameObjectPool::Release(SceneObject* instance) {
    // When the program ends, the root may go before the objects that use the pool.
    if (instance && !_isDisposed && !(_poolRoot && _poolRoot->LivesOn())) return instance->Destroy();
    ThrowIfDisposed();
    if (!instance) throw ArgumentNullException("Released object cannot be Null.", "instance");
    Given* const found = _instances.Find(instance->InstanceId());
    if (!found) throw ArgumentException("Object `" + instance->name + "` doesn't belong to the pool", "instance");
    Given given = std::move(*found);
    InstanceBag& bag = *_pools.Get(given.poolId);
    _instances.Remove(instance->InstanceId());
    std::exception_ptr error;
    try {
        InvokeCallbacks(*instance, &IPoolCallbackReceiver::OnRelease);
    } catch (...) {
        error = std::current_exception();
    }
    instance->activeSelf(false);
    instance->SetParent(_poolRoot.Get(), false);
    // Other objects in use that stand below it would be handed out with it.
    std::vector<SceneObject*> others;
    instance->ForEach([&](SceneObject& object) {
        if (HasGiven(object)) others.push_back(&object);
    });
    for (SceneObject* other : others) other->SetParent(_poolRoot.Get(), false);
    // A piece that has come off would go with the scene in which it lies.
    for (const auto& [piece, parent] : given.parents)
        if (piece && parent && piece->Parent() != parent.Get() && piece->LivesOn())
            piece->SetParent(parent.Get(), false);
    bag.storage.push_back({instance, std::move(given.parents)});
    bag.active--;
    if (error) std::rethrow_exception(error);
}

void GameObjectPool::InvokeCallbacks(SceneObject& instance, void (IPoolCallbackReceiver::*call)()) {
    if (callbackMode == PoolCallbackMode::FullHierarchy)
        for (IPoolCallbackReceiver* receiver : instance.GetComponentsInChildren<IPoolCallbackReceiver>())
            (receiver->*call)();
    if (callbackMode == PoolCallbackMode::RootOnly)
        for (size_t i = 0; i < instance.Components().size(); i++) // it may add others
            if (auto* receiver = instance.Components()[i]->As<IPoolCallbackReceiver>()) (receiver->*call)();
}

void GameObjectPool::Clear() {
    auto bags = std::exchange(_pools, {});
    for (auto& [poolId, bag] : bags) {
        for (const Idle& idle : std::exchange(bag->storage, {}))
            if (idle.object) idle.object->Destroy();
        bag->spawned = 0;
        bag->preLoaded = bag->active;
        if (bag->active > 0) _pools.Add(poolId, std::move(bag));
    }
}

void GameObjectPool::Dispose() {
    if (std::exchange(_isDisposed, true)) return;
    _disposing.Cancel();
    Clear();
    if (_poolRoot) _poolRoot->Destroy();
}

int32_t GameObjectPool::GetInstancesCount(const SceneObject& prefab) const {
    const auto* bag = _pools.Find(prefab.InstanceId());
    return bag ? (*bag)->active : 0;
}

List<PrefabUsageStatistics> GameObjectPool::GetStatistics() const {
    List<PrefabUsageStatistics> statistics;
    for (const auto& [poolId, bag] : _pools) statistics.Add(*bag).loaded = bag->storage.size();
    return statistics;
}

Async<bool> GameObjectPool::EnsurePoolCapacity(
    Handle<const SceneObject> prefab, int32_t count, CancellationToken token) {
    ThrowIfDisposed();
    token.ThrowIfCancellationRequested();
    const int32_t missing = count - static_cast<int32_t>(GetBag(*prefab).storage.size());
    if (missing < 1) co_return false;
    // Each copy is stored as soon as it is made, so that a cancelled preload keeps it.
    const CancellationSource either{token, _disposing.Token()};
    const std::function store = [this, prefab](SceneObject& copy) {
        copy.activeSelf(false);
        InstanceBag& bag = GetBag(*prefab);
        bag.storage.push_back({&copy, {}});
        bag.preLoaded++;
    };
    co_await InstantiateEachAsync(prefab, missing, _poolRoot, store, either.Token());
    co_return true;
}

// Each copy of a template brings its own: the counts are multiplied on the way down.
Async<> GameObjectPool::PreloadAsync(Handle<const SceneObject> prefab, int32_t count, CancellationToken token) {
    List<Wanted> all, waiting{{prefab, count}};
    while (!waiting.IsEmpty()) {
        const Wanted next = TakeLast(waiting);
        for (const Wanted& known : all)
            if (known.prefab == next.prefab)
                throw Exception(
                    "Circular dependency '" + next.prefab->name + "' for '" + prefab->name + "' prefab is detected.");
        for (const Wanted& needed : DependenciesOf(*next.prefab)) {
            if (needed.prefab)
                waiting.Add({needed.prefab, next.count * needed.count});
            else
                LOG(Warn, "Prefab dependency for {0} is not assigned", next.prefab->name);
        }
        all.Add(next);
    }
    for (const auto& [needed, total] : all) co_await EnsurePoolCapacity(needed, total, token);
}

// A template that many need is made as often as one of them needs it.
Async<> GameObjectPool::PreloadAsync(Handle<const PreloadingGroup> group, CancellationToken token) {
    for (int32_t i = 0; group && i < group->entries.Count(); i++) {
        Set<int32_t> visited;
        List<Wanted> waiting{{group->entries[i]._prefab, group->entries[i]._count}};
        while (!waiting.IsEmpty()) {
            const auto [prefab, count] = TakeLast(waiting);
            if (!prefab) continue;
            if (!visited.Add(prefab->InstanceId())) {
                LOG(Error, "Recursive dependency {0} found.", prefab->name);
                continue;
            }
            if (!co_await EnsurePoolCapacity(prefab, count, token)) continue;
            const int32_t before = waiting.Count();
            waiting.AddRange(DependenciesOf(*prefab));
            std::reverse(waiting.begin() + before, waiting.end());
        }
    }
}

} // namespace Kvd::Pooling
