#pragma once
#include "Core/Forward.h"
#include "Ecs/EntityIndex.h"
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"

FORWARD(Kvd::Game::View, IDeactivateAsyncView)
FORWARD(Kvd::Game::View, IView)

// Components that bind entities to views, from the template to the object in the scene.

namespace Kvd::Game::View {

// A copy of the creation index, by which the view is looked up.
struct ViewEntityIdComponent {
    int32_t creationIndex = 0;

    using Index = PrimaryIndex<&ViewEntityIdComponent::creationIndex>;
};

// The template of the view's object.
struct PrefabComponent {
    Handle<SceneObject> asset, parent;
};

// The entity that the view shows.
struct EntityLinkComponent {
    Entity entity;

    using Index = PlainIndex<&EntityLinkComponent::entity>;
};

using ViewFilter = std::function<bool(Entity)>;

// The binding's filter, which decides whether the entity has a view now.
struct FilterComponent {
    std::shared_ptr<const ViewFilter> value;
};

struct VisibleComponent {};

struct GameObjectComponent {
    Handle<SceneObject> value;

    using Index = PlainIndex<&GameObjectComponent::value>;
};

// Owns one scene object of a view.
struct GameObjectOwnerComponent {
    Handle<SceneObject> gameObject;

    using Index = PrimaryIndex<&GameObjectOwnerComponent::gameObject>;
};

// One view behaviour on the object.
struct ViewComponent {
    Handle<IView> value;

    using Index = PrimaryIndex<&ViewComponent::value>;
};

// The owner of the object.
struct ParentComponent {
    int32_t id = 0; // its creation index

    using Index = PlainIndex<&ParentComponent::id>;
};

// Marks a behaviour that has been linked to its entity.
struct InitializedComponent {};

// Marks an object that is no longer shown.
struct RemovedComponent {};

// A task after which the object returns to the pool.
struct DeactivateTaskComponent {
    std::optional<Async<>> value;
};

// Marks a view whose entity was destroyed.
struct EntityLinkBrokenComponent {};

// Marks a view that is being destroyed.
struct DestroyedComponent {};

// Marks a view that has released its resources.
struct DisposedComponent {};

// A view that waits for its template to load.
struct ActivatePrefabAsyncComponent {
    std::shared_ptr<CancellationSource> cts;
    std::optional<Async<Handle<SceneObject>>> task;
    Entity entity;                                   // the entity to show
    std::shared_ptr<const ViewFilter> filter;        // of the binding
    std::function<Handle<SceneObject>()> parentFunc; // where the object goes
};

// A view that waits for an object from the pool.
struct ActivateViewAsyncComponent {
    std::shared_ptr<CancellationSource> cts;
    std::optional<Async<Handle<SceneObject>>> task;
    int32_t parentEntityId = 0; // the view that it is for

    using Index = PlainIndex<&ActivateViewAsyncComponent::parentEntityId>;
};

struct DeactivatableViewComponent {
    Handle<IDeactivateAsyncView> value;
};

struct DeactivatingComponent {};
struct ViewActivatedComponent {};
struct ViewDeactivatedComponent {};

} // namespace Kvd::Game::View
