/*
 * Presents one reward and derives its claim state from a single answer of the rules, so the flags
 * cannot drift from what a claim would be told. The state is not stored: each read asks again,
 * while the item and its count are built once.
 */
#pragma once
#include "BattlePass/BattlePassModel.h"
#include "Shell/Common/ViewModelLists.h"
#include "Shell/Items/ItemExtensions.h"

namespace Kvd::BattlePass::Presentation {

// One item on the common or the premium track of a level.
class BattlePassRewardViewModel final : public Mvvm::IVersioned, public IRewardStatusProvider {
public:
    BattlePassRewardViewModel(BattlePassRewardId id, std::shared_ptr<BattlePassModel> model,
        const InventoryItemCountPairViewModelFactory& makeItem)
        : battlePassRewardId(id), reward(makeItem(model->rules.GetReward(id))), _model(std::move(model)) {}

    int32_t version() const override { return _model->version(); }

    BattlePassClaimResult canClaimReward() const { return _model->rules.CanClaimReward(battlePassRewardId); }
    bool canClaim() const override { return canClaimReward() == BattlePassClaimResult::Ok; }
    bool isClaimed() const override { return canClaimReward() == BattlePassClaimResult::AlreadyClaimed; }
    // Covers each result other than Ok and AlreadyClaimed, whatever the reason. For one answer of
    // the rules, exactly one of canClaim, isClaimed and isLocked is therefore true.
    bool isLocked() const override { return !canClaim() && !isClaimed(); }

    const BattlePassRewardId battlePassRewardId;
    const std::shared_ptr<InventoryItemCountPairViewModel> reward;

private:
    std::shared_ptr<BattlePassModel> _model;
};
DESCRIBED(BattlePassRewardViewModel)

using BattlePassRewardViewModelFactory = ViewModelFactory<BattlePassRewardViewModel, BattlePassRewardId>;

} // namespace Kvd::BattlePass::Presentation
