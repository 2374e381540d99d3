#include "Bench/Support/Compare.h"
#include "Mvvm/BoundValue.h"

using namespace Kvd::Mvvm;

namespace {

struct ItemViewModel : IVersioned {
    int32_t version() const override { return current; }

    int32_t current = 1, count = 5;
};
DESCRIBED(ItemViewModel)
DESCRIBE(ItemViewModel, BASE(IVersioned) PROPERTIES(count))

} // namespace

BENCH(screen, Bindings) {
    std::vector<BoundValue> bound;
    std::vector<std::pair<std::shared_ptr<const IVersioned>, int32_t>> seen;
    const BindingPath& path = BindingPath::Find(TypeOf<ItemViewModel>(), "count");
    for (int i = 0; i < 10'000; i++) {
        const auto item = std::make_shared<ItemViewModel>();
        bound.emplace_back(item, path).Update();
        seen.emplace_back(item, item->current);
    }
    const auto update = [&] {
        int changes = 0;
        for (BoundValue& value : bound) changes += value.Update();
        Bench::Keep(changes);
    };
    const int64_t before = Bench::Allocations();
    update();
    Bench::Count("Allocations of 10,000 bindings of which nothing changed", Bench::Allocations() - before, 0);
    Bench::Compare(
        "10,000 bindings of which nothing changed, beside comparing as many numbers", 2, 10'000, update, [&] {
        int changes = 0;
        for (const auto& [item, version] : seen) changes += item->version() != version;
        Bench::Keep(changes);
    });
}
