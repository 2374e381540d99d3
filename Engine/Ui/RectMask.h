#pragma once
#include "Ui/CanvasElement.h"
#include "Ui/RectTransform.h"

namespace Engine {

// Shows what is below its object only as far as it lies in the object's rectangle.
class RectMask final : public CanvasElement, public IRectChanged {
    void RectChanged() override { MarkCanvas(); }
};
DESCRIBED(RectMask)

} // namespace Engine
