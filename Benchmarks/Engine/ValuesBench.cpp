#include "Benchmarks/Support/Compare.h"
#include "Tasks/Async.h"

namespace {

Async<int> Finished(int value) { co_return value; }
Async<int> AwaitFinished(int count) {
    int sum = 0;
    for (int i = 0; i < count; i++) sum += co_await Finished(i);
    co_return sum;
}

} // namespace

BENCH(ground, Values) {
    const String text = "a text that does not fit into a small one";
    const int64_t before = Bench::Allocations();
    for (int i = 0; i < 1000; i++) Bench::Keep(String(text));
    Bench::Count("Allocations of 1,000 copies of a String", Bench::Allocations() - before, 0);

    Bench::Compare("Await a finished task, beside a std::function", 5, 1000,
        [] { Bench::Keep(AwaitFinished(1000).Result()); }, [] {
        int sum = 0;
        for (int i = 0; i < 1000; i++) {
            // Its values are too many for the function itself: it takes memory, too.
            const std::function<int()> call = [values = std::array{i, i, i, i, i, i}] { return values[0]; };
            Bench::Keep(call);
            sum += call();
        }
        Bench::Keep(sum);
    });
}
