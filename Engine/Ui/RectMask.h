#pragma once
#include "Ui/CanvasElement.h"
#include "Ui/RectTransform.h"

namespace Engine {

// Clips the descendants of its object to the object's rectangle.
class RectMask final : public CanvasElement, public IRectChanged {
    void RectChanged() override { MarkCanvas(); }
};
DESCRIBED(RectMask)

} // namespace Engine
