#include "Rules/Drops/EvaluableRewardRules.h"

#include "Rules/MetaFeature.h"

namespace Kvd::Features::Drop::Rules {

namespace {

const MetaFeature<EvaluableRewardRules> evaluableRewardFeature;

} // namespace

EvaluableRewardRules::EvaluableRewardRules(PlayRules& rules) : _rules(rules) {
    rules.inventory.Add<EvaluableRewardRef>(*this);
}

InventoryRewards EvaluableRewardRules::Evaluate(const RewardsExpression& rewards) const {
    InventoryRewards evaluated;
    for (const auto& [id, count] : rewards.items)
        evaluated._items.Add(
            _rules.reference->Get<InventoryRef>(id), _rules.evaluator.Evaluate(count).ToInteger<int64_t>());
    return evaluated;
}

void EvaluableRewardRules::Give(const EvaluableRewardRef& reward, int64_t count, InventoryGiveReporter& reporter) {
    _rules.inventory.Give(ToCommonValue(reward, count), reporter);
}

bool EvaluableRewardRules::CanTake(const EvaluableRewardRef& reward, int64_t count) const {
    return _rules.inventory.CanTake(PriceOf(reward, count));
}

void EvaluableRewardRules::FillDetailedTakeReport(
    const EvaluableRewardRef& reward, int64_t count, InventoryTakeReport& report) const {
    _rules.inventory.FillDetailedTakeReport(PriceOf(reward, count), report);
}

void EvaluableRewardRules::Take(const EvaluableRewardRef& reward, int64_t count) {
    _rules.inventory.Take(PriceOf(reward, count));
}

} // namespace Kvd::Features::Drop::Rules
