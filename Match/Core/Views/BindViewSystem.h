#pragma once
#include "Core/Components/Views.h"
#include "Core/Contexts.h"
#include "Ecs/System.h"

namespace Kvd::Game::View {

// Returns the template at the path, or none for an empty path; serves as FindPrefab. A template that can't be read is
// logged, and nothing is shown.
Async<Handle<SceneObject>> FindTemplate(String path);

// Shows each entity of a group as a copy of a template, for as long as there is the entity:
//
//     struct BindMedKitViewSystem final : BindViewSystem<GameContext> {
//         explicit BindMedKitViewSystem(Contexts& contexts)
//             : BindViewSystem(contexts, contexts.game.GetGroup<AllOf<MedKitComponent>>()) {}
//         Async<Handle<SceneObject>> FindPrefab(GameEntity medKit, CancellationToken token) override;
//     };
//     const MatchSystem<BindMedKitViewSystem> bindMedKitViewSystem;
//
// The template is asked for again when the components of the group are replaced.
template<class Context> class BindViewSystem : public ReactiveSystem<Context> {
public:
    using Entity = EntityOf<Context>;

protected:
    BindViewSystem(Contexts& contexts, const EntityGroup<Context>& entities)
        : ReactiveSystem<Context>({entities.Added()}), _views(contexts.view) {}

    // Returns the template; none shows nothing.
    virtual Async<Handle<SceneObject>> FindPrefab(Entity entity, CancellationToken token) = 0;
    // Called in every frame.
    virtual bool IsVisible(Entity) { return true; }
    // Returns the parent of the instance; none makes it a root of the scene.
    virtual Handle<SceneObject> FindParent() { return nullptr; }

private:
    void React(const std::vector<Entity>& entities) final {
        for (const Entity entity : entities) {
            for (const ViewEntity earlier : _views.Find<EntityLinkComponent>(entity)) {
                if (!earlier.Has<ActivatePrefabAsyncComponent>()) continue;
                const auto& request = earlier.Get<ActivatePrefabAsyncComponent>();
                if (request.filter != _filter) continue;
                request.cts->Cancel();
                earlier.Destroy();
            }
            const auto cts = std::make_shared<CancellationSource>();
            const ViewEntity request = _views.CreateEntity();
            request.Add<EntityLinkComponent>(entity);
            request.Add<ActivatePrefabAsyncComponent>(
                cts, FindPrefab(entity, cts->Token()), entity, _filter, [this] { return FindParent(); });
        }
    }

    ViewContext& _views;
    const std::shared_ptr<const ViewFilter> _filter =
        std::make_shared<ViewFilter>([this](Engine::Entity entity) { return IsVisible(Entity(entity)); });
};

} // namespace Kvd::Game::View

using Kvd::Game::View::BindViewSystem;
using Kvd::Game::View::FindTemplate;
