#include "Bindings/CanvasGroupSwitch.h"

namespace Kvd::Mvvm {

DESCRIBE(CanvasGroupSwitch, FIELDS(alpha, interactable, blocksPointer))

void CanvasGroupSwitch::Apply(CanvasGroup& group, bool isOn) const {
    if (alpha) group.alpha(isOn ? 1 : 0);
    if (interactable) group.interactable(isOn);
    if (blocksPointer) group.blocksPointer = isOn;
}

} // namespace Kvd::Mvvm
