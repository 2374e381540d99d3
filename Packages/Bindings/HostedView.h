#pragma once
#include "Bindings/TemplateSelectors.h"
#include "Bindings/ViewBinder.h"
#include "Pooling/IGameObjectPool.h"

namespace Kvd::Mvvm {

// Where a view's copy of its template comes from. A page, a window or a part of one is made anew, so that it never
// opens as the player left it. The items of lists are many and small: they come from the pool of their context, or from
// the shared one, and go back there.
enum class ViewOrigin { New, Pool };

// A view inside another one: a copy of a template that shows a view model, for as long as this lives.
class HostedView {
public:
    HostedView() = default;
    // Makes a view from the template or, without one, from the fallback template of the settings. Without that, too,
    // there is no view.
    HostedView(Handle<SceneObject> prefab, SceneObject& parent, const BindingContext& context,
        ViewOrigin origin = ViewOrigin::New);
    // Makes the view and binds it to the view model at once.
    HostedView(Handle<SceneObject> prefab, SceneObject& parent, const BindingSource& viewModel,
        const BindingContext& context, ViewOrigin origin = ViewOrigin::New)
        : HostedView(std::move(prefab), parent, context, origin) {
        Bind(viewModel, context);
    }
    HostedView(HostedView&& other) noexcept
        : _pool(std::move(other._pool)), _view(std::exchange(other._view, nullptr)),
          _binding(std::move(other._binding)) {}
    HostedView& operator=(HostedView other) noexcept;
    ~HostedView() { Release(); }

    // The context must outlive the view. After an error there is no view.
    void Bind(const BindingSource& viewModel, const BindingContext& context);
    void Update() const { _binding.Update(); }

    // The root object of the view; nullptr when there is none.
    SceneObject* Get() const { return _view.Get(); }

private:
    void Release() noexcept;

    std::shared_ptr<Pooling::IGameObjectPool> _pool; // from which it comes, if any
    Handle<SceneObject> _view;
    BindingHandle _binding;
};

} // namespace Kvd::Mvvm
