#include "RxMvvm/TypedBinder.h"

#include "Bindings/TemplateSelectors.h"
#include "Scene/Application.h"

namespace Jub::RxMvvm {

using namespace Kvd::Mvvm;

GameObjectView::GameObjectView(HostedView view)
    : _view(std::move(view)),
      _updates(Application::Get().Frames(Phase::Update).Subscribe([this](float) { _view.Update(); })) {}

Disposable TypedBinder::Bind(const BindingSource& viewModel, const SceneObject& view) const {
    if (!viewModel) throw ArgumentNullException("viewModel");
    return UpdateEveryFrame(BindView(view, viewModel, *_context));
}

std::unique_ptr<GameObjectView> TypedBinder::CreateChild(const BindingSource& viewModel, SceneObject& parent) const {
    if (!viewModel) throw ArgumentNullException("viewModel");
    return CreateChild(viewModel, parent, LoadingAssetsTemplateSelector().SelectTemplate(viewModel, 0, 1, *_context));
}

std::unique_ptr<GameObjectView> TypedBinder::CreateChild(
    const BindingSource& viewModel, SceneObject& parent, const Handle<SceneObject>& prefab) const {
    if (!viewModel) throw ArgumentNullException("viewModel");
    if (!prefab) throw InvalidOperationException("There is no template for a " + viewModel.type().name + ".");
    return std::make_unique<GameObjectView>(HostedView(prefab, parent, viewModel, *_context));
}

} // namespace Jub::RxMvvm
