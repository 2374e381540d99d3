#pragma once
#include "Records/ExchangeEvents.h"
#include "Rules/PlayRules.h"

namespace Kvd::Currency::Rules {

// Turns what the player has left of an event's currency into rewards.
class CurrencyExchangeRules {
public:
    explicit CurrencyExchangeRules(PlayRules& rules) : _rules(rules) {}

    // Takes all of it and adds to the report what is given for it; without a config that is nothing.
    void ExchangeRemainingCurrency(
        Ref<CurrencyRef> currency, Ref<ExchangeConfigRef> config, InventoryGiveReport& report, EcoSource source);
    // Returns what so much of the currency is exchanged for. Between two steps of the table the counts rise evenly, and
    // beyond the last one they go on so.
    static InventoryRewards GetExchangeRewardForRemainingCurrency(
        const ExchangeConfigRef& config, int32_t remainingAmount);

private:
    PlayRules& _rules;
};

} // namespace Kvd::Currency::Rules

using Kvd::Currency::Rules::CurrencyExchangeRules;
