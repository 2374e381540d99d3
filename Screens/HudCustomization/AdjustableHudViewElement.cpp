#include "Screens/HudCustomization/AdjustableHudViewElement.h"

#include "Ui/CanvasGroup.h"

namespace Kvd::Features::Gameplay::HudCustomization {

DESCRIBE(AdjustableHudViewElement, BASE(Component))
DESCRIBE(AdjustableHudView, BASE(Component))

HudElementModel AdjustableHudViewElement::Read() const {
    return {elementName(), Object().RequireComponent<RectTransform>().anchoredPosition(),
        Object().transform.localScale().x, Object().RequireComponent<CanvasGroup>().alpha()};
}

void AdjustableHudViewElement::Apply(const HudElementModel& model, const RectTransform& screen) const {
    RectTransform& rect = Object().RequireComponent<RectTransform>();
    Object().transform.localScale({model.scale, model.scale, model.scale});
    rect.anchoredPosition(model.pos);
    const Rect limits = screen.RectIn(*rect.Parent());
    const Vector2 centre = rect.RectIn(*rect.Parent()).Center();
    rect.anchoredPosition(model.pos + (Max(limits.Min(), Min(centre, limits.Max())) - centre));
    Object().RequireComponent<CanvasGroup>().alpha(model.alpha);
}

} // namespace Kvd::Features::Gameplay::HudCustomization
