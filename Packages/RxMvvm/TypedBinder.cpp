#include "RxMvvm/TypedBinder.h"

#include "Bindings/ResourcesAssetProvider.h"
#include "Bindings/TemplateSelectors.h"
#include "RxMvvm/Destruction.h"
#include "Scene/Instantiate.h"

namespace Jub::RxMvvm {

using namespace Kvd::Mvvm;

GameObjectView::~GameObjectView() {
    Guard([this] { binds.Dispose(); });
    if (_ownsObject && _object) _object->Destroy();
}

Disposable TypedBinder::Bind(const BindingSource& viewModel, const SceneObject& view) const {
    if (!viewModel) throw ArgumentNullException("viewModel");
    Disposable binding;
    Run([&] { binding = UpdateEveryFrame(BindView(view, viewModel, *_context)); });
    return binding;
}

std::unique_ptr<GameObjectView> TypedBinder::CreateChild(const BindingSource& viewModel, SceneObject& parent) const {
    if (!viewModel) throw ArgumentNullException("viewModel");
    return CreateChild(viewModel, parent, LoadingAssetsTemplateSelector().SelectTemplate(viewModel, 0, 1, *_context));
}

std::unique_ptr<GameObjectView> TypedBinder::CreateChild(
    const BindingSource& viewModel, SceneObject& parent, const Handle<SceneObject>& prefab) const {
    if (!viewModel) throw ArgumentNullException("viewModel");
    if (!prefab) throw InvalidOperationException("There is no template for a " + viewModel.type().name + ".");
    auto view = std::make_unique<GameObjectView>(HostedView(prefab, parent, *_context));
    view->binds.Add(Bind(viewModel, view->gameObject()));
    return view;
}

std::unique_ptr<GameObjectView> TypedBinder::CreateFromExisting(
    const BindingSource& viewModel, SceneObject& view) const {
    if (!viewModel) throw ArgumentNullException("viewModel");
    auto owner = std::make_unique<GameObjectView>(view);
    owner->binds.Add(Bind(viewModel, view));
    return owner;
}

std::unique_ptr<GameObjectView> TypedBinder::Create(const BindingSource& viewModel) const {
    if (!viewModel) throw ArgumentNullException("viewModel");
    const auto prefab = LoadingAssetsTemplateSelector().SelectTemplate(viewModel, 0, 1, *_context);
    if (!prefab) throw InvalidOperationException("There is no template for a " + viewModel.type().name + ".");
    return CreateFromExisting(viewModel, Instantiate(*prefab, nullptr));
}

std::unique_ptr<IViewTemplateSelector> TypedBinder::SelectorFor(const Handle<SceneObject>& prototype) {
    if (!prototype) return std::make_unique<LoadingAssetsTemplateSelector>();
    prototype->activeSelf(false);
    auto selector = std::make_unique<ViewTemplateSelector>();
    selector->prefab = prototype;
    return selector;
}

void TypedBinder::BindElement(
    const std::shared_ptr<BindingElement>& element, const Source& source, Container& container) const {
    element->Bind(source, *_context);
    const auto update = [element] {
        if (element->Target()) element->Update();
    };
    container.Add(UpdateEveryFrame({update, Disposable([element, context = _context] { element->Unbind(); })}));
}

void TypedBinder::BindSubview(const ViewModels& viewModels, std::function<SceneObject*()> getView,
    std::function<void(bool)> show, Container& container) const {
    const auto shown = std::make_shared<Disposable>();
    if (viewModels == nullptr) throw ArgumentNullException("observable");
    container.Add(viewModels.Subscribe([self = *this, shown, getView, show](const BindingSource& viewModel) {
        shown->Dispose();
        if (const SceneObject* view = viewModel ? getView() : nullptr) *shown = self.Bind(viewModel, *view);
        show(bool(viewModel));
    }));
    container.Add(Disposable([shown] { shown->Dispose(); }));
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
    const auto getView = [child, prototype, parent] {
        if (!*child && prototype) *child = &Instantiate(*prototype, parent.Get());
        return child->Get();
    };
    const auto show = [child](bool isShown) {
        if (*child) (*child)->activeSelf(isShown);
    };
    BindSubview(viewModels, getView, show, container);
    container.Add(Disposable([child] {
        if (*child) (*child)->Destroy();
    }));
}

void TypedBinder::BindPrototypedChildToProperty(
    const Source& viewModel, Handle<SceneObject> prototype, Handle<SceneObject> parent, Container& container) const {
    if (!prototype) throw ArgumentNullException("prototype");
    if (!viewModel) return;
    const Handle<SceneObject> child = &Instantiate(*prototype, parent.Get());
    container.Add(Bind(viewModel, *child));
    container.Add(Disposable([child] {
        if (child) Destroy(*child);
    }));
}

void TypedBinder::BindFabricatedChildToObservable(
    const ViewModels& viewModels, Handle<SceneObject> parent, Container& container) const {
    BindContextFabricatedChildToObservable2(viewModels, parent, container, nullptr);
}

void TypedBinder::BindContextFabricatedChildToObservable(
    const ViewModels& viewModels, Handle<SceneObject> parent, Container& container, FormatName formatPrefabName) const {
    BindContextFabricatedChildToObservable2(viewModels, parent, container, [formatPrefabName](const Source& viewModel) {
        return formatPrefabName(LoadingAssetsTemplateSelector::PrefabNameFromViewModel(viewModel.type()));
    });
}

void TypedBinder::BindContextFabricatedChildToObservable2(const ViewModels& viewModels, Handle<SceneObject> parent,
    Container& container, FormatPrefabName formatPrefabName) const {
    const auto child = std::make_shared<std::unique_ptr<GameObjectView>>();
    Follow(viewModels, parent, container,
        [self = *this, child, formatPrefabName](SceneObject& host, const BindingSource& viewModel) {
        child->reset();
        if (!viewModel) return;
        const auto assets = GetAssetProvider<IAssetProvider>(*self._context);
        *child = formatPrefabName
                     ? self.CreateChild(viewModel, host, assets->Load<SceneObject>(formatPrefabName(viewModel)))
                     : self.CreateChild(viewModel, host);
    });
    container.Add(Disposable([child] { child->reset(); }));
}

} // namespace Jub::RxMvvm
