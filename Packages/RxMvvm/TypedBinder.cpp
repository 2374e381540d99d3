#include "RxMvvm/TypedBinder.h"

#include "Bindings/ResourcesAssetProvider.h"
#include "Scene/Application.h"
#include "Types/Describe.h"

namespace Jub::RxMvvm {

using namespace Kvd::Mvvm;

DESCRIBE(IPrefabProvider)

GameObjectView::GameObjectView(HostedView view)
    : _view(std::move(view)),
      _updates(Application::Get().Frames(Phase::Update).Subscribe([this](float) { _view.Update(); })) {}

String TypedBinder::PrefabNameFromViewModel(const BindingSource& viewModel) {
    const String& name = viewModel.type().name;
    const int32_t end = name.IndexOf("ViewModel");
    return end > 0 ? name.Substring(0, end) : name;
}

Disposable TypedBinder::Bind(const BindingSource& viewModel, const SceneObject& view) const {
    if (!viewModel) throw ArgumentNullException("viewModel");
    return UpdateEveryFrame(BindView(view, viewModel, *_context));
}

std::unique_ptr<GameObjectView> TypedBinder::CreateChild(const BindingSource& viewModel, SceneObject& parent) const {
    const auto provider = viewModel.As<IPrefabProvider>();
    return CreateChild(viewModel, parent, provider ? provider->prefabPath() : PrefabNameFromViewModel(viewModel));
}

std::unique_ptr<GameObjectView> TypedBinder::CreateChild(
    const BindingSource& viewModel, SceneObject& parent, const String& prefabName) const {
    if (!viewModel) throw ArgumentNullException("viewModel");
    const auto prefab = GetAssetProvider<IAssetProvider>(*_context)->Load<SceneObject>(prefabName);
    if (!prefab) throw InvalidOperationException("Couldn't load prefab " + prefabName + " from assets");
    return std::make_unique<GameObjectView>(HostedView(prefab, parent, viewModel, *_context));
}

} // namespace Jub::RxMvvm
