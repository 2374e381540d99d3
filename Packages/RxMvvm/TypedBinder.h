#pragma once
#include "Bindings/HostedView.h"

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
class TypedBinder {
public:
    explicit TypedBinder(std::shared_ptr<const Kvd::Mvvm::BindingContext> context) : _context(std::move(context)) {}

    // Shows it by a view that is there, until the result goes away.
    Disposable Bind(const Kvd::Mvvm::BindingSource& viewModel, const SceneObject& view) const;
    // Shows it by a view of its own below the parent: by the template with its name, or by another one.
    std::unique_ptr<GameObjectView> CreateChild(const Kvd::Mvvm::BindingSource& viewModel, SceneObject& parent) const;
    std::unique_ptr<GameObjectView> CreateChild(
        const Kvd::Mvvm::BindingSource& viewModel, SceneObject& parent, const Handle<SceneObject>& prefab) const;

private:
    std::shared_ptr<const Kvd::Mvvm::BindingContext> _context;
};

} // namespace Jub::RxMvvm
