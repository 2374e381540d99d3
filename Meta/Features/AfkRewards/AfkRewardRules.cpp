#include "AfkRewards/AfkRewardRules.h"

#include "AfkRewards/AfkRewardsModel.h"
#include "Portable/Math.h"
#include "Records/FeatureConditions.h"
#include "Records/GameConfig.h"
#include "Records/Inventory.h"
#include "Records/Prices.h"
#include "Records/Store.h"
#include "Rules/Conditions/FeaturesBlockerRules.h"
#include "Rules/MetaFeature.h"
#include "Rules/Rows.h"
#include "Text/Format.h"

namespace Kvd::AfkRewards::Rules {

namespace {

const MetaFeature<AfkRewardRules, AfkRewardsModel> afkRewardFeature;

// Small amounts are rounded through single precision; from 2^24 on that would lose units.
int64_t FloorAmount(const Decimal& amount) {
    return amount < Decimal(1 << 24) ? Math::FloorToInt(amount.ToFloat()) : amount.Floor().ToInteger<int64_t>();
}

} // namespace

AfkRewardRules::AfkRewardRules(PlayRules& rules)
    : _rules(rules), _catalog(rules.Get<StoreCatalogRules>()), _rewards(rules.state) {
    rules.conditionRules.Add<AfkRewardFeatureUnlockedConditionRef>(
        [this](const auto&) { return IsFeatureAvailable(); });
}

Ref<AfkRewardConfigRef> AfkRewardRules::afkRewardConfigRef() const { return _rules.configRef.afkRewardConfigRef; }

bool AfkRewardRules::IsFeatureAvailable() const {
    return _rules.Get<FeaturesBlockerRules>().IsUnlocked(afkRewardConfigRef());
}

int64_t AfkRewardRules::GetSecondsPassed(const AfkRewardState& row) const {
    return (_rules.utcTime() - _rules.BegunAt(row.startTime)) / TimeSpan::Second;
}

TimeSpan AfkRewardRules::clampedAfkTime() const {
    int64_t longest = 0;
    for (const auto& row : _rewards.Where(&AfkRewardState::isActive, true)) {
        const AfkRewardRef& reward = *row->afkRewardRef;
        // startTime moves on with each step, so the steps already produced count as time, too.
        const int64_t steps = reward.countPerInterval > 0 ? row->producedCount / reward.countPerInterval : 0;
        longest = std::max(longest,
            std::min(int64_t{reward.limit} * reward.interval, steps * reward.interval + GetSecondsPassed(*row)));
    }
    return longest * TimeSpan::Second;
}

InventoryRewards AfkRewardRules::CalculateRewards() const {
    InventoryRewards rewards;
    for (const auto& row : _rewards.All())
        for (const auto& [id, formula] : row->afkRewardRef->rewards.items)
            if (const int64_t amount = FloorAmount(_rules.evaluator.Evaluate(formula) * row->producedCount); amount > 0)
                rewards._items.GetOrAdd(_rules.reference->Get<InventoryRef>(id)) += amount;
    return rewards;
}

InventoryRewards AfkRewardRules::GetRewardsPerInterval(TimeSpan span) const {
    InventoryRewards rewards;
    for (const auto& row : _rewards.Where(&AfkRewardState::isActive, true)) {
        const AfkRewardRef& reward = *row->afkRewardRef;
        if (reward.interval < 1) continue;
        const int64_t units = span / (reward.interval * TimeSpan::Second) * reward.countPerInterval;
        for (const auto& [id, formula] : reward.rewards.items)
            rewards._items.GetOrAdd(_rules.reference->Get<InventoryRef>(id)) +=
                (_rules.evaluator.Evaluate(formula) * units).Round().ToInteger<int64_t>();
    }
    return rewards;
}

List<StoreProductId> AfkRewardRules::GetBoostItems() const {
    List<StoreProductId> boosts;
    for (const Ref<StoreProductRef> product : afkRewardConfigRef()->boostProductRefs)
        if (const auto id = _catalog.GetAvailableProductId(product)) boosts.Add(*id);
    return boosts;
}

const InventoryRewards& AfkRewardRules::GetBoostRewards() const {
    if (const auto id = _catalog.GetStoreProductIdByRef(afkRewardConfigRef()->boostProductRefs[0]))
        return _catalog.GetReward(*id);
    throw InvalidOperationException("Available afk reward boost rewards not found");
}

bool AfkRewardRules::IsFreeBoostAvailable() const {
    return std::ranges::any_of(GetBoostItems(),
        [this](StoreProductId id) { return _catalog.GetPrice(id).As<FreePriceRef>() && !_catalog.IsDisabled(id); });
}

InventoryGiveReport AfkRewardRules::Consume() {
    if (!CanConsume())
        throw InvalidOperationException(
            Format("Afk rewards consume failed. IsFeatureAvailable: {0}", IsFeatureAvailable()));
    const InventoryRewards rewards = CalculateRewards();
    for (Tracked<AfkRewardState> row : _rewards.All()) {
        row.Set(&AfkRewardState::producedCount, 0);
        row.Set(&AfkRewardState::startTime, _rules.utcTime());
    }
    InventoryGiveReport report = _rules.inventory.Give(rewards);
    _rules.analytics->StartEcoTransaction(EcoSource::AfkReward)
        ->LogItemsReceived(rewards.AsDictionary(), String("afk_reward"));
    return report;
}

void AfkRewardRules::Start() {
    if (!afkRewardConfigRef()) return;
    for (const Ref<AfkRewardRef> reward : afkRewardConfigRef()->afkRewards) {
        if (_rewards.Find(&AfkRewardState::afkRewardRef, reward)) continue;
        const int64_t* initial = afkRewardConfigRef()->initialAfkCount.Find(reward);
        _rewards.GetOrAdd(&AfkRewardState::afkRewardRef, reward)
            .Set(&AfkRewardState::producedCount, initial ? *initial : 0);
    }
}

void AfkRewardRules::Update() {
    if (!IsFeatureAvailable()) return;
    for (Tracked<AfkRewardState> row : _rewards.All()) {
        if (row->isActive) Produce(row);
        const bool isActive = _rules.conditionRules.IsMet(row->afkRewardRef->activityCondition);
        if (isActive && !row->isActive) row.Set(&AfkRewardState::startTime, _rules.utcTime());
        row.Set(&AfkRewardState::isActive, isActive);
    }
}

// Time is consumed in whole steps only.
void AfkRewardRules::Produce(Tracked<AfkRewardState> row) {
    const AfkRewardRef& reward = *row->afkRewardRef;
    if (reward.interval < 1 || reward.countPerInterval < 1) return;
    int64_t units = GetSecondsPassed(*row) / reward.interval * reward.countPerInterval;
    if (reward.limit > 0) units = std::min(units, reward.limit - row->producedCount);
    if (units < 1) return;
    row.Set(&AfkRewardState::startTime,
        _rules.BegunAt(row->startTime) + units / reward.countPerInterval * reward.interval * TimeSpan::Second);
    Increase(row, &AfkRewardState::producedCount, units);
}

} // namespace Kvd::AfkRewards::Rules
