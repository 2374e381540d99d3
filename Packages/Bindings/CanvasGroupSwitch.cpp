#include "Bindings/CanvasGroupSwitch.h"

#include "Bindings/BindingElement.h"

namespace Kvd::Mvvm {

DESCRIBE(CanvasGroupSwitch, FIELDS(alpha, interactable, blocksPointer))

void CanvasGroupSwitch::Apply(CanvasGroup& group, bool isOn) const {
    if (alpha) group.alpha(isOn ? 1 : 0);
    if (interactable) group.interactable(isOn);
    if (blocksPointer) group.blocksPointer = isOn;
}

// Shows or hides a group without deactivating its object.
struct CanvasGroupSwitchBinding final : ControlBinding<CanvasGroup, bool> {
    CanvasGroupSwitch switches;

    void Set(const bool& value) override { switches.Apply(*target, value); }
};
DESCRIBE(CanvasGroupSwitchBinding, BASE(BindingElement) FIELDS(target, switches))

} // namespace Kvd::Mvvm
