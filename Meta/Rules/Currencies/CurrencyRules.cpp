#include "Rules/Currencies/CurrencyRules.h"

#include "Current/Currencies.h"
#include "Current/GameState.h"
#include "Diagnostics/Log.h"
#include "Portable/Math.h"
#include "Records/CounterTasks.h"
#include "Records/GameConfig.h"
#include "Records/PlayerConditions.h"
#include "Rules/Currencies/CurrencyModel.h"
#include "Rules/Inventory/InventoryUtils.h"
#include "Rules/MetaFeature.h"
#include "Text/Format.h"

namespace Kvd::Currency::Rules {

namespace {

const MetaFeature<CurrencyRules, CurrencyModel> currencyFeature;

constexpr int64_t NoLimit = std::numeric_limits<int64_t>::max();

bool ComesBack(const CurrencyRef& currency) { return currency.interval >= 1 && currency.countPerInterval >= 1; }

// By the step that the count falls into; beyond the last one the price goes on rising as it did there.
int64_t PriceOf(const CurrencyRef& currency, int64_t count) {
    const List<int64_t>&limits = currency.exchangeStepsLimits, &prices = currency.exchangeStepsPrices;
    int32_t step = 0;
    while (step + 1 < limits.Count() && limits[step] < count) step++;
    if (step == 0) return prices[0];
    const float lowerLimit = limits[step - 1], lowerPrice = prices[step - 1];
    const float price =
        std::ceil((prices[step] - lowerPrice) / (limits[step] - lowerLimit) * (count - lowerLimit) + lowerPrice);
    return FitsInteger<int64_t>(price) ? price : 0;
}

} // namespace

CurrencyRules::CurrencyRules(PlayRules& rules) : _rules(rules), _currencies(rules.state), _trackers(rules.state) {
    rules.inventory.Add<CurrencyRef>(*this);
    rules.inventory.Add<FillOutCurrencyInventoryRef>([this](const auto& item, int64_t, auto& reporter) {
        const Ref<CurrencyRef> currency = item.currencyRef;
        const int64_t limit = GetLimit(currency), quantity = GetQuantity(currency);
        if (limit != NoLimit && quantity < limit) _rules.inventory.Give({currency, limit - quantity}, reporter);
    });

    rules.conditionRules.Add<CurrencyCountConditionRef>([this](const auto& condition) {
        return GetQuantity(condition.currencyRef);
    }, &CurrencyCountConditionRef::count);
    rules.conditionRules.Add<SpendCurrencyConditionRef>([this](const auto& condition) {
        return GetSpentCount(condition.currencyRef);
    }, &SpendCurrencyConditionRef::count);
    using namespace Tasks::Reference;
    rules.taskRules.Add<ReceiveCurrencyTaskRef>(
        [this](const auto& task) { return GetReceivedCount(task.currencyRef); });
    rules.taskRules.Add<SpendCurrencyTaskRef>([this](const auto& task) { return GetSpentCount(task.currencyRef); });
}

int64_t CurrencyRules::GetQuantity(Ref<CurrencyRef> currency) const {
    return _currencies.GetOrDefault(&CurrencyState::currencyRef, currency).count;
}
int64_t CurrencyRules::GetSpentCount(Ref<CurrencyRef> currency) const {
    return _trackers.GetOrDefault(&CurrencyTrackerState::currencyRef, currency).spentCount;
}
int64_t CurrencyRules::GetReceivedCount(Ref<CurrencyRef> currency) const {
    return _trackers.GetOrDefault(&CurrencyTrackerState::currencyRef, currency).receivedCount;
}

int64_t CurrencyRules::GetLimit(Ref<CurrencyRef> currency) const {
    return currency->limit < 1 ? NoLimit : currency->limit + GetAdditionalLimit(currency);
}

int64_t CurrencyRules::GetAdditionalLimit(Ref<CurrencyRef> currency) const {
    int64_t limit = 0;
    if (currency->limit < 1) return limit;
    for (const Ref<CurrencyModifierRef> modifier : currency->modifiers)
        if (modifier->modifierType == CurrencyModifierType::LimitExpand &&
            _rules.conditionRules.IsMet(modifier->condition))
            limit += Math::FloorToInt(modifier->modifierCoef * currency->limit);
    return limit;
}

DateTime CurrencyRules::GetStartTime(Ref<CurrencyRef> currency) const {
    return _rules.BegunAt(_currencies.GetOrDefault(&CurrencyState::currencyRef, currency).startTime);
}

int64_t CurrencyRules::GetTimePassed(Ref<CurrencyRef> currency) const {
    if (currency->interval < 1) return 0;
    return (_rules.utcTime() - GetStartTime(currency)) / TimeSpan::Second;
}

int64_t CurrencyRules::GetTimeLeft(Ref<CurrencyRef> currency) const {
    return currency->interval < 1 ? 0 : currency->interval - GetTimePassed(currency) % currency->interval;
}

TimeSpan CurrencyRules::GetTimeUntilNextRecover(Ref<CurrencyRef> currency) const {
    const int64_t quantity = GetQuantity(currency);
    return quantity < GetLimit(currency) ? GetTimeUntilCountRecover(currency, quantity + 1) : TimeSpan();
}

TimeSpan CurrencyRules::GetTimeUntilCountRecover(Ref<CurrencyRef> currency, int64_t count) const {
    const int64_t missing = count - GetQuantity(currency);
    if (!ComesBack(*currency) || missing < 1) return {};
    const int64_t furtherIntervals = (missing - 1) / currency->countPerInterval;
    return furtherIntervals * (currency->interval * TimeSpan::Second) + GetTimeLeft(currency) * TimeSpan::Second;
}

TimeSpan CurrencyRules::GetTimeUntilFullRecover(Ref<CurrencyRef> currency) const {
    const int64_t limit = GetLimit(currency);
    return limit == NoLimit ? TimeSpan() : GetTimeUntilCountRecover(currency, limit);
}

bool CurrencyRules::CanExchange(Ref<CurrencyRef> currency) const {
    return currency->exchangePriceItemRef && !currency->exchangeStepsPrices.IsEmpty();
}

bool CurrencyRules::CanExchangeAndTake(Ref<CurrencyRef> currency, int64_t count) const {
    if (!CanExchange(currency)) return false;
    const InventoryItemsPrice price = GetExchangePrice(currency, count);
    // Nothing but nothing is free.
    return (price.Count() > 0 || count == 0) && _rules.inventory.CanTake(price);
}

InventoryItemsPrice CurrencyRules::GetExchangePrice(Ref<CurrencyRef> currency, int64_t count) const {
    if (count < 1) return {};
    return InventoryItemsPrice::Create(currency->exchangePriceItemRef, PriceOf(*currency, count));
}

void CurrencyRules::Exchange(Ref<CurrencyRef> currency, int64_t count) {
    if (!CanExchangeAndTake(currency, count))
        throw InvalidOperationException(
            Format("Can't exchange CurrencyRef '{0}' with amount of '{1}'", currency->id, count));
    const int64_t bought = RoomFor(currency, count);
    if (bought < 1) return;
    const InventoryItemsPrice price = GetExchangePrice(currency, count);
    const InventoryRewards reward(currency, bought);
    _rules.inventory.Take(price);
    _rules.inventory.Give(reward);

    const auto transaction = _rules.analytics->StartEcoTransaction(EcoSource::Conversion);
    transaction->LogItemsSpent(price.items, currency->id.id);
    transaction->LogItemsReceivedFromConversion(reward.AsDictionary(), price.items);
}

void CurrencyRules::ResetTime(Ref<CurrencyRef> currency) {
    _currencies.Get(&CurrencyState::currencyRef, currency).Set(&CurrencyState::startTime, _rules.utcTime());
}

void CurrencyRules::ResetAmountAndTracker(Ref<CurrencyRef> currency) {
    if (Tracked<CurrencyState> row = _currencies.Find(&CurrencyState::currencyRef, currency)) {
        row.Set(&CurrencyState::count, 0);
        row.Set(&CurrencyState::startTime, _rules.utcTime());
    }
    if (Tracked<CurrencyTrackerState> row = _trackers.Find(&CurrencyTrackerState::currencyRef, currency)) {
        row.Set(&CurrencyTrackerState::spentCount, 0);
        row.Set(&CurrencyTrackerState::receivedCount, 0);
    }
}

void CurrencyRules::Start() {
    for (const Ref<CurrencyRef> currency : _rules.reference->GetAll<CurrencyRef>()) {
        _trackers.GetOrAdd(&CurrencyTrackerState::currencyRef, currency);
        if (_currencies.Find(&CurrencyState::currencyRef, currency)) continue;
        Tracked<CurrencyState> row = _currencies.GetOrAdd(&CurrencyState::currencyRef, currency);
        row.Set(&CurrencyState::startTime, _rules.gameState->creationTime);
        const Ref<InitialRef> initial = _rules.configRef.initialRef;
        if (const int64_t* count = initial ? initial->currencies.Find(currency) : nullptr)
            row.Set(&CurrencyState::count, *count);
    }
}

void CurrencyRules::Update() {
    for (Tracked<CurrencyState> row : _currencies.All()) {
        const Ref<CurrencyRef> currency = row->currencyRef;
        if (!ComesBack(*currency)) continue;
        const int64_t missing = GetLimit(currency) - row->count;
        const int64_t intervals = GetTimePassed(currency) / currency->interval;
        if (missing < 1 || intervals < 1) continue;

        // What the limit cuts off costs no time.
        const int64_t paid = std::min(intervals, missing / currency->countPerInterval);
        const int64_t count = paid < intervals ? missing : paid * currency->countPerInterval;
        row.Set(&CurrencyState::startTime, GetStartTime(currency) + paid * (currency->interval * TimeSpan::Second));
        row.Set(&CurrencyState::count, row->count + count);
    }
}

bool CurrencyRules::CanTake(const CurrencyRef& currency, int64_t count) const {
    return count >= 0 && GetQuantity(&currency) >= count;
}

void CurrencyRules::FillDetailedTakeReport(
    const CurrencyRef& currency, int64_t count, InventoryTakeReport& report) const {
    const int64_t quantity = GetQuantity(&currency);
    if (quantity < count) report.NotEnough(&currency, count - quantity);
}

void CurrencyRules::Take(const CurrencyRef& currency, int64_t count) {
    if (!CanTake(currency, count))
        throw InvalidOperationException(Format("Can't take {0} in amount of {1}", currency.id, count));
    Tracked<CurrencyState> row = _currencies.Get(&CurrencyState::currencyRef, &currency);
    // Nothing came back while it was full.
    if (row->count >= GetLimit(&currency)) row.Set(&CurrencyState::startTime, _rules.utcTime());
    row.Set(&CurrencyState::count, row->count - count);
    Tracked<CurrencyTrackerState> tracker = _trackers.Get(&CurrencyTrackerState::currencyRef, &currency);
    tracker.Set(&CurrencyTrackerState::spentCount, tracker->spentCount + count);
    LOG(Info, "Take currency {0} with native limit has {1} and additional limit has {2}", currency.id, currency.limit,
        GetAdditionalLimit(&currency));
}

void CurrencyRules::Give(const CurrencyRef& currency, int64_t count, InventoryGiveReporter& reporter) {
    const int64_t given = RoomFor(&currency, count);
    if (given < 1) return;
    reporter.WillGive(&currency, given);
    Tracked<CurrencyState> row = _currencies.Get(&CurrencyState::currencyRef, &currency);
    row.Set(&CurrencyState::count, row->count + given);
    Tracked<CurrencyTrackerState> tracker = _trackers.Get(&CurrencyTrackerState::currencyRef, &currency);
    tracker.Set(&CurrencyTrackerState::receivedCount,
        tracker->receivedCount + InventoryUtils::ClampGiveAmount(tracker->receivedCount, given, NoLimit));
}

// How much of a gift the player can take.
int64_t CurrencyRules::RoomFor(Ref<CurrencyRef> currency, int64_t count) const {
    return InventoryUtils::ClampGiveAmount(
        GetQuantity(currency), count, currency->canExceedLimit ? NoLimit : GetLimit(currency));
}

} // namespace Kvd::Currency::Rules
