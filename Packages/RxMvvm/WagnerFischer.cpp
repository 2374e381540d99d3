#include "RxMvvm/WagnerFischer.h"

#include "Types/Exception.h"

namespace Jub::RxMvvm {

namespace {

// What it costs to turn the first items of one list into the first ones of the other. Only the diagonals near the
// middle one are kept.
class Costs {
public:
    static constexpr int32_t Outside = std::numeric_limits<int16_t>::max();

    Costs(int32_t rows, int32_t columns, int32_t limit)
        : _reach(limit + 1), _cells(size_t(rows) * (2 * _reach + 1), Outside) {
        for (int32_t i = 0; i <= _reach; i++) {
            if (i < columns) At(0, i) = i;
            if (i < rows) At(i, 0) = i;
        }
    }

    int32_t& At(int32_t row, int32_t column) {
        return _cells[size_t(row) * (2 * _reach + 1) + (column - row + _reach)];
    }

private:
    int32_t _reach;
    std::vector<int32_t> _cells;
};

std::vector<EditOperation> TraceBack(Costs& costs, int32_t row, int32_t column) {
    using enum EditOperation::Kind;
    std::vector<EditOperation> edits;
    while (row > 0 || column > 0) {
        const int32_t before = costs.At(row, column) - 1;
        if (row > 0 && column > 0 && costs.At(row - 1, column - 1) == before) {
            row--, column--;
            edits.push_back({Replace, row, row});
        } else if (column > 0 && costs.At(row, column - 1) == before) {
            column--;
            edits.push_back({Remove, row, row - 1});
        } else if (row > 0 && costs.At(row - 1, column) == before) {
            row--;
            edits.push_back({Insert, row, row});
        } else {
            row--, column--;
        }
    }
    std::reverse(edits.begin(), edits.end());
    return edits;
}

} // namespace

std::optional<std::vector<EditOperation>> FindEditSequence(int32_t sourceCount, int32_t destCount,
    const std::function<bool(int32_t source, int32_t dest)>& areEqual, int32_t editsLimit) {
    if (std::abs(sourceCount - destCount) > editsLimit) return std::nullopt;
    const int32_t longest = std::max(sourceCount, destCount);
    if (longest > Costs::Outside)
        throw ArgumentException("Collections are too large. Must not exceed Int16.Max", "source");
    int32_t same = 0;
    while (same < std::min(sourceCount, destCount) && areEqual(same, same)) same++;
    if (same == sourceCount && same == destCount) return std::vector<EditOperation>();

    Costs costs(destCount + 1, sourceCount + 1, editsLimit);
    // Row and column of the same number are filled together; when all of it costs too much, the rest does so, too.
    for (int32_t k = 0; k < longest; k++) {
        int32_t least = k + 1;
        const auto fill = [&](int32_t row, int32_t column) {
            if (row > destCount || column > sourceCount) return;
            const int32_t kept = costs.At(row - 1, column - 1);
            const int32_t cost = areEqual(column - 1, row - 1)
                                     ? kept
                                     : 1 + std::min({kept, costs.At(row - 1, column), costs.At(row, column - 1)});
            costs.At(row, column) = cost;
            least = std::min(least, cost);
        };
        for (int32_t i = std::max(0, k - editsLimit); i < k; i++) fill(k + 1, i + 1);
        for (int32_t i = std::max(0, k - editsLimit); i < k; i++) fill(i + 1, k + 1);
        fill(k + 1, k + 1);
        if (least > editsLimit) return std::nullopt;
    }
    return TraceBack(costs, destCount, sourceCount);
}

} // namespace Jub::RxMvvm
