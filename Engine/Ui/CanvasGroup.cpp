#include "Ui/CanvasGroup.h"

#include "Types/Describe.h"
#include "Ui/RectMask.h"

namespace Engine {

DESCRIBE(CanvasGroup, BASE(Component) PROPERTIES(alpha) FIELDS(interactable, blocksPointer))
DESCRIBE(RectMask, BASE(Component))

void CanvasGroup::alpha(float value) {
    if (std::exchange(_alpha, value) != value) MarkCanvas();
}

} // namespace Engine
