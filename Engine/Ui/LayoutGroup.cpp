#include "Ui/LayoutGroup.h"

#include "Types/Describe.h"

namespace Engine {

DESCRIBE(RectOffset, FIELDS(left, right, top, bottom))
DESCRIBE(LayoutGroup, BASE(Component) PROPERTIES(padding, spacing))
DESCRIBE(HorizontalLayoutGroup, BASE(LayoutGroup))
DESCRIBE(VerticalLayoutGroup, BASE(LayoutGroup))

void LayoutGroup::padding(const std::shared_ptr<RectOffset>& value) {
    if (_padding == value) return;
    _padding = value ? value : std::make_shared<RectOffset>();
    Layout::MarkForRebuild(*this);
}

void LayoutGroup::spacing(float value) {
    if (std::exchange(_spacing, value) != value) Layout::MarkForRebuild(*this);
}

LayoutSize LayoutGroup::GetLayoutSize(Axis axis) const {
    LayoutSize total = {0, 0, 0};
    int32_t count = 0;
    ForEachChild([&](const RectTransform& child) {
        count++;
        const LayoutSize size = Layout::GetSize(child, axis);
        const float min = std::max(size.min, 0.0f), flexible = std::max(size.flexible, 0.0f);
        if (axis == _direction)
            total = {total.min + min, total.preferred + size.Wanted(), total.flexible + flexible};
        else
            total = {
                std::max(total.min, min), std::max(total.preferred, size.Wanted()), std::max(total.flexible, flexible)};
    });
    float room = _padding->Around(axis);
    if (axis == _direction && count > 0) room += _spacing * (count - 1);
    return {total.min + room, total.preferred + room, total.flexible};
}

void LayoutGroup::SetLayout(Axis axis) {
    const auto* own = Object().GetComponent<RectTransform>();
    if (!own) return;
    const LayoutSize wanted = GetLayoutSize(axis);
    const float size = Along(axis, own->Size()), left = size - wanted.preferred;
    const RectEdge edge = axis == Axis::Horizontal ? RectEdge::Left : RectEdge::Top;
    float place = _padding->Before(axis);
    ForEachChild([&](RectTransform& child) {
        const LayoutSize asked = Layout::GetSize(child, axis);
        float length = asked.Wanted();
        if (asked.flexible > 0) {
            length =
                axis == _direction ? length + left * asked.flexible / wanted.flexible : size - _padding->Around(axis);
            length = std::max({length, asked.min, 0.0f});
        }
        child.SetInsetAndSizeFromParentEdge(edge, place, length);
        if (axis == _direction) place += length + _spacing;
    });
}

} // namespace Engine
