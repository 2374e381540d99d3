#include "RxMvvm/TypedBinder.h"

#include "Bindings/ResourcesAssetProvider.h"
#include "Bindings/TemplateSelectors.h"
#include "Scene/Application.h"
#include "Scene/Instantiate.h"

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

void TypedBinder::BindSubview(const ViewModels& viewModels, std::function<SceneObject*()> getView,
    std::function<void(bool)> show, Container& container) const {
    const auto shown = std::make_shared<Disposable>();
    container.Add(Disposable([shown] { shown->Dispose(); }));
    container.Add(viewModels.Subscribe([self = *this, shown, getView, show](const BindingSource& viewModel) {
        shown->Dispose();
        if (const SceneObject* view = viewModel ? getView() : nullptr)
            self.Run([&] { *shown = self.Bind(viewModel, *view); });
        show(bool(viewModel));
    }));
}

void TypedBinder::BindSubviewToObservable(
    const ViewModels& viewModels, Handle<SceneObject> subview, Container& container) const {
    if (!subview) throw ArgumentNullException("subviewRoot");
    const auto show = [subview](bool isShown) {
        if (subview) subview->activeSelf(isShown);
    };
    BindSubview(viewModels, [subview] { return subview.Get(); }, show, container);
}

void TypedBinder::BindSubviewCanvasToObservable(
    const ViewModels& viewModels, Handle<Canvas> subview, Container& container) const {
    if (!subview) throw ArgumentNullException("subviewCanvas");
    const auto show = [subview](bool isShown) {
        if (subview) subview->enabled(isShown);
    };
    BindSubview(viewModels, [subview] { return subview ? &subview->Object() : nullptr; }, show, container);
}

void TypedBinder::BindSubviewCanvasGroupToObservable(
    const ViewModels& viewModels, Handle<CanvasGroup> subview, Container& container) const {
    if (!subview) throw ArgumentNullException("subviewCanvasGroup");
    const auto show = [subview](bool isShown) {
        if (subview) CanvasGroupSwitch{.interactable = true, .blocksPointer = false}.Apply(*subview, isShown);
    };
    BindSubview(viewModels, [subview] { return subview ? &subview->Object() : nullptr; }, show, container);
}

void TypedBinder::BindPrototypedChildToObservable(const ViewModels& viewModels, Handle<SceneObject> prototype,
    Handle<SceneObject> parent, Container& container) const {
    if (!prototype) throw ArgumentNullException("prototype");
    const auto child = std::make_shared<Handle<SceneObject>>();
    container.Add(Disposable([child] {
        if (*child) (*child)->Destroy();
    }));
    const auto getView = [child, prototype, parent] {
        if (!*child && prototype) *child = &Instantiate(*prototype, parent.Get());
        return child->Get();
    };
    const auto show = [child](bool isShown) {
        if (*child) (*child)->activeSelf(isShown);
    };
    BindSubview(viewModels, getView, show, container);
}

void TypedBinder::BindFabricatedChildToObservable(const ViewModels& viewModels, Handle<SceneObject> parent,
    Container& container, FormatPrefabName formatPrefabName) const {
    const auto child = std::make_shared<std::unique_ptr<GameObjectView>>();
    container.Add(Disposable([child] { child->reset(); }));
    Follow(viewModels, parent, container,
        [self = *this, child, formatPrefabName](SceneObject& host, const BindingSource& viewModel) {
        child->reset();
        if (!viewModel) return;
        const auto assets = GetAssetProvider<IAssetProvider>(*self._context);
        *child = formatPrefabName
                     ? self.CreateChild(viewModel, host, assets->Load<SceneObject>(formatPrefabName(viewModel)))
                     : self.CreateChild(viewModel, host);
    });
}

} // namespace Jub::RxMvvm
