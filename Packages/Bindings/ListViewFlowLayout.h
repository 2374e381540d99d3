#pragma once
#include "Bindings/ListViewLayout.h"

namespace Kvd::Mvvm {

enum class HorizontalAlignment : int32_t { Left, Center, Right };
DESCRIBED(HorizontalAlignment)
enum class VerticalAlignment : int32_t { Top, Middle, Bottom };
DESCRIBED(VerticalAlignment)

// Items of any size, one after the other in lines like the words of a text. They are as large as their template.
class ListViewFlowLayout final : public VirtualLayout {
public:
    // Where items stand within their line, and the lines within the list.
    HorizontalAlignment horizontalAlignment = HorizontalAlignment::Left;
    VerticalAlignment verticalAlignment = VerticalAlignment::Top;
    float minimumLineSpacing = 0, minimumItemSpacing = 0;

    void Insert(int32_t index, Vector2 size) override;
    void Remove(int32_t index) override;
    void Clear() override;
    void Fit(Vector2 viewport) override;
    Vector2 GetContentSize() const override { return Turned(_length, -1); }
    Rect GetItemRect(int32_t index, Vector2 content) const override;
    void FindVisible(const Rect& area, std::vector<int32_t>& indexes) const override;
    int32_t GetNeighbourIndex(MoveDirection move, int32_t index) const override {
        return Step(move, index, std::ssize(_items));
    }

private:
    struct Item {
        Vector2 size, place;
    };
    struct Line {
        int32_t first; // item
        float start, end;
    };
    // All that the places depend on apart from the items.
    using Settings = std::array<float, 9>;

    void PlaceItems(float room);

    std::vector<Item> _items;
    std::vector<Line> _lines;
    float _length = 0;
    std::optional<Settings> _settings; // that the items are placed by; none when some have come or gone
};
DESCRIBED(ListViewFlowLayout)

} // namespace Kvd::Mvvm
