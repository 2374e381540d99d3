#pragma once
#include "Core/Vfx/IVfxAssetProvider.h"
#include "Core/Views/BindViewSystem.h"
#include "Scene/SceneObject.h"

// Shows each entity of a group as an effect, in the variant for this device. An empty path shows nothing.
template<class Context> class BindEffectViewSystem : public BindViewSystem<Context> {
protected:
    BindEffectViewSystem(Contexts& contexts, const EntityGroup<Context>& entities)
        : BindViewSystem<Context>(contexts, entities), _contexts(contexts) {}

    virtual String FindPath(EntityOf<Context> entity) = 0;

    Contexts& _contexts;

private:
    Async<Handle<SceneObject>> FindPrefab(EntityOf<Context> entity, CancellationToken) final {
        const String path = FindPath(entity);
        if (path.IsNullOrEmpty()) co_return nullptr;
        co_return _contexts.vfx.assetProvider->template LoadAsset<SceneObject>(path);
    }
};
