#include "Bindings/ViewBinder.h"
#include "Types/Describe.h"
#include "Ui/LayoutElement.h"
#include "UiExt/UIBehaviourRX.h"

namespace Kvd::UiExt {

// While its view is bound, a layout element is at least as wide as another rectangle. Not used by the game.
class SetFullMinWidthView final : public Component, public Mvvm::IBindableBase {
public:
    Handle<RectTransform> targetTransform;
    Handle<LayoutElement> matchingElement;

    Mvvm::BindingHandle Bind(const Mvvm::BindingSource&, const Mvvm::BindingContext&) override {
        const auto changes = UIBehaviourRX::Of(targetTransform->Object()).onRectTransformDimensionsChange.StartWith({});
        return {[] {}, changes.Subscribe([target = targetTransform, element = matchingElement] {
            if (element) element->minWidth(target->Size().x);
        })};
    }
};
DESCRIBE(SetFullMinWidthView, BASE(Component) FIELDS(targetTransform, matchingElement))

} // namespace Kvd::UiExt
