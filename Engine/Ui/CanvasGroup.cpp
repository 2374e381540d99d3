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
    if (std::exchange(_isInteractable, value) == value) return;
    for (Selectable* selectable : Object().GetComponentsInChildren<Selectable>()) selectable->ShowState();
}

} // namespace Engine
