#include "Screens/HudCustomization/AdjustableHudViewElement.h"

#include "Ui/CanvasGroup.h"
#include "Ui/RectTransform.h"

namespace Kvd::Features::Gameplay::HudCustomization {

DESCRIBE(AdjustableHudViewElement, BASE(Component))
DESCRIBE(AdjustableHudView, BASE(Component))

HudElementModel AdjustableHudViewElement::Read() const {
    return {elementName(), Object().GetComponent<RectTransform>()->anchoredPosition(),
        Object().transform.localScale().x, Object().GetComponent<CanvasGroup>()->alpha()};
}

void AdjustableHudViewElement::Apply(const HudElementModel& model) const {
    Object().GetComponent<RectTransform>()->anchoredPosition(model.pos);
    Object().transform.localScale({model.scale, model.scale, model.scale});
    Object().GetComponent<CanvasGroup>()->alpha(model.alpha);
}

} // namespace Kvd::Features::Gameplay::HudCustomization
