#pragma once
#include "Ui/Layout.h"

namespace Engine {

// Room along the four sides, in units.
struct RectOffset {
    int32_t left = 0, right = 0, top = 0, bottom = 0;

    // On the left or at the top, and on both sides together.
    float Before(Axis axis) const { return axis == Axis::Horizontal ? left : top; }
    float Around(Axis axis) const { return axis == Axis::Horizontal ? left + right : top + bottom; }
};
DESCRIBED(RectOffset)

// A component that places the active children of its object, anew whenever its rectangle changes.
class PlacingGroup : public Component, public ILayoutElement, public ILayoutGroup, public IRectChanged {
protected:
    // Those that take part, in their order.
    template<class F> void ForEachChild(F call) const {
        // By number: whoever is told of a new size may add children.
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
        // Who places it goes on with what is in it.
        if (!Layout::IsPlaced(*this)) Layout::MarkForRebuild(*this);
    }
};

// Places the children side by side in their order, each as large as it asks for. Those that are flexible share what is
// left over, or missing, and fill the whole breadth.
class LayoutGroup : public PlacingGroup {
public:
    // Room around all children, never none. It is not changed, but replaced.
    const std::shared_ptr<RectOffset>& padding() const { return _padding; }
    void padding(const std::shared_ptr<RectOffset>& value);
    // Room between neighbours.
    float spacing() const { return _spacing; }
    void spacing(float value);
    // Where children stand when there is room left: 0 is left and bottom, 1 is right and top.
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
