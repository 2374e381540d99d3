#include "Bindings/HostedView.h"

#include "Bindings/MvvmSettings.h"
#include "Scene/Instantiate.h"

namespace Kvd::Mvvm {

HostedView::HostedView(
    Handle<SceneObject> prefab, SceneObject& parent, const BindingSource& viewModel, const BindingContext& context)
    : _pool(context.Get<Pooling::IGameObjectPool>()) {
    if (const auto settings = context.Get<MvvmSettings>(); !prefab && settings) prefab = settings->fallbackTemplate;
    if (!prefab) return;
    _view =
        _pool ? &_pool->GetInstance(Handle<const SceneObject>(prefab.Get()), &parent) : &Instantiate(*prefab, &parent);
    try {
        _binding = BindView(*_view, viewModel, context);
    } catch (...) {
        Release();
        throw;
    }
}

HostedView& HostedView::operator=(HostedView&& other) noexcept {
    if (this == &other) return *this;
    Release();
    _pool = std::move(other._pool);
    _view = std::exchange(other._view, nullptr);
    _binding = std::move(other._binding);
    return *this;
}

void HostedView::Release() noexcept {
    Guard([this] { _binding.Dispose(); });
    const Handle<SceneObject> view = std::exchange(_view, nullptr);
    if (!view) return;
    Guard([&] {
        if (_pool)
            _pool->Release(view.Get());
        else
            view->Destroy();
    });
}

} // namespace Kvd::Mvvm
