#pragma once
#include "Ui/Events.h"
#include "Ui/LayoutGroup.h"

namespace Kvd::Mvvm {

// Says where the items of a list stand in its content, and which of them can be seen. Places are distances from the
// upper left corner of the content; y grows downward.
class ListViewLayout {
public:
    virtual ~ListViewLayout() = default;

    // Room around all items.
    RectOffset padding;

    // The size is that of the item's template, until the item itself is seen.
    virtual void Insert(int32_t index, Vector2 size) = 0;
    virtual void Remove(int32_t index) = 0;
    virtual void Resize(int32_t, Vector2) {}
    virtual void Clear() = 0;

    // The size of the content along the ways that it grows; 0 where it is as large as the viewport.
    virtual Vector2 GetContentSize() const = 0;
    // In a content of this size.
    virtual Rect GetPlace(int32_t index, Vector2 content) const = 0;
    // The items that reach into this part of the content, in their order.
    virtual void FindVisible(const Rect& area, std::vector<int32_t>& indexes) = 0;
    // The item itself when there is none on that side.
    virtual int32_t GetNeighbourIndex(MoveDirection direction, int32_t index) const = 0;
    // Otherwise the layout group of the content places the items.
    virtual bool PlacesItems() const { return true; }
};
DESCRIBED(ListViewLayout)

// Every item has a view, and the layout group of the content places them.
class StandardLayout final : public ListViewLayout {
public:
    void Insert(int32_t, Vector2) override { _count++; }
    void Remove(int32_t) override { _count--; }
    void Clear() override { _count = 0; }
    Vector2 GetContentSize() const override { return {}; }
    Rect GetPlace(int32_t, Vector2) const override { return {}; }
    void FindVisible(const Rect& area, std::vector<int32_t>& indexes) override;
    int32_t GetNeighbourIndex(MoveDirection, int32_t index) const override { return index; }
    bool PlacesItems() const override { return false; }

private:
    int32_t _count = 0;
};
DESCRIBED(StandardLayout)

enum class LayoutDirection : int32_t { Horizontal, Vertical };
DESCRIBED(LayoutDirection)

// One row or column of items of any size; only those that can be seen have a view.
class ListViewLinearLayout final : public ListViewLayout {
public:
    LayoutDirection direction = LayoutDirection::Vertical;
    float spacing = 0;

    void Insert(int32_t index, Vector2 size) override;
    void Remove(int32_t index) override;
    void Resize(int32_t index, Vector2 size) override;
    void Clear() override;
    Vector2 GetContentSize() const override;
    Rect GetPlace(int32_t index, Vector2 content) const override;
    void FindVisible(const Rect& area, std::vector<int32_t>& indexes) override;
    int32_t GetNeighbourIndex(MoveDirection direction, int32_t index) const override;

private:
    Axis GetAxis() const { return direction == LayoutDirection::Vertical ? Axis::Vertical : Axis::Horizontal; }
    // Works out the starts of all items behind those that are known.
    void Measure() const;

    std::vector<float> _sizes;
    mutable std::vector<float> _starts; // of the first items, as far as they are known; one more than items at most
};
DESCRIBED(ListViewLinearLayout)

enum class GridConstraint : int32_t { Flexible, Fixed };
DESCRIBED(GridConstraint)

// Lines of equal cells across the way that the list scrolls; only those that can be seen have a view.
class ListViewGridLayout final : public ListViewLayout {
public:
    LayoutDirection direction = LayoutDirection::Vertical;
    Vector2 cellSize = {100, 100}, spacing;
    // How many cells a line has: as many as there is room for, or this number.
    GridConstraint constraint = GridConstraint::Flexible;
    int32_t constraintCount = 2;

    void Insert(int32_t, Vector2) override { _count++; }
    void Remove(int32_t) override { _count--; }
    void Clear() override { _count = 0; }
    Vector2 GetContentSize() const override;
    Rect GetPlace(int32_t index, Vector2 content) const override;
    void FindVisible(const Rect& area, std::vector<int32_t>& indexes) override;
    int32_t GetNeighbourIndex(MoveDirection direction, int32_t index) const override;

private:
    Axis GetAxis() const { return direction == LayoutDirection::Vertical ? Axis::Vertical : Axis::Horizontal; }
    Axis GetCrossAxis() const { return direction == LayoutDirection::Vertical ? Axis::Horizontal : Axis::Vertical; }
    Vector2 GetStep() const { return cellSize + spacing; }

    int32_t _count = 0, _cellsAcross = 1;
};
DESCRIBED(ListViewGridLayout)

} // namespace Kvd::Mvvm
