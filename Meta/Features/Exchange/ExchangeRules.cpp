/*
 * Sells missing currencies for a price that CurrencyRules sets per currency. CanExchange and
 * GetExchangePrice only read, while Exchange checks the whole list in one pass and buys in a
 * second.
 */
#include "Exchange/ExchangeRules.h"

#include "Exchange/ExchangeModel.h"
#include "Records/Currencies.h"
#include "Rules/Inventory/InventoryUtils.h"
#include "Rules/MetaFeature.h"
#include "Text/Format.h"

namespace Kvd::Exchange::Rules {

static const MetaFeature<ExchangeRules, ExchangeModel> exchangeFeature;

// One entry that isn't a currency, or isn't for sale, makes the answer false. An empty list gives
// true.
bool ExchangeRules::CanExchange(const InventoryItemsPrice& items) const {
    return std::ranges::all_of(items.items, [this](const auto& entry) {
        const Ref<CurrencyRef> currency = entry.key.template As<CurrencyRef>();
        return currency && _currencies.CanExchange(currency);
    });
}

InventoryItemsPrice ExchangeRules::GetExchangePrice(const InventoryItemsPrice& items) const {
    InventoryItemsPrice price;
    // Entries that can't be bought are skipped, so the price covers the whole list only when
    // CanExchange is true for it.
    for (const auto& [item, count] : items.items)
        if (const auto currency = item.As<CurrencyRef>(); currency && _currencies.CanExchange(currency))
            InventoryUtils::MergeInto(_currencies.GetExchangePrice(currency, count).items, price.items);
    return price;
}

void ExchangeRules::Exchange(const InventoryItemsPrice& items) {
    for (const auto& [item, count] : items.items) {
        const Ref<CurrencyRef> currency = item.As<CurrencyRef>();
        if (!currency)
            throw InvalidOperationException(Format(
                "Cannot find exchange operations for item '{0}' of given type '{1}'", item->id, TypeOf(*item).name));
        // The price of the whole list is checked too, since two currencies may each be affordable
        // alone but not together.
        if (!_currencies.CanExchangeAndTake(currency, count) || !_rules.inventory.CanTake(GetExchangePrice(items)))
            throw InvalidOperationException(Format("Can't exchange '{0}' item(s) with id '{1}'", count, item->id));
    }
    for (const auto& [item, count] : items.items) _currencies.Exchange(item.As<CurrencyRef>(), count);
}

} // namespace Kvd::Exchange::Rules
