#pragma once
#include "Bindings/HostedView.h"
#include "RxMvvm/ControlBinder.h"

namespace Jub::RxMvvm {

// A view that was made for a view model. It follows it in every frame, until this goes away.
class GameObjectView {
public:
    explicit GameObjectView(Kvd::Mvvm::HostedView view);

    SceneObject& gameObject() const { return *_view.Get(); }

private:
    Kvd::Mvvm::HostedView _view;
    Disposable _updates;
};

// Shows view models for code that has no view of its own around it.
class TypedBinder : public ControlBinder {
public:
    using ControlBinder::ControlBinder;
    using ViewModels = Observable<Kvd::Mvvm::BindingSource>;
    using FormatPrefabName = std::function<String(const Kvd::Mvvm::BindingSource&)>;

    // Turns any stream of view models into one that the operations below take. Use Return for a single one.
    template<class T> static ViewModels Sources(const Observable<T>& viewModels) {
        return viewModels.Select([](const T& viewModel) { return Kvd::Mvvm::BindingSource(viewModel); });
    }

    // Shows it by a view that is there, until the result goes away.
    Disposable Bind(const Kvd::Mvvm::BindingSource& viewModel, const SceneObject& view) const;
    // Shows it by a view of its own below the parent: by the template with its name, or by another one.
    std::unique_ptr<GameObjectView> CreateChild(const Kvd::Mvvm::BindingSource& viewModel, SceneObject& parent) const;
    std::unique_ptr<GameObjectView> CreateChild(
        const Kvd::Mvvm::BindingSource& viewModel, SceneObject& parent, const Handle<SceneObject>& prefab) const;

    // These bind an existing view to each view model and hide it while there is none.
    void BindSubviewToObservable(const ViewModels& viewModels, Handle<SceneObject> subview, Container& container) const;
    void BindSubviewCanvasToObservable(
        const ViewModels& viewModels, Handle<Canvas> subview, Container& container) const;
    void BindSubviewCanvasGroupToObservable(
        const ViewModels& viewModels, Handle<CanvasGroup> subview, Container& container) const;
    // One copy of the prototype serves all view models. It is made for the first and destroyed with the binding.
    void BindPrototypedChildToObservable(const ViewModels& viewModels, Handle<SceneObject> prototype,
        Handle<SceneObject> parent, Container& container) const;
    // Makes a child for each view model, from the template with its name or at the path that the function returns.
    void BindFabricatedChildToObservable(const ViewModels& viewModels, Handle<SceneObject> parent, Container& container,
        FormatPrefabName formatPrefabName = nullptr) const;

private:
    // `getView` is called only for a view model that is present.
    void BindSubview(const ViewModels& viewModels, std::function<SceneObject*()> getView,
        std::function<void(bool)> show, Container& container) const;
};

} // namespace Jub::RxMvvm
