#pragma once
#include "Ui/RectTransform.h"

namespace Engine {

// The sizes that an element requests along one axis. A negative value is unset.
struct LayoutSize {
    float min = -1, preferred = -1;
    float flexible = -1; // weight when spare room is distributed

    // Returns the preferred size, at least the minimum; 0 when both are unset.
    float Wanted() const { return std::max({min, preferred, 0.0f}); }
};

// A component that reports the size that its object needs. It also works on templates.
struct ILayoutElement {
    virtual LayoutSize GetLayoutSize(Axis axis) const = 0;
    // Among the components of one object, the highest priority wins.
    virtual int32_t layoutPriority() const { return 0; }

protected:
    ~ILayoutElement() = default;
};

// A component that excludes its object from layout groups.
struct ILayoutIgnorer {
    virtual bool ignoreLayout() const = 0;

protected:
    ~ILayoutIgnorer() = default;
};

// A component that sets rectangles during layout. All horizontal passes run before the vertical ones, and parents
// before children.
struct ILayoutController {
    virtual void SetLayout(Axis axis) = 0;

protected:
    ~ILayoutController() = default;
};
// A controller that places the children of its object. It does not set its own size.
struct ILayoutGroup : ILayoutController {};
// A controller that sizes its own object. It runs before a group on the same object.
struct ILayoutSelfController : ILayoutController {};

namespace Layout {

// Schedules a layout before the next draw, from the topmost group that this component's rectangle depends on.
void MarkForRebuild(const Component& component);
// Lays out the rectangle and its descendants immediately.
void ForceRebuildImmediate(RectTransform& rect);

// Returns whether a layout group on the parent places the object.
bool IsPlaced(const Component& component);

// Returns the sizes that an object requests: for each, the largest value of the highest priority that sets it.
LayoutSize GetSize(const RectTransform& rect, Axis axis);
inline float GetPreferredSize(const RectTransform& rect, Axis axis) { return GetSize(rect, axis).Wanted(); }

} // namespace Layout

// The rectangles that wait for layout.
class LayoutQueue {
public:
    void Add(RectTransform& rect);
    void Run();

private:
    std::vector<Handle<RectTransform>> _waiting;
};

} // namespace Engine
