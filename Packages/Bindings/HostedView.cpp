#include "Bindings/HostedView.h"

#include "Bindings/MvvmSettings.h"
#include "Bindings/UIGameObjectPool.h"
#include "Scene/Instantiate.h"
#include "Ui/EventSystem.h"
#include "Ui/RectTransform.h"

namespace Kvd::Mvvm {

HostedView::HostedView(
    Handle<SceneObject> prefab, SceneObject& parent, const BindingContext& context, ViewOrigin origin) {
    if (const auto settings = context.Get<MvvmSettings>(); !prefab && settings) prefab = settings->fallbackTemplate;
    if (!prefab) return;
    if (origin == ViewOrigin::New) {
        _view = &Instantiate(*prefab, &parent);
        _view->activeSelf(true);
        return;
    }
    _pool = context.Get<Pooling::IGameObjectPool>();
    if (!_pool) _pool = UIGameObjectPool::GetSharedPool();
    _view = &_pool->GetInstance(Handle<const SceneObject>(prefab.Get()), &parent);
    // A pooled view may have been placed otherwise in its last use.
    const auto* original = prefab->GetComponent<RectTransform>();
    auto* rect = _view->GetComponent<RectTransform>();
    if (original && rect) CopyValue(TypeOf<RectTransform>(), original, rect);
}

void HostedView::Bind(const BindingSource& viewModel, const BindingContext& context) {
    const Handle<SceneObject> view = _view;
    if (!view) return;
    try {
        BindingHandle binding = BindView(*view, viewModel, context);
        if (_view == view) _binding = std::move(binding); // unless another one is shown by now
    } catch (...) {
        if (_view == view) Release();
        throw;
    }
}

HostedView& HostedView::operator=(HostedView other) noexcept {
    std::swap(_pool, other._pool);
    std::swap(_view, other._view);
    std::swap(_binding, other._binding);
    return *this;
}

void HostedView::Release() noexcept {
    const Handle<SceneObject> view = std::exchange(_view, nullptr);
    Guard([this] { _binding.Dispose(); });
    if (!view) return;
    if (EventSystem* events = EventSystem::Current()) events->Forget(*view);
    if (_pool) return Guard([&] { _pool->Release(view.Get()); });
    view->Destroy();
    view->activeSelf(false); // or it could still be found in this frame
}

} // namespace Kvd::Mvvm
