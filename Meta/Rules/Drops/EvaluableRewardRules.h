#pragma once
#include "Rules/PlayRules.h"

namespace Kvd::Features::Drop::Rules {

// Rewards whose counts are formulas.
class EvaluableRewardRules final : public IInventoryStorage<EvaluableRewardRef> {
public:
    explicit EvaluableRewardRules(PlayRules& rules);

    // The fractions of their values are cut off.
    InventoryRewards Evaluate(const RewardsExpression& rewards) const;
    // What so many of the reward are.
    InventoryRewards ToCommonValue(const EvaluableRewardRef& reward, int64_t count) const {
        return Evaluate(reward.rewards).Multiply(count);
    }

private:
    InventoryItemsPrice PriceOf(const EvaluableRewardRef& reward, int64_t count) const {
        return InventoryItemsPrice(ToCommonValue(reward, count).AsDictionary());
    }

    void Give(const EvaluableRewardRef& reward, int64_t count, InventoryGiveReporter& reporter) override;
    bool CanTake(const EvaluableRewardRef& reward, int64_t count) const override;
    void FillDetailedTakeReport(
        const EvaluableRewardRef& reward, int64_t count, InventoryTakeReport& report) const override;
    void Take(const EvaluableRewardRef& reward, int64_t count) override;

    PlayRules& _rules;
};

} // namespace Kvd::Features::Drop::Rules

using Kvd::Features::Drop::Rules::EvaluableRewardRules;
