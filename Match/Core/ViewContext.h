/*
 * Defines the context that links entities to the scene objects that show them. BindViewSystem
 * creates an entity here for each one it has to show, with a link to it and a pending request for
 * its template; a newer request with the same filter cancels and destroys the earlier one. The
 * pool and the service locator are just declared, as shared pointers don't need the full types
 * here.
 */
#pragma once
#include "Core/Forward.h"
#include "Ecs/EntityContext.h"

namespace Kvd::Pooling {
class IAsyncGameObjectPool;
}

namespace Kvd::Features::Gameplay::View::Services {
struct ViewServiceLocator;
}

namespace Kvd::Game::View {

// Other contexts have different components of the same names.
struct GameObjectComponent;
// A different type from the ParentComponent of visual effects, which holds the parent given to
// VfxEntityFactory.
struct ParentComponent;
struct PrefabComponent;

using ViewComponents = ComponentList<struct ActivatePrefabAsyncComponent, struct ActivateViewAsyncComponent,
    struct DeactivatableViewComponent, struct DeactivateTaskComponent, struct DeactivatingComponent,
    struct DestroyedComponent, struct DisposedComponent, struct EntityLinkBrokenComponent, struct EntityLinkComponent,
    struct FilterComponent, GameObjectComponent, struct GameObjectOwnerComponent, struct InitializedComponent,
    ParentComponent, PrefabComponent, struct RemovedComponent, struct ViewActivatedComponent, struct ViewComponent,
    struct ViewDeactivatedComponent, struct ViewEntityIdComponent, struct VisibleComponent>;

} // namespace Kvd::Game::View

// Which scene objects show which entities. The view feature owns them.
struct ViewContext : EntityContext<ViewContext> {
    static constexpr std::string_view Name = "View";
    using Components = Kvd::Game::View::ViewComponents;

    std::shared_ptr<Kvd::Pooling::IAsyncGameObjectPool> pool; // of the objects
    std::shared_ptr<Kvd::Features::Gameplay::View::Services::ViewServiceLocator> serviceLocator;
};
using ViewEntity = EntityOf<ViewContext>;
using ViewGroup = EntityGroup<ViewContext>;
