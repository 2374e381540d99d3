#include "Rules/Currencies/CurrencyExchangeRules.h"

#include "Rules/Currencies/CurrencyRules.h"
#include "Rules/Numbers/MathUtility.h"
#include "Text/AnyText.h"

namespace Kvd::Currency::Rules {

static InventoryRewards RewardsFor(const ExchangeConfigRef& config, int64_t count) {
    constexpr int64_t most = std::numeric_limits<int32_t>::max();
    return CurrencyExchangeRules::GetExchangeRewardForRemainingCurrency(config, std::min(count, most));
}

void CurrencyExchangeRules::ExchangeRemainingCurrency(
    Ref<CurrencyRef> currency, Ref<ExchangeConfigRef> config, InventoryGiveReport& report, EcoSource source) {
    const int64_t remaining = _rules.Get<CurrencyRules>().GetQuantity(currency);
    if (remaining == 0) return;
    const InventoryItemsPrice price = InventoryItemsPrice::Create(currency, remaining);
    _rules.inventory.Take(price);
    _rules.analytics->StartEcoTransaction(source)->LogItemsSpent(price.items, ToText(Any(source)));
    if (!config) return;

    InventoryGiveReport given = _rules.inventory.Give(RewardsFor(*config, remaining));
    _rules.analytics->StartEcoTransaction(source)->LogItemsReceived(given.ToInventoryRewards().AsDictionary(), config);
    report.Add(std::move(given));
}

void CurrencyExchangeRules::Undo(Ref<CurrencyRef> currency, Ref<ExchangeConfigRef> config, int64_t count) {
    auto& currencies = _rules.Get<CurrencyRules>();
    currencies.Refund(currency, count);
    if (!config) return;
    const InventoryRewards rewards = RewardsFor(*config, count);
    for (const auto& [item, given] : rewards.AsDictionary()) {
        const Ref<CurrencyRef> reward = item.As<CurrencyRef>();
        if (!reward) continue;
        const auto price = InventoryItemsPrice::Create(reward, std::min(given, currencies.GetQuantity(reward)));
        _rules.inventory.Take(price);
        currencies.ForgetSpending(price);
    }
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
