#include "Core/Components/Views.h"
#include "Core/MatchSystem.h"
#include "Core/Views/IView.h"
#include "Diagnostics/Log.h"
#include "Pooling/IGameObjectPool.h"
#include "Scene/SceneObject.h"
#include "Streams/FirstError.h"

namespace Kvd::Game::View {

namespace {

// If the copy comes after a cancellation, it goes back to the pool.
Async<Handle<SceneObject>> GetInstance(
    std::shared_ptr<Pooling::IAsyncGameObjectPool> pool, PrefabComponent prefab, CancellationToken token) {
    const Handle<SceneObject> instance = co_await pool->GetInstanceAsync(prefab.asset, prefab.parent);
    if (token.IsCancellationRequested() && instance) pool->Release(instance.Get());
    token.ThrowIfCancellationRequested();
    co_return instance;
}

template<class T> bool HasFailed(const Async<T>& task) { return task.IsFaulted() || task.IsCanceled(); }

void Unlink(IView& view) {
    if (auto* linked = dynamic_cast<ILinkedView*>(&view)) linked->entity(nullptr);
}

// Brings entities to sight, as the bindings say, and takes them away again.
//
// A request for a template becomes a view: an entity that links the template with the entity that it shows. While the
// latter is visible, the view has a copy of the template. The copy has an entity of its own, the owner, which outlives
// the view when the copy takes time to leave; so has each of the copy's behaviours, below the owner.
class ViewSystems final : public GameplaySystem {
public:
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        FirstError error;
        const auto forEach = [&](const ViewGroup& group, auto call) {
            for (const ViewEntity entity : group) error.Guard([&] { (this->*call)(entity); });
        };
        forEach(_prefabRequests, &ViewSystems::FinishBinding);
        forEach(_views, &ViewSystems::UpdateVisibility);
        forEach(_leaving, &ViewSystems::FinishHiding);
        forEach(_instanceRequests, &ViewSystems::Show);
        forEach(_arrived, &ViewSystems::Activate);
        forEach(_arrived, &ViewSystems::PostActivate);
        forEach(_shown, &ViewSystems::Draw);
        error.Raise();
    }

    void TearDown() override {
        FirstError error;
        for (const ViewEntity request : _prefabRequests) error.Guard([&] { CancelBinding(request); });
        for (const ViewEntity request : _instanceRequests) error.Guard([&] { CancelInstance(request); });
        for (const ViewEntity owner : _owners) error.Guard([&] { Release(owner); });
        for (const ViewEntity view : _views) view.Destroy();
        error.Raise();
    }

private:
    void FinishBinding(ViewEntity entity) {
        if (!entity.Get<ActivatePrefabAsyncComponent>().entity) return CancelBinding(entity);
        if (!entity.Get<ActivatePrefabAsyncComponent>().task->IsCompleted()) return;
        const ActivatePrefabAsyncComponent request = std::move(entity.Get<ActivatePrefabAsyncComponent>());
        entity.Destroy();
        if (HasFailed(*request.task)) return;

        const Handle<SceneObject> prefab = request.task->Result();
        for (const ViewEntity view : _context.Find<EntityLinkComponent>(request.entity)) {
            if (!view.Has<FilterComponent>() || view.Get<FilterComponent>().value != request.filter) continue;
            if (view.Get<PrefabComponent>().asset == prefab) return;
            End(view);
        }
        if (!prefab) return;
        const ViewEntity view = _context.CreateEntity();
        view.Add<ViewEntityIdComponent>(view.CreationIndex());
        view.Add<PrefabComponent>(prefab, request.parentFunc());
        view.Add<EntityLinkComponent>(request.entity);
        view.Add<FilterComponent>(request.filter);
    }

    void CancelBinding(ViewEntity request) {
        const auto cts = request.Get<ActivatePrefabAsyncComponent>().cts;
        request.Destroy();
        cts->Cancel();
    }

    void UpdateVisibility(ViewEntity view) {
        const Entity source = view.Get<EntityLinkComponent>().entity;
        if (!source) return End(view);
        const bool isVisible = (*view.Get<FilterComponent>().value)(source);
        if (isVisible == view.Has<VisibleComponent>()) return;
        view.Set<VisibleComponent>(isVisible);
        if (!isVisible) return Hide(view);
        const auto cts = std::make_shared<CancellationSource>();
        _context.CreateEntity().Add<ActivateViewAsyncComponent>(cts,
            GetInstance(_context.pool, view.Get<PrefabComponent>(), cts->Token()),
            view.Get<ViewEntityIdComponent>().creationIndex);
    }

    void End(ViewEntity view) {
        Hide(view);
        view.Destroy();
    }

    void Hide(ViewEntity view) {
        for (const ViewEntity request : _context.Find<ActivateViewAsyncComponent>(view.CreationIndex()))
            CancelInstance(request);
        if (!view.Has<GameObjectComponent>()) return;
        const ViewEntity owner = _context.Find<GameObjectOwnerComponent>(view.Get<GameObjectComponent>().value);
        view.Remove<GameObjectComponent>();
        owner.Set<RemovedComponent>(true);
        for (const ViewEntity behaviour : BehavioursOf(owner)) {
            behaviour.Set<RemovedComponent>(true);
            IView* shown = behaviour.Get<ViewComponent>().value.Get();
            if (!shown) continue;
            Unlink(*shown);
            if (auto* leaving = dynamic_cast<IDeactivateAsyncView*>(shown))
                behaviour.Add<DeactivateTaskComponent>(leaving->DeactivateAsync());
        }
    }

