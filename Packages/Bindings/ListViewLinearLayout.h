#pragma once
#include "Bindings/LengthSums.h"
#include "Bindings/ListViewLayout.h"

namespace Kvd::Mvvm {

enum class CrossAxisAlignment : int32_t { Start, Middle, End };
DESCRIBED(CrossAxisAlignment)

// One row or column of items of any size.
class ListViewLinearLayout final : public VirtualLayout {
public:
    float spacing = 0;
    // Items are as broad as the list. Otherwise they keep their breadth and stand where the alignment says.
    bool forceExpandCrossAxis = true;
    CrossAxisAlignment crossAxisAlignment = CrossAxisAlignment::Start;
    bool reverseArrangement = false;

    void Insert(int32_t index, Vector2 size) override;
    void Remove(int32_t index) override;
    void Resize(int32_t index, Vector2 size) override;
    void Clear() override;
    Vector2 GetContentSize() const override;
    Rect GetItemRect(int32_t index, Vector2 content) const override;
    void FindVisible(const Rect& area, std::vector<int32_t>& indexes) const override;
    int32_t GetNeighbourIndex(MoveDirection move, int32_t index) const override {
        return Step(move, index, _lengths.Count());
    }
    bool HasFirstOnTop() const override { return reverseArrangement; }

private:
    double StartOf(int32_t index) const {
        return padding.Before(Main()) + _lengths.Before(index) + double(index) * spacing;
    }

    LengthSums _lengths;
    std::vector<float> _breadths;
};
DESCRIBED(ListViewLinearLayout)

} // namespace Kvd::Mvvm
