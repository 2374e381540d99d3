#include "Mvvm/MyersDiffAlgorithm.h"

#include "Types/Exception.h"

namespace Kvd::Mvvm {

namespace {

struct Range {
    int32_t start, count;

    Range First(int32_t length) const { return {start, length}; }
    Range From(int32_t skipped) const { return {start + skipped, count - skipped}; }
};

// A run of equal items in the middle of a shortest script, from (x, y) to (u, v), and the length of that script.
struct Snake {
    int32_t x, y, u, v, length;
};

// Finds the script by searching from both ends at once, and then on both sides of where the searches have met.
class Search {
public:
    Search(int32_t originalCount, int32_t modifiedCount, const std::function<bool(int32_t, int32_t)>& areEqual)
        : _areEqual(areEqual), _forward(originalCount + modifiedCount + 2), _backward(_forward.size()) {}

    void Run(Range a, Range b) {
        using enum EditOperation::Kind;
        if (a.count > 0 && b.count > 0) {
            const Snake snake = FindMiddleSnake(a, b);
            if (snake.length > 1 || snake.x != snake.u) {
                Run(a.First(snake.x), b.First(snake.y));
                Run(a.From(snake.u), b.From(snake.v));
            } else { // one of them is the start of the other
                const int32_t common = std::min(a.count, b.count);
                Run(a.From(common), b.From(common));
            }
            return;
        }
        for (int32_t i = 0; i < b.count; i++) edits.push_back({Insert, a.start, b.start + i});
        for (int32_t i = 0; i < a.count; i++) edits.push_back({Delete, a.start + i});
    }

    std::vector<EditOperation> edits;

private:
    Snake FindMiddleSnake(Range a, Range b) {
        const int32_t n = a.count, m = b.count, delta = n - m, maxSteps = (n + m + 1) / 2;
        std::fill_n(_forward.begin(), n + m + 2, 0);
        std::fill_n(_backward.begin(), n + m + 2, 0);
        int32_t *const forward = &_forward[maxSteps], *const backward = &_backward[maxSteps]; // by diagonal
        // Goes on from the best neighbour of a diagonal, and then as far as items are equal.
        const auto go = [&](int32_t* reached, int32_t steps, int32_t k, auto areEqual) {
            const bool isDown = k == -steps || (k != steps && reached[k - 1] < reached[k + 1]);
            const int32_t start = isDown ? reached[k + 1] : reached[k - 1] + 1;
            int32_t x = start;
            while (x < n && x - k < m && areEqual(x, x - k)) x++;
            reached[k] = x;
            return start;
        };
        for (int32_t d = 0; d <= maxSteps; d++) {
            for (int32_t k = -d; k <= d; k += 2) {
                const int32_t x =
                    go(forward, d, k, [&](int32_t x, int32_t y) { return _areEqual(a.start + x, b.start + y); });
                if (delta % 2 != 0 && std::abs(delta - k) < d && forward[k] + backward[delta - k] >= n)
                    return {x, x - k, forward[k], forward[k] - k, 2 * d - 1};
            }
            for (int32_t k = -d; k <= d; k += 2) {
                const int32_t x = go(backward, d, k,
                    [&](int32_t x, int32_t y) { return _areEqual(a.start + n - 1 - x, b.start + m - 1 - y); });
                if (delta % 2 == 0 && std::abs(delta - k) <= d && backward[k] + forward[delta - k] >= n)
                    return {n - backward[k], m - (backward[k] - k), n - x, m - (x - k), 2 * d};
            }
        }
        throw InvalidOperationException("Two items are equal at one time and not at another.");
    }

    const std::function<bool(int32_t, int32_t)>& _areEqual;
    std::vector<int32_t> _forward, _backward;
};

} // namespace

std::vector<EditOperation> Diff(
    int32_t originalCount, int32_t modifiedCount, const std::function<bool(int32_t, int32_t)>& areEqual) {
    int32_t common = 0;
    while (common < std::min(originalCount, modifiedCount) && areEqual(common, common)) common++;
    if (common == originalCount && common == modifiedCount) return {};
    Search search(originalCount, modifiedCount, areEqual);
    search.Run({0, originalCount}, {0, modifiedCount});
    return std::move(search.edits);
}

} // namespace Kvd::Mvvm
