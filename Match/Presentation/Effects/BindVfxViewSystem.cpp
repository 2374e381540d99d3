#include "Core/Components/Vfx.h"
#include "Core/MatchSystem.h"
#include "Core/Vfx/IVfxAssetProvider.h"
#include "Core/Views/BindViewSystem.h"
#include "Scene/SceneObject.h"

namespace Gameplay::ECS::Systems {

namespace {

using Kvd::Features::Gameplay::Vfx::Components::PrefabComponent;

// Shows visual effects.
struct BindVfxViewSystem final : BindViewSystem<VfxContext> {
    explicit BindVfxViewSystem(Contexts& contexts)
        : BindViewSystem(contexts, contexts.vfx.GetGroup<AllOf<PrefabComponent>>()), _vfx(contexts.vfx) {}

    Async<Handle<SceneObject>> FindPrefab(VfxEntity entity, CancellationToken) override {
        co_return _vfx.assetProvider->LoadAsset<SceneObject>(entity.Get<PrefabComponent>().path);
    }

private:
    VfxContext& _vfx;
};
const MatchSystem<BindVfxViewSystem> bindVfxViewSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
