#include "Ui/LayoutElement.h"

#include "Types/Describe.h"

namespace Engine {

DESCRIBE(LayoutElement, BASE(Component) PROPERTIES(minWidth, minHeight, preferredWidth, preferredHeight, flexibleWidth,
                            flexibleHeight, layoutPriority, ignoreLayout))
DESCRIBE(ContentSizeFitter, BASE(Component) FIELDS(fitsWidth, fitsHeight))

void ContentSizeFitter::SetLayout(Axis axis) {
    auto* rect = Object().GetComponent<RectTransform>();
    if (!rect || !(axis == Axis::Horizontal ? fitsWidth : fitsHeight)) return;
    rect->SetSizeWithCurrentAnchors(axis, Layout::GetPreferredSize(*rect, axis));
}

} // namespace Engine
