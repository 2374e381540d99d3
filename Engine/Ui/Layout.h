#pragma once
#include "Ui/RectTransform.h"

namespace Engine {

// What an element asks for along one axis; negative where it asks for nothing.
struct LayoutSize {
    float min = -1, preferred = -1;
    float flexible = -1; // its share of what is left over

    // At least the smallest size; 0 when it asks for nothing.
    float Wanted() const { return std::max({min, preferred, 0.0f}); }
};

// A component that knows how large its object should be. It answers on templates, too.
struct ILayoutElement {
    virtual LayoutSize GetLayoutSize(Axis axis) const = 0;
    // Of several on an object the highest counts.
    virtual int32_t layoutPriority() const { return 0; }

protected:
    ~ILayoutElement() = default;
};

// A component that keeps its object out of what a group places.
struct ILayoutIgnorer {
    virtual bool ignoreLayout() const = 0;

protected:
    ~ILayoutIgnorer() = default;
};

// A component that changes rectangles when the layout is made: first all horizontally, then all vertically, parents
// before children.
struct ILayoutController {
    virtual void SetLayout(Axis axis) = 0;

protected:
    ~ILayoutController() = default;
};
// One that places the children of its object. Its own size comes from whoever places it.
struct ILayoutGroup : ILayoutController {};
// One that sizes its own object; it comes before the group.
struct ILayoutSelfController : ILayoutController {};

namespace Layout {

// The layout is made anew before the next drawing, from the topmost group that this component's rectangle depends on.
void MarkForRebuild(const Component& component);
// Makes it at once, for the rectangle and all below it.
void ForceRebuildImmediate(RectTransform& rect);

// Is its object a child of a group that places it?
bool IsPlaced(const Component& component);

// What an object asks for: of each number the largest of the highest priority that sets one.
LayoutSize GetSize(const RectTransform& rect, Axis axis);
inline float GetPreferredSize(const RectTransform& rect, Axis axis) { return GetSize(rect, axis).Wanted(); }

} // namespace Layout

// Rectangles whose layout is to be made anew.
class LayoutQueue {
public:
    void Add(RectTransform& rect);
    void Run();

private:
    std::vector<Handle<RectTransform>> _waiting;
};

} // namespace Engine
