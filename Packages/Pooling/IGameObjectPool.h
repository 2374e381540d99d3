#pragma once
#include "Pooling/PreloadingGroup.h"
#include "Tasks/Async.h"
#include "Types/Disposable.h"

namespace Kvd::Pooling {

// Keeps copies of templates when they are not shown any more, so that the next one need not be made.
class IGameObjectPool : public IDisposable {
public:
    // An active copy below the parent, or as a root of the active scene; it stands there as the template does.
    virtual SceneObject& GetInstance(Handle<const SceneObject> prefab, SceneObject* parent) = 0;
    // Like GetInstance, but returns nullptr when no idle copy is ready.
    virtual SceneObject* TryGetInstance(Handle<const SceneObject> prefab, SceneObject* parent) = 0;
    // Takes back what it gave.
    virtual void Release(SceneObject* instance) = 0;
    // Destroys all copies that are not in use.
    virtual void Clear() = 0;

    // How many copies are in use.
    virtual int32_t GetInstancesCount(const SceneObject& prefab) const = 0;

    // Makes copies, over several frames, until so many lie ready; then those that they need in turn.
    virtual Async<> PreloadAsync(Handle<const SceneObject> prefab, int32_t count, CancellationToken token = {}) = 0;
    virtual Async<> PreloadAsync(Handle<const PreloadingGroup> group, CancellationToken token = {}) = 0;
};

class IAsyncGameObjectPool : public IGameObjectPool {
public:
    // Like GetInstance, but may take some frames to make a copy.
    virtual Async<Handle<SceneObject>> GetInstanceAsync(
        Handle<const SceneObject> prefab, Handle<SceneObject> parent) = 0;
};

// A component that is notified when its object is taken from a pool and when it goes back.
struct IPoolCallbackReceiver {
    virtual void OnRetain() = 0;
    virtual void OnRelease() = 0;

protected:
    ~IPoolCallbackReceiver() = default;
};

} // namespace Kvd::Pooling
