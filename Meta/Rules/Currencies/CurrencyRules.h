#pragma once
#include "Records/Currencies.h"
#include "Rules/PlayRules.h"

namespace Kvd::Currency::Rules {

// What the player has of each currency. Some come back with time, up to a limit; some can be bought for another item.
class CurrencyRules final : public IStartupRules, public IUpdateRules, public IInventoryStorage<CurrencyRef> {
public:
    explicit CurrencyRules(PlayRules& rules);

    int64_t GetQuantity(Ref<CurrencyRef> currency) const;
    // Returns how much of the currency was spent since the game began.
    int64_t GetSpentCount(Ref<CurrencyRef> currency) const;
    int64_t GetReceivedCount(Ref<CurrencyRef> currency) const;

    // The record's own limit with what its modifiers add; the largest number when there is none.
    int64_t GetLimit(Ref<CurrencyRef> currency) const;
    int64_t GetNativeLimit(Ref<CurrencyRef> currency) const { return currency->limit; }
    int64_t GetAdditionalLimit(Ref<CurrencyRef> currency) const;

    // When the current refill interval began, how many seconds ago, and how many are left of it.
    DateTime GetStartTime(Ref<CurrencyRef> currency) const;
    int64_t GetTimePassed(Ref<CurrencyRef> currency) const;
    int64_t GetTimeLeft(Ref<CurrencyRef> currency) const;
    // Returns the time until there is more of the currency, until there is so much, or until its limit is reached; zero
    // when it won't come by itself.
    TimeSpan GetTimeUntilNextRecover(Ref<CurrencyRef> currency) const;
    TimeSpan GetTimeUntilCountRecover(Ref<CurrencyRef> currency, int64_t count) const;
    TimeSpan GetTimeUntilFullRecover(Ref<CurrencyRef> currency) const;

    // Can so much of the currency be bought and paid for, and what does it cost?
    bool CanExchange(Ref<CurrencyRef> currency) const;
    bool CanExchangeAndTake(Ref<CurrencyRef> currency, int64_t count) const;
    InventoryItemsPrice GetExchangePrice(Ref<CurrencyRef> currency, int64_t count) const;

    // Buys `count` at its full price, even when the limit cuts the amount. Nothing is charged when no unit fits.
    void Exchange(Ref<CurrencyRef> currency, int64_t count);
    // The interval begins anew.
    void ResetTime(Ref<CurrencyRef> currency);
    // Resets the currency as if the player had never had any.
    void ResetAmountAndTracker(Ref<CurrencyRef> currency);

private:
    void Start() override;
    void Update() override;

    bool CanTake(const CurrencyRef& currency, int64_t count) const override;
    void FillDetailedTakeReport(const CurrencyRef& currency, int64_t count, InventoryTakeReport& report) const override;
    void Take(const CurrencyRef& currency, int64_t count) override;
    void Give(const CurrencyRef& currency, int64_t count, InventoryGiveReporter& reporter) override;

    int64_t RoomFor(Ref<CurrencyRef> currency, int64_t count) const;

    PlayRules& _rules;
    TrackedTable<CurrencyState> _currencies;
    TrackedTable<CurrencyTrackerState> _trackers;
};

} // namespace Kvd::Currency::Rules

using Kvd::Currency::Rules::CurrencyRules;
