#include "Bindings/ContentView.h"

#include "Ui/Canvas.h"
#include "Ui/CanvasGroup.h"

namespace Kvd::Mvvm {

DESCRIBE(ContentView, BASE(Component) FIELDS(templateSelector, host))

void ContentView::Show(const BindingSource& data, const BindingContext& context) {
    _view = {};
    _shown = _data = data;
    _context = &context;
    if (IsActive()) MakeView();
}

void ContentView::OnEnable() {
    if (templateSelector) templateSelector->OnEnable(Object());
    MakeView();
}

void ContentView::MakeView() {
    const BindingSource data = std::exchange(_data, {});
    if (!data) return;
    if (!templateSelector) templateSelector = std::make_unique<LoadingAssetsTemplateSelector>();
    const Handle<SceneObject> prefab = templateSelector->SelectTemplate(data, 0, 1, *_context);
    _view = HostedView(prefab, host ? *host : Object(), *_context);
    _view.Bind(data, *_context);
}

namespace Bindings {

// An element that shows a view model in a view of its own, which finds that of this view around it.
template<class TControl> class SubViewBinding : public ControlBinding<TControl, BindingSource> {
protected:
    SubViewBinding() { this->_hasChildren = true; }

    void OnBind() override { subContext.emplace(this->bindingContext(), this->source()); }

    std::optional<BindingContext> subContext;
};

class ContentViewDataBinding final : public SubViewBinding<ContentView> {
    void Set(const BindingSource& value) override { target->Show(value, *subContext); }
    void OnUpdateChildren() override { target->Update(); }
    void OnUnbind() override {
        if (target && subContext) target->Show({}, *subContext);
    }
};
DESCRIBE(ContentViewDataBinding, BASE(BindingElement) FIELDS(target))

// How a view is hidden.
enum class ActivityBindingTechnique : int32_t { GameObjectActivity, CanvasEnablement, CanvasGroupAlpha };
DESCRIBE(ActivityBindingTechnique, VALUES(GameObjectActivity, CanvasEnablement, CanvasGroupAlpha))

// Binds an object that is there already, and hides it while there is nothing to show.
class GameObjectSubViewBinding final : public SubViewBinding<SceneObject> {
public:
    ActivityBindingTechnique subViewActivityBindingTechnique = ActivityBindingTechnique::GameObjectActivity;

private:
    void Set(const BindingSource& value) override {
        _binding.Dispose();
        if (value) _binding = BindView(*target, value, *subContext);
        Show(bool(value));
    }
    void OnUpdateChildren() override { _binding.Update(); }
    void OnUnbind() override { _binding.Dispose(); }

    void Show(bool isVisible) {
        switch (subViewActivityBindingTechnique) {
        case ActivityBindingTechnique::GameObjectActivity: return target->activeSelf(isVisible);
        case ActivityBindingTechnique::CanvasEnablement: return target->RequireComponent<Canvas>().enabled(isVisible);
        case ActivityBindingTechnique::CanvasGroupAlpha:
            return target->RequireComponent<CanvasGroup>().alpha(isVisible);
        }
    }

    BindingHandle _binding;
};
DESCRIBE(GameObjectSubViewBinding, BASE(BindingElement) FIELDS(target, subViewActivityBindingTechnique))

} // namespace Bindings
} // namespace Kvd::Mvvm
