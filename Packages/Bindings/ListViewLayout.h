#pragma once
#include "Ui/Events.h"
#include "Ui/LayoutGroup.h"

namespace Kvd::Mvvm {

// Says where the items of a list stand in its content, and which of them have a view. Places are distances from the
// upper left corner of the content; y grows downward.
class ListViewLayout {
public:
    virtual ~ListViewLayout() = default;

    // The size is that of the item's template, until the item itself is seen.
    virtual void Insert(int32_t index, Vector2 size) = 0;
    virtual void Remove(int32_t index) = 0;
    virtual void Resize(int32_t, Vector2) {}
    virtual void Clear() = 0;

    // Sets how much room there is, for the functions below.
    virtual void Fit(Vector2) {}
    // The size of the content on the axis along which it grows; the other is negative and stays as it is.
    virtual Vector2 GetContentSize() const = 0;
    // Returns where the item with this index lies in a content of this size.
    virtual Rect GetItemRect(int32_t index, Vector2 content) const = 0;
    // The items that reach into this part of the content, in their order.
    virtual void FindVisible(const Rect& area, std::vector<int32_t>& indexes) const = 0;
    // The item itself when there is none on that side.
    virtual int32_t GetNeighbourIndex(MoveDirection direction, int32_t index) const = 0;

    // Room around all items.
    virtual RectOffset GetPadding(const SceneObject& content) const = 0;
    // Does this layout place the items itself? Otherwise the layout group of the content does.
    virtual bool PlacesItems() const { return true; }
    // Does an item hide a part of the next one, instead of the other way round?
    virtual bool HasFirstOnTop() const { return false; }
};
DESCRIBED(ListViewLayout)

// Gives every item a view, which the layout group of the content places.
class StandardLayout final : public ListViewLayout {
public:
    void Insert(int32_t, Vector2) override { _count++; }
    void Remove(int32_t) override { _count--; }
    void Clear() override { _count = 0; }
    Vector2 GetContentSize() const override { return {}; }
    Rect GetItemRect(int32_t, Vector2) const override { return {}; }
    void FindVisible(const Rect& area, std::vector<int32_t>& indexes) const override;
    int32_t GetNeighbourIndex(MoveDirection, int32_t index) const override { return index; }
    RectOffset GetPadding(const SceneObject& content) const override;
    bool PlacesItems() const override { return false; }

private:
    int32_t _count = 0;
};
DESCRIBED(StandardLayout)

enum class LayoutDirection : int32_t { Horizontal, Vertical };
DESCRIBED(LayoutDirection)

// Only items that can be seen have a view.
class VirtualLayout : public ListViewLayout {
public:
    // The direction in which the list scrolls.
    LayoutDirection direction = LayoutDirection::Vertical;
    RectOffset padding;

    RectOffset GetPadding(const SceneObject&) const override { return padding; }

protected:
    // The axis along which the list scrolls, and the other one.
    Axis Main() const { return direction == LayoutDirection::Vertical ? Axis::Vertical : Axis::Horizontal; }
    Axis Cross() const { return direction == LayoutDirection::Vertical ? Axis::Horizontal : Axis::Vertical; }

    // A vector of what it has along the list and across.
    Vector2 Turned(float main, float cross) const {
        return direction == LayoutDirection::Vertical ? Vector2{cross, main} : Vector2{main, cross};
    }

    // The neighbour in a row of so many items.
    int32_t Step(MoveDirection move, int32_t index, int32_t count) const;
};
DESCRIBED(VirtualLayout)

// Where a key leads in a row along this axis: -1, 1 or 0.
int32_t StepAlong(Axis axis, MoveDirection direction);

} // namespace Kvd::Mvvm
