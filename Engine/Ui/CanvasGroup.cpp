#include "Ui/CanvasGroup.h"

#include "Types/Describe.h"
#include "Ui/RectMask.h"
#include "Ui/Selectable.h"

namespace Engine {

DESCRIBE(CanvasGroup, BASE(Component) PROPERTIES(alpha, interactable) FIELDS(blocksPointer))
DESCRIBE(RectMask, BASE(Component))

void CanvasGroup::alpha(float value) {
    if (std::exchange(_alpha, value) != value) MarkCanvas();
}

void CanvasGroup::interactable(bool value) {
    if (std::exchange(_isInteractable, value) != value) ShowControls(false);
}

void CanvasGroup::OnEnable() {
    CanvasElement::OnEnable();
    if (!_isInteractable) ShowControls(true);
}

void CanvasGroup::OnDisable() {
    CanvasElement::OnDisable();
    if (!_isInteractable) ShowControls(false);
}

void CanvasGroup::ShowControls(bool atOnce) const {
    for (Selectable* selectable : Object().GetComponentsInChildren<Selectable>()) selectable->ShowState(atOnce);
}

} // namespace Engine
