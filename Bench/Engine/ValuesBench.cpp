#include "Bench/Support/Compare.h"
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

    Bench::Compare("Await a finished task, beside a std::function", 12, 1000,
        [] { Bench::Keep(AwaitFinished(1000).Result()); }, [] {
        int sum = 0;
        for (int i = 0; i < 1000; i++) {
            const std::function<int()> call = [i] { return i; };
            Bench::Keep(call);
            sum += call();
        }
        Bench::Keep(sum);
    });
}
