#include "Bindings/ListViewLayout.h"

#include "Types/Describe.h"

namespace Kvd::Mvvm {

DESCRIBE(ListViewLayout)
DESCRIBE(StandardLayout, BASE(ListViewLayout))
DESCRIBE(LayoutDirection, VALUES(Horizontal, Vertical))
DESCRIBE(VirtualLayout, BASE(ListViewLayout) FIELDS(direction, padding))

void StandardLayout::FindVisible(const Rect&, std::vector<int32_t>& indexes) const {
    for (int32_t i = 0; i < _count; i++) indexes.push_back(i);
}

RectOffset StandardLayout::GetPadding(const SceneObject& content) const {
    const auto* group = content.GetComponent<LayoutGroup>();
    return group ? *group->padding() : RectOffset();
}

int32_t VirtualLayout::Step(MoveDirection move, int32_t index, int32_t count) const {
    return std::clamp(index + StepAlong(Main(), move), 0, std::max(count - 1, 0));
}

int32_t StepAlong(Axis axis, MoveDirection direction) {
    const bool isHorizontal = axis == Axis::Horizontal;
    if (direction == (isHorizontal ? MoveDirection::Left : MoveDirection::Up)) return -1;
    return direction == (isHorizontal ? MoveDirection::Right : MoveDirection::Down) ? 1 : 0;
}

} // namespace Kvd::Mvvm
