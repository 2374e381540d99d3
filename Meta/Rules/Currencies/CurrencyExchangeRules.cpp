#include "Rules/Currencies/CurrencyExchangeRules.h"

#include "Rules/Currencies/CurrencyRules.h"
#include "Rules/Numbers/MathUtility.h"
#include "Text/AnyText.h"

namespace Kvd::Currency::Rules {

void CurrencyExchangeRules::ExchangeRemainingCurrency(
    Ref<CurrencyRef> currency, Ref<ExchangeConfigRef> config, InventoryGiveReport& report, EcoSource source) {
    const int64_t remaining = _rules.Get<CurrencyRules>().GetQuantity(currency);
    if (remaining == 0) return;
    const InventoryItemsPrice price = InventoryItemsPrice::Create(currency, remaining);
    _rules.inventory.Take(price);
    _rules.analytics->StartEcoTransaction(source)->LogItemsSpent(price.items, ToText(Any(source)));
    if (!config) return;

    constexpr int64_t most = std::numeric_limits<int32_t>::max();
    InventoryGiveReport given =
        _rules.inventory.Give(GetExchangeRewardForRemainingCurrency(*config, std::min(remaining, most)));
    _rules.analytics->StartEcoTransaction(source)->LogItemsReceived(given.ToInventoryRewards().AsDictionary(), config);
    report.Add(std::move(given));
}

InventoryRewards CurrencyExchangeRules::GetExchangeRewardForRemainingCurrency(
    const ExchangeConfigRef& config, int32_t remainingAmount) {
    const List<Ref<ExchangeStepRef>>& steps = config.stepRefs;
    int32_t index = 0;
    while (index + 1 < steps.Count() && steps[index]->costUpperBound < remainingAmount) index++;
    const ExchangeStepRef* lower = index > 0 ? steps[index - 1].Get() : nullptr;

    InventoryRewards rewards;
    for (const auto& [item, upperCount] : steps[index]->rewardsUpperBound) {
        const int32_t* lowerCount = lower ? lower->rewardsUpperBound.Find(item) : nullptr;
        const int32_t count = MathUtility::ConvertRangedValueCeil(remainingAmount, lower ? lower->costUpperBound : 0,
            steps[index]->costUpperBound, lowerCount ? *lowerCount : 0, upperCount);
        if (count > 0) rewards._items.Add(item, count);
    }
    return rewards;
}

} // namespace Kvd::Currency::Rules
