#pragma once
#include "Ui/Layout.h"

namespace Engine {

// Padding on the four sides, in canvas units.
struct RectOffset {
    int32_t left = 0, right = 0, top = 0, bottom = 0;

    // Return the padding at the left or top, and the sum of both sides.
    float Before(Axis axis) const { return axis == Axis::Horizontal ? left : top; }
    float Around(Axis axis) const { return axis == Axis::Horizontal ? left + right : top + bottom; }
};
DESCRIBED(RectOffset)

// Places the active children of its object, again whenever its rectangle changes.
class PlacingGroup : public Component, public ILayoutElement, public ILayoutGroup, public IRectChanged {
protected:
    // Visits the children that take part in layout, in order.
    template<class F> void ForEachChild(F call) const {
        // Iterates by index, because a resize callback may add children.
        for (size_t i = 0; i < Object().Children().size(); i++) {
            const SceneObject& child = *Object().Children()[i];
            auto* rect = child.activeSelf() ? child.GetComponent<RectTransform>() : nullptr;
            const auto* ignorer = rect ? child.GetComponent<ILayoutIgnorer>() : nullptr;
            if (rect && !(ignorer && ignorer->ignoreLayout())) call(*rect);
        }
    }

private:
    void OnEnable() override { Layout::MarkForRebuild(*this); }
    void OnDisable() override { Layout::MarkForRebuild(*this); }
    void RectChanged() override {
        // The group that resized it continues with its children.
        if (!Layout::IsPlaced(*this)) Layout::MarkForRebuild(*this);
    }
};

// Places the children in a row or column at their preferred sizes. Flexible children share the room that is
// spare or missing, and fill the whole breadth.
class LayoutGroup : public PlacingGroup {
public:
    // The padding around the children; never null. To change it, assign a new one.
    const std::shared_ptr<RectOffset>& padding() const { return _padding; }
    void padding(const std::shared_ptr<RectOffset>& value);
    // The spacing between neighbours, in canvas units.
    float spacing() const { return _spacing; }
    void spacing(float value);
    // The alignment of the children in spare room: 0 is left and bottom, 1 is right and top.
    Vector2 childAlignment() const { return _childAlignment; }
    void childAlignment(Vector2 value);
    // Children fill the whole breadth, except those whose LayoutElement has a preferred breadth.
    bool stretchesChildren() const { return _stretchesChildren; }
    void stretchesChildren(bool value);

    LayoutSize GetLayoutSize(Axis axis) const override;

protected:
    explicit LayoutGroup(Axis direction) : _direction(direction) {}

private:
    void SetLayout(Axis axis) override;
    // Returns the size of a child across the direction, given the room inside the padding.
    float BreadthOf(const RectTransform& child, Axis axis, float room) const;

    Axis _direction;
    std::shared_ptr<RectOffset> _padding = std::make_shared<RectOffset>();
    float _spacing = 0;
    Vector2 _childAlignment{0, 1};
    bool _stretchesChildren = false;
};
DESCRIBED(LayoutGroup)

class HorizontalLayoutGroup final : public LayoutGroup {
public:
    HorizontalLayoutGroup() : LayoutGroup(Axis::Horizontal) {}
};
DESCRIBED(HorizontalLayoutGroup)

class VerticalLayoutGroup final : public LayoutGroup {
public:
    VerticalLayoutGroup() : LayoutGroup(Axis::Vertical) {}
};
DESCRIBED(VerticalLayoutGroup)

} // namespace Engine
