#include "Rules/Inventory/InventoryRules.h"

#include "Rules/Nesting.h"

namespace Kvd::Inventory::Rules {

namespace {

// What counts below 0, as a price.
InventoryItemsPrice PriceIn(const InventoryItems& items) {
    InventoryItemsPrice price;
    for (const auto& [item, count] : items)
        if (count < 0) price.items.Add(item, -count);
    return price;
}

} // namespace

void InventoryRules::Add(const Type& type, std::shared_ptr<Storage> storage) {
    if (_storages.FindExact(type))
        throw InvalidOperationException("Inventory storage is already registered for type " + type.name);
    _storages.Add(type, std::move(storage));
}

InventoryRules::Storage& InventoryRules::StorageOf(Ref<InventoryRef> item) const {
    const Type& type = TypeOf(*item);
    if (const std::shared_ptr<Storage>* storage = _storages.Find(type)) return **storage;
    throw InvalidOperationException("Cannot find inventory operation descriptor for given type: " + type.name);
}

bool InventoryRules::CanTake(Ref<InventoryRef> item, int64_t count) const {
    return StorageOf(item).CanTake(*item, count);
}

bool InventoryRules::CanTake(const InventoryItemsPrice& price) const {
    return std::ranges::all_of(price.items, [this](const auto& entry) { return CanTake(entry.key, entry.value); });
}

void InventoryRules::FillDetailedTakeReport(const InventoryItemsPrice& price, InventoryTakeReport& report) const {
    for (const auto& [item, count] : price.items) StorageOf(item).FillDetailedTakeReport(*item, count, report);
}

void InventoryRules::Take(const InventoryItemsPrice& price) {
    // A storage that can't pay throws its own error.
    for (const auto& [item, count] : price.items)
        if (!CanTake(item, count)) StorageOf(item).Take(*item, count);
    for (const auto& [item, count] : price.items) StorageOf(item).Take(*item, count);
}

InventoryGiveReport InventoryRules::Give(const InventoryRewards& rewards) {
    InventoryGiveReporter reporter;
    Give(rewards, reporter);
    return reporter.GetReport();
}

void InventoryRules::Give(const InventoryRewards& rewards, InventoryGiveReporter& reporter) {
    const Meta::Nesting nesting(_depth);
    List<InventoryItemCountPair> items = rewards.GetItems();
    items.Sort([](const auto& a, const auto& b) { return a.item->id.id < b.item->id.id; });
    for (const auto& entry : items) StorageOf(entry.item); // throws for an unknown class before anything is given
    for (const auto& [item, count] : items) {
        reporter.Push(item, count);
        StorageOf(item).Give(*item, count, reporter);
        reporter.Pop();
    }
}

void InventoryRules::GiveSubstitution(const InventoryRewards& rewards, int64_t count, InventoryGiveReporter& reporter) {
    if (rewards.Count() > 0) reporter.WillBeSubstituted(Give(rewards.Multiply(count)));
}

bool InventoryRules::CanApply(const InventoryItems& items) const { return CanTake(PriceIn(items)); }

void InventoryRules::Apply(const InventoryItems& items) {
    const InventoryItemsPrice price = PriceIn(items);
    if (!CanTake(price)) throw InvalidOperationException("Can't apply items");
    InventoryRewards rewards;
    for (const auto& [item, count] : items)
        if (count > 0) rewards._items.Add(item, count);
    Give(rewards);
    Take(price);
}

} // namespace Kvd::Inventory::Rules
