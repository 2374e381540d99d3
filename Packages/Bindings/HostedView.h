#pragma once
#include "Bindings/TemplateSelectors.h"
#include "Bindings/ViewBinder.h"
#include "Pooling/IGameObjectPool.h"

namespace Kvd::Mvvm {

// A view inside another one: a copy of a template that shows a view model. It comes from the pool of its context, and
// goes back there when this goes away; without a pool it is made and destroyed.
class HostedView {
public:
    HostedView() = default;
    // Without a template it is the fallback of the settings; without that, too, there is no view. The context must
    // stay.
    HostedView(
        Handle<SceneObject> prefab, SceneObject& parent, const BindingSource& viewModel, const BindingContext& context);
    HostedView(HostedView&& other) noexcept { *this = std::move(other); }
    HostedView& operator=(HostedView&& other) noexcept;
    ~HostedView() { Release(); }

    // nullptr when there is none.
    SceneObject* Get() const { return _view.Get(); }
    void Update() const { _binding.Update(); }

private:
    void Release() noexcept;

    std::shared_ptr<Pooling::IGameObjectPool> _pool;
    Handle<SceneObject> _view;
    BindingHandle _binding;
};

} // namespace Kvd::Mvvm
