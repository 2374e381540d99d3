#include "Core/Lifetime/EntityObjects.h"

#include "Core/Components/Entities.h"
#include "Core/Components/Vfx.h"
#include "Core/MatchSystem.h"
#include "Core/ServiceLocator.h"
#include "Pooling/IGameObjectPool.h"
#include "Scene/Instantiate.h"

namespace Gameplay {

SceneObject& InstantiatePrefab(const String& path, SceneObject* parent) {
    return Instantiate(Application::Get().GetTemplates().Get(path), parent);
}

SceneObject& InstantiatePrefab(GameEntity entity, const String& path) {
    SceneObject& object = InstantiatePrefab(path);
    entity.Add<GameObjectComponent>(&object);
    entity.Add<TransformComponent>(&object);
    return object;
}

SceneObject& GetPooledObject(Contexts& contexts, GameEntity owner, const String& path, SceneObject* parent) {
    const SceneObject& prefab = Application::Get().GetTemplates().Get(path);
    SceneObject& object = contexts.singleton.services().gameObjectPool->GetInstance(&prefab, parent);
    if (!owner.Has<ListReturnToPoolComponent>()) owner.Add<ListReturnToPoolComponent>();
    owner.Get<ListReturnToPoolComponent>().list.Add(&object);
    return object;
}

namespace {

// Returns the pooled objects of deleted entities, and destroys their own object unless it was one of them.
struct DeleteGameObjectSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity entity : _deleted) {
            Handle<SceneObject> own;
            if (entity.Has<GameObjectComponent>()) own = entity.Get<GameObjectComponent>().go;
            if (entity.Has<ListReturnToPoolComponent>()) {
                const auto pooled = std::exchange(entity.Get<ListReturnToPoolComponent>().list, {});
                if (pooled.Contains(own)) own = nullptr;
                for (const Handle<SceneObject>& object : pooled) {
                    if (!object) continue;
                    EndEffectsOn(*object);
                    _contexts.singleton.services().gameObjectPool->Release(object.Get());
                }
            }
            if (own) own->Destroy();
        }
    }

private:
    // Flames on a body would wait for the next one that gets it.
    void EndEffectsOn(const SceneObject& object) const {
        for (const VfxEntity effect : _effects)
            if (effect.Get<Kvd::Features::Gameplay::Vfx::Components::ParentComponent>().parent.Get() == &object)
                effect.Set<ToDeleteComponent>(true);
    }

    const EntityGroup<VfxContext> _effects =
        _contexts.vfx.GetGroup<AllOf<Kvd::Features::Gameplay::Vfx::Components::ParentComponent>>();
    const GameGroup _deleted =
        _contexts.game.GetGroup<AllOf<ToDeleteComponent>, AnyOf<GameObjectComponent, ListReturnToPoolComponent>>();
};
const MatchSystem<DeleteGameObjectSystem> deleteGameObject;

} // namespace

} // namespace Gameplay
