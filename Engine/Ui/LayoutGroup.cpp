#include "Ui/LayoutGroup.h"

#include "Types/Describe.h"
#include "Ui/LayoutElement.h"

namespace Engine {

DESCRIBE(RectOffset, FIELDS(left, right, top, bottom))
DESCRIBE(LayoutGroup, BASE(Component) PROPERTIES(padding, spacing, childAlignment, stretchesChildren))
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

void LayoutGroup::childAlignment(Vector2 value) {
    if (std::exchange(_childAlignment, value) != value) Layout::MarkForRebuild(*this);
}

void LayoutGroup::stretchesChildren(bool value) {
    if (std::exchange(_stretchesChildren, value) != value) Layout::MarkForRebuild(*this);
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

float LayoutGroup::BreadthOf(const RectTransform& child, Axis axis, float room) const {
    const LayoutSize asked = Layout::GetSize(child, axis);
    const auto* element = child.Object().GetComponent<LayoutElement>();
    const bool isFixed = element && element->GetLayoutSize(axis).preferred >= 0;
    if (asked.flexible > 0 || (_stretchesChildren && !isFixed)) return std::max({room, asked.min, 0.0f});
    return isFixed ? asked.Wanted() : std::max({std::min(asked.Wanted(), room), asked.min, 0.0f});
}

void LayoutGroup::SetLayout(Axis axis) {
    const auto* rect = Object().GetComponent<RectTransform>();
    if (!rect) return;
    const float size = Along(axis, rect->Size());
    const RectEdge edge = axis == Axis::Horizontal ? RectEdge::Left : RectEdge::Top;
    const float alignment = axis == Axis::Horizontal ? _childAlignment.x : 1 - _childAlignment.y; // from that edge
    float position = _padding->Before(axis);
    if (axis != _direction) {
        const float room = size - _padding->Around(axis);
        return ForEachChild([&](RectTransform& child) {
            const float breadth = BreadthOf(child, axis, room);
            child.SetInsetAndSizeFromParentEdge(edge, position + (room - breadth) * alignment, breadth);
        });
    }
    const LayoutSize wanted = GetLayoutSize(axis);
    const float remaining = size - wanted.preferred;
    if (wanted.flexible == 0) position += remaining * alignment;
    ForEachChild([&](RectTransform& child) {
        const LayoutSize asked = Layout::GetSize(child, axis);
        float length = asked.Wanted();
        if (asked.flexible > 0)
            length = std::max({length + remaining * asked.flexible / wanted.flexible, asked.min, 0.0f});
        child.SetInsetAndSizeFromParentEdge(edge, position, length);
        position += length + _spacing;
    });
}

} // namespace Engine
