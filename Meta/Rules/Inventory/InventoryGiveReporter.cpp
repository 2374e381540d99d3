#include "Rules/Inventory/InventoryGiveReporter.h"

#include "Records/Inventory.h"

namespace Kvd::Inventory::Rules {

void InventoryGiveReporter::WillGive(Ref<EntityRef> item, int64_t count) { Current().appliedItems.Add(item, count); }

void InventoryGiveReporter::WillBeSubstituted(const InventoryGiveReport& substitution) {
    Current().WillBeSubstituted(substitution);
}

void InventoryGiveReporter::Push(Ref<InventoryRef> item, int64_t count) {
    _open.Add({.originalEntityRef = item, .originalCount = count});
}

void InventoryGiveReporter::Pop() {
    InventoryGiveInfo info = std::move(Current());
    _open.RemoveAt(_open.Count() - 1);
    _report.Add(std::move(info));
}

InventoryGiveReport InventoryGiveReporter::GetReport() {
    if (!_open.IsEmpty())
        throw InvalidOperationException("Report builder is in invalid state. Check Push/Pop calls count match");
    return std::move(_report);
}

InventoryGiveInfo& InventoryGiveReporter::Current() {
    if (_open.IsEmpty()) throw InvalidOperationException("Push/Pop count mismatch");
    return _open.Last();
}

} // namespace Kvd::Inventory::Rules
