#pragma once
#include "Rules/Currencies/CurrencyRules.h"
#include "Rules/PlayRules.h"

namespace Kvd::Exchange::Rules {

// Buys the items that are missing for a price. Only currencies can be bought this way.
class ExchangeRules {
public:
    explicit ExchangeRules(PlayRules& rules) : _rules(rules), _currencies(rules.Get<CurrencyRules>()) {}

    // Returns whether all the items are for sale, not whether the player can pay for them.
    bool CanExchange(const InventoryItemsPrice& items) const;
    InventoryItemsPrice GetExchangePrice(const InventoryItemsPrice& items) const;

    // Buys all of the items, or throws and buys none.
    void Exchange(const InventoryItemsPrice& items);

private:
    const PlayRules& _rules;
    CurrencyRules& _currencies;
};

} // namespace Kvd::Exchange::Rules

using Kvd::Exchange::Rules::ExchangeRules;
