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
    // Called when the template is missing.
    virtual void OnNothingToShow(EntityOf<Context>) {}

    Contexts& _contexts;

private:
    Async<Handle<SceneObject>> FindPrefab(EntityOf<Context> entity, CancellationToken) final {
        const String path = FindPath(entity);
        if (path.IsNullOrEmpty()) co_return nullptr;
        const Handle<SceneObject> prefab = _contexts.vfx.assetProvider->template LoadAsset<SceneObject>(path);
        if (!prefab) OnNothingToShow(entity);
        co_return prefab;
    }
};