    void CancelInstance(ViewEntity entity) {
        const ActivateViewAsyncComponent request = std::move(entity.Get<ActivateViewAsyncComponent>());
        entity.Destroy();
        request.cts->Cancel();
        if (!request.task->IsCompleted() || HasFailed(*request.task)) return;
        if (const Handle<SceneObject> instance = request.task->Result()) _context.pool->Release(instance.Get());
    }

    void FinishHiding(ViewEntity owner) {
        for (const ViewEntity behaviour : BehavioursOf(owner))
            if (behaviour.Has<DeactivateTaskComponent>() &&
                !behaviour.Get<DeactivateTaskComponent>().value->IsCompleted())
                return;
        Release(owner);
    }

    // Whatever fails, the object is free again.
    void Release(ViewEntity owner) {
        const Handle<SceneObject> object = owner.Get<GameObjectOwnerComponent>().gameObject;
        FirstError error;
        for (const ViewEntity behaviour : BehavioursOf(owner)) {
            const Handle<IView> shown = behaviour.Get<ViewComponent>().value;
            if (behaviour.Has<DeactivateTaskComponent>())
                error.Guard([&] { CheckDeactivated(*behaviour.Get<DeactivateTaskComponent>().value, shown, object); });
            behaviour.Destroy();
            if (!shown) continue;
            error.Guard([&] { Unlink(*shown); });
            error.Guard([&] { shown->Deactivate(); });
            if (shown) shown->contexts(nullptr);
        }
        owner.Destroy();
        if (object) error.Guard([&] { _context.pool->Release(object.Get()); });
        error.Raise();
    }

    static void CheckDeactivated(const Async<>& task, const Handle<IView>& view, const Handle<SceneObject>& object) {
        const IView* failed = view.Get();
        if (!task.IsFaulted() || !failed || !object) return;
        try {
            task.Result();
        } catch (...) {
            throw InvalidOperationException(
                Format("DeactivateAsync task for view {0} of game object {1} failed with an exception:\n{2}",
                    Diagnostics::ClassName(typeid(*failed)), object->name, ErrorText(std::current_exception())));
        }
    }

    void Show(ViewEntity entity) {
        if (!entity.Get<ActivateViewAsyncComponent>().task->IsCompleted()) return;
        const ActivateViewAsyncComponent request = std::move(entity.Get<ActivateViewAsyncComponent>());
        entity.Destroy();
        if (HasFailed(*request.task)) return;
        const Handle<SceneObject> object = request.task->Result();
        if (!object) return; // it went with its parent

        const ViewEntity view = _context.Find<ViewEntityIdComponent>(request.parentEntityId);
        const Entity source = view.Get<EntityLinkComponent>().entity;
        view.Add<GameObjectComponent>(object);
        const ViewEntity owner = _context.CreateEntity();
        owner.Add<GameObjectOwnerComponent>(object);
        for (IView* shown : object->GetComponentsInChildren<IView>(true)) {
            const ViewEntity behaviour = _context.CreateEntity();
            behaviour.Add<ViewComponent>(shown);
            behaviour.Add<EntityLinkComponent>(source);
            behaviour.Add<GameObjectComponent>(object);
            behaviour.Add<ParentComponent>(owner.CreationIndex());
            shown->contexts(&_contexts);
            shown->viewEntity(behaviour);
            if (auto* linked = dynamic_cast<ILinkedView*>(shown)) linked->entity(source);
        }
    }

    void Activate(ViewEntity behaviour) { Call(behaviour, &IView::Activate); }
    void PostActivate(ViewEntity behaviour) {
        behaviour.Set<InitializedComponent>(true);
        Call(behaviour, &IView::PostActivate);
    }
    void Draw(ViewEntity behaviour) { Call(behaviour, &IView::Draw); }

    static void Call(ViewEntity behaviour, void (IView::*call)()) {
        if (IView* shown = behaviour.Get<ViewComponent>().value.Get()) (shown->*call)();
    }

    std::vector<ViewEntity> BehavioursOf(ViewEntity owner) const {
        return _context.Find<ParentComponent>(owner.CreationIndex());
    }

    ViewContext& _context = _contexts.view;
    const ViewGroup _prefabRequests = _context.GetGroup<AllOf<ActivatePrefabAsyncComponent>>();
    const ViewGroup _instanceRequests = _context.GetGroup<AllOf<ActivateViewAsyncComponent>>();
    const ViewGroup _views = _context.GetGroup<AllOf<FilterComponent>>();
    const ViewGroup _owners = _context.GetGroup<AllOf<GameObjectOwnerComponent>>();
    const ViewGroup _leaving = _context.GetGroup<AllOf<GameObjectOwnerComponent, RemovedComponent>>();
    const ViewGroup _arrived =
        _context.GetGroup<AllOf<ViewComponent>, NoneOf<InitializedComponent, RemovedComponent>>();
    const ViewGroup _shown = _context.GetGroup<AllOf<ViewComponent, InitializedComponent>, NoneOf<RemovedComponent>>();
};
const MatchSystem<ViewSystems> viewSystems;

} // namespace

} // namespace Kvd::Game::View
