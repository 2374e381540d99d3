#pragma once
#include "Bindings/HostedView.h"
#include "Bindings/ItemsBindings.h"
#include "RxMvvm/ControlBinder.h"

namespace Jub::RxMvvm {

// Owns a view. When this goes away, the view returns to its pool or is destroyed.
class GameObjectView {
public:
    explicit GameObjectView(Kvd::Mvvm::HostedView view) : _view(std::move(view)), _object(_view.Get()) {}
    // Owns an object that came from no pool.
    explicit GameObjectView(SceneObject& object) : _object(&object), _ownsObject(true) {}
    ~GameObjectView();

    SceneObject& gameObject() const { return *_object; }

    CompositeDisposable binds; // end before the object goes

private:
    Kvd::Mvvm::HostedView _view;
    Handle<SceneObject> _object;
    bool _ownsObject = false;
};

// Shows view models for code that has no view of its own around it. Not used by the game.
class TypedBinder : public ControlBinder {
public:
    using ControlBinder::ControlBinder;
    using ViewModels = Observable<Kvd::Mvvm::BindingSource>;
    using FormatPrefabName = std::function<String(const Kvd::Mvvm::BindingSource&)>;
    using FormatName = std::function<String(const String&)>;

    // Turns any stream of view models into one that the operations below take.
    template<class T> static ViewModels Sources(const Observable<T>& viewModels) {
        return viewModels.Select([](const T& viewModel) { return Kvd::Mvvm::BindingSource(viewModel); });
    }

    // Shows it by a view that is there, until the result goes away.
    Disposable Bind(const Kvd::Mvvm::BindingSource& viewModel, const SceneObject& view) const;
    // Shows it by a view of its own below the parent: by the template with its name, or by another one.
    std::unique_ptr<GameObjectView> CreateChild(const Kvd::Mvvm::BindingSource& viewModel, SceneObject& parent) const;
    std::unique_ptr<GameObjectView> CreateChild(
        const Kvd::Mvvm::BindingSource& viewModel, SceneObject& parent, const Handle<SceneObject>& prefab) const;
    // Takes the object over. An error that is not suppressed destroys it.
    std::unique_ptr<GameObjectView> CreateFromExisting(
        const Kvd::Mvvm::BindingSource& viewModel, SceneObject& view) const;
    // Shows it at the top of the scene.
    std::unique_ptr<GameObjectView> Create(const Kvd::Mvvm::BindingSource& viewModel) const;

    // These bind an existing view to each view model and hide it while there is none.
    void BindSubviewToObservable(const ViewModels& viewModels, Handle<SceneObject> subview, Container& container) const;
    void BindSubviewCanvasToObservable(
        const ViewModels& viewModels, Handle<Canvas> subview, Container& container) const;
    void BindSubviewCanvasGroupToObservable(
        const ViewModels& viewModels, Handle<CanvasGroup> subview, Container& container) const;
    // One copy of the prototype serves all view models. It is made for the first and destroyed with the binding.
    void BindPrototypedChildToObservable(const ViewModels& viewModels, Handle<SceneObject> prototype,
        Handle<SceneObject> parent, Container& container) const;
    // Makes a child for each view model, from the template with its name.
    void BindFabricatedChildToObservable(
        const ViewModels& viewModels, Handle<SceneObject> parent, Container& container) const;
    // The same from the template at the path that a function makes of that name, or of the view model.
    void BindContextFabricatedChildToObservable(const ViewModels& viewModels, Handle<SceneObject> parent,
        Container& container, FormatName formatPrefabName) const;
    void BindContextFabricatedChildToObservable2(const ViewModels& viewModels, Handle<SceneObject> parent,
        Container& container, FormatPrefabName formatPrefabName) const;

    // The same operations for one view model, which may be absent.
    using Source = Kvd::Mvvm::BindingSource;
    void BindSubviewToProperty(const Source& viewModel, Handle<SceneObject> subview, Container& container) const {
        BindSubviewToObservable(ViewModels::Return(viewModel), subview, container);
    }
    void BindSubviewCanvasToProperty(const Source& viewModel, Handle<Canvas> subview, Container& container) const {
        BindSubviewCanvasToObservable(ViewModels::Return(viewModel), subview, container);
    }
    void BindSubviewCanvasGroupToProperty(
        const Source& viewModel, Handle<CanvasGroup> subview, Container& container) const {
        BindSubviewCanvasGroupToObservable(ViewModels::Return(viewModel), subview, container);
    }
    void BindFabricatedChildToProperty(
        const Source& viewModel, Handle<SceneObject> parent, Container& container) const {
        if (viewModel) BindFabricatedChildToObservable(ViewModels::Return(viewModel), parent, container);
    }
    void BindContextFabricatedChildToProperty(
        const Source& viewModel, Handle<SceneObject> parent, Container& container, FormatName formatPrefabName) const {
        BindContextFabricatedChildToObservable(
            ViewModels::Return(viewModel), parent, container, std::move(formatPrefabName));
    }
    // The copy is as active as the prototype, and an IDestruction on it removes it.
    void BindPrototypedChildToProperty(
        const Source& viewModel, Handle<SceneObject> prototype, Handle<SceneObject> parent, Container& container) const;

    // Shows the items in a ListView or an AnimatedList and keeps both selections equal; at first the collection's
    // counts. The items are copies of the prototype, which is hidden; without one, the views with their names.
    template<class T, class TList>
    void BindSelectionCollection(const SelectionCollection<T>& collection, TList* control,
        Handle<SceneObject> prototype, Container& container) const {
        if (!control) throw ArgumentNullException("control");
        control->itemTemplateSelector = SelectorFor(prototype);
        const auto kept = std::make_shared<SelectionCollection<T>>(collection);
        const auto items = std::make_shared<Kvd::Mvvm::Bindings::ItemsSourceBinding<TList>>();
        const auto selection = std::make_shared<Kvd::Mvvm::Bindings::SelectedIndexBinding<TList>>();
        items->target = control;
        selection->target = control;
        selection->path = "selectionIndex";
        const Source shown(std::shared_ptr<ShownCollection<T>>(kept, &kept->Shown()));
        BindElement(items, shown, container);
        BindElement(selection, shown, container);
    }

private:
    static std::unique_ptr<Kvd::Mvvm::IViewTemplateSelector> SelectorFor(const Handle<SceneObject>& prototype);
    void BindElement(
        const std::shared_ptr<Kvd::Mvvm::BindingElement>& element, const Source& source, Container& container) const;
    // `getView` is called only for a view model that is present.
    void BindSubview(const ViewModels& viewModels, std::function<SceneObject*()> getView,
        std::function<void(bool)> show, Container& container) const;
};

} // namespace Jub::RxMvvm
