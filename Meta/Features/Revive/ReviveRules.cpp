/*
 * Looks up what the next revive costs and takes the payment for it. The number of revives already
 * used is the index into the record's prices and ad products; nothing here stores or raises it, so
 * the caller must keep the count.
 */
#include "Revive/ReviveRules.h"

#include "Records/GameplayConfig.h"
#include "Records/Prices.h"
#include "Revive/ReviveModel.h"
#include "Rules/MetaFeature.h"
#include "Text/Format.h"

namespace Kvd::Features::Revive::Rules {

namespace {

const MetaFeature<ReviveRules, ReviveModel> reviveFeature;

// Gives null outside the list: with two entries, counts 0 and 1 find one and 2 finds none.
template<class T> T EntryOf(const List<T>& entries, int32_t index) {
    return index >= 0 && index < entries.Count() ? entries[index] : nullptr;
}

} // namespace

Ref<InventoryPriceRef> ReviveRules::GetRevivePrice(Ref<ReviveRef> revive, int32_t usedCount) {
    return EntryOf(revive->prices, usedCount);
}

Ref<StoreProductRef> ReviveRules::GetReviveProduct(Ref<ReviveRef> revive, int32_t usedCount) {
    return EntryOf(revive->adProducts, usedCount);
}

void ReviveRules::PurchaseRevive(Ref<ReviveRef> revive, int32_t usedCount) {
    const Ref<InventoryPriceRef> price = GetRevivePrice(revive, usedCount);
    // Checked before anything is taken or logged.
    if (!price)
        throw InvalidOperationException(Format("Can't get price for {0} with used count = {1}", revive->id, usedCount));
    _rules.inventory.Take(price->inventoryPrice);
    _rules.analytics->StartReviveEcoTransaction()->LogItemsSpent(price->inventoryPrice.items, price->id.id);
}

} // namespace Kvd::Features::Revive::Rules
