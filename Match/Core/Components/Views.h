#pragma once
#include "Core/Forward.h"
#include "Ecs/EntityIndex.h"
#include "Tasks/Async.h"
#include "Tasks/Cancellation.h"

FORWARD(Kvd::Game::View, IDeactivateAsyncView)
FORWARD(Kvd::Game::View, IView)

// How entities come to be seen: from the template to the object in the scene.

namespace Kvd::Game::View {

// The creation index once more, to find the view by.
struct ViewEntityIdComponent {
    int32_t creationIndex = 0;

    using Index = PrimaryIndex<&ViewEntityIdComponent::creationIndex>;
};

// What the object is made of.
struct PrefabComponent {
    Handle<SceneObject> asset, parent;
};

// Who is seen.
struct EntityLinkComponent {
    Entity entity;

    using Index = PlainIndex<&EntityLinkComponent::entity>;
};

using ViewFilter = std::function<bool(Entity)>;

// Whether the entity is to be seen now. It also says which binding made the view.
struct FilterComponent {
    std::shared_ptr<const ViewFilter> value;
};

struct VisibleComponent {};

struct GameObjectComponent {
    Handle<SceneObject> value;

    using Index = PlainIndex<&GameObjectComponent::value>;
};

// Of one object that is shown.
struct GameObjectOwnerComponent {
    Handle<SceneObject> gameObject;

    using Index = PrimaryIndex<&GameObjectOwnerComponent::gameObject>;
};

// One behaviour of the object.
struct ViewComponent {
    Handle<IView> value;

    using Index = PrimaryIndex<&ViewComponent::value>;
};

// The owner of the object.
struct ParentComponent {
    int32_t id = 0; // its creation index

    using Index = PlainIndex<&ParentComponent::id>;
};

// The behaviour knows whom it shows.
struct InitializedComponent {};

// The object is no longer shown.
struct RemovedComponent {};

// The object goes back to the pool after it.
struct DeactivateTaskComponent {
    std::optional<Async<>> value;
};

// Whoever was seen is gone.
struct EntityLinkBrokenComponent {};

// On its way out.
struct DestroyedComponent {};

// It has let go of all that it held.
struct DisposedComponent {};

// Waits for a template.
struct ActivatePrefabAsyncComponent {
    std::shared_ptr<CancellationSource> cts;
    std::optional<Async<Handle<SceneObject>>> task;
    Entity entity;                                   // who will be seen
    std::shared_ptr<const ViewFilter> filter;        // of the binding
    std::function<Handle<SceneObject>()> parentFunc; // where the object goes
};

// Waits for an object from the pool.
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
