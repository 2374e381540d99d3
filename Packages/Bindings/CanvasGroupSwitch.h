#pragma once
#include "Ui/CanvasGroup.h"

namespace Kvd::Mvvm {

// Which properties of a canvas group a flag switches.
struct CanvasGroupSwitch {
    bool alpha = true, interactable = false, blocksPointer = true;

    void Apply(CanvasGroup& group, bool isOn) const;
};
DESCRIBED(CanvasGroupSwitch)

} // namespace Kvd::Mvvm
