#include "Benchmarks/Support/Compare.h"
#include "Bindings/BindingElement.h"

using namespace Kvd::Mvvm;

namespace {

struct ItemViewModel : IVersioned {
    int32_t version() const override { return current; }

    int32_t current = 1, count = 5;
};
DESCRIBED(ItemViewModel)
DESCRIBE(ItemViewModel, BASE(IVersioned) PROPERTIES(count))

struct CountBinding : ControlBinding<SceneObject, int32_t> {
    void Set(const int32_t& value) override { shown = value; }

    int32_t shown = 0;
};

} // namespace

BENCH(screen, Bindings) {
    SceneObject object("Count");
    const BindingContext context;
    std::vector<std::shared_ptr<ItemViewModel>> items;
    std::vector<std::unique_ptr<BindingElement>> bound;
    std::vector<std::pair<std::shared_ptr<const IVersioned>, int32_t>> seen;
    for (int i = 0; i < 10'000; i++) {
        const auto item = std::make_shared<ItemViewModel>();
        auto element = std::make_unique<CountBinding>();
        element->target = &object;
        element->path = "count";
        element->Bind(item, context);
        items.push_back(item);
        bound.push_back(std::move(element));
        seen.emplace_back(item, item->current);
    }
    const auto update = [&] {
        for (const auto& element : bound) element->Update();
    };
    const auto countAllocations = [&](const char* name) {
        const int64_t before = Bench::Allocations();
        update();
        Bench::Count(name, Bench::Allocations() - before, 0);
    };
    countAllocations("Allocations of 10,000 bindings of which nothing changed");
    Bench::Compare(
        "10,000 bindings of which nothing changed, beside comparing as many numbers", 2, 10'000, update, [&] {
        int changes = 0;
        for (const auto& [item, version] : seen) changes += item->version() != version;
        Bench::Keep(changes);
    });
    for (const auto& item : items) item->current++;
    countAllocations("Allocations of 10,000 bindings that read the same value again");
}
