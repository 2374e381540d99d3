/*
 * Tells the general view binding how to show visual effects: the base gets the group of entities
 * with a prefab component, and FindPrefab loads the scene object that the component's path names.
 */
#include "Match/Components/Vfx.h"
#include "Match/MatchSystem.h"
#include "Match/Vfx/IVfxAssetProvider.h"
#include "Match/Views/BindViewSystem.h"
#include "Scene/SceneObject.h"

namespace Gameplay::ECS::Systems {

namespace {

using Kvd::Features::Gameplay::Vfx::Components::PrefabComponent;

// Shows visual effects.
struct BindVfxViewSystem final : BindViewSystem<VfxContext> {
    explicit BindVfxViewSystem(Contexts& contexts)
        : BindViewSystem(contexts, contexts.vfx.GetGroup<AllOf<PrefabComponent>>()), _vfx(contexts.vfx) {}

    Async<Handle<SceneObject>> FindPrefab(VfxEntity entity, CancellationToken) override {
        // Reads PrefabComponent without a check, relying on the group given to the base.
        co_return _vfx.assetProvider->LoadAsset<SceneObject>(entity.Get<PrefabComponent>().path);
    }

private:
    VfxContext& _vfx;
};
const MatchSystem<BindVfxViewSystem> entry;

} // namespace

} // namespace Gameplay::ECS::Systems
