/*
 * Describes the pass's view models for data binding and builds the view model of a whole pass from
 * its levels and offers. The pass makes the children once from the lists that the rules return,
 * and later lookups go into those same children.
 */
#include "Screens/BattlePass/BattlePassViewModel.h"

namespace Kvd::BattlePass::Presentation {

// IMMUTABLE names values that stay as constructed, so the claim flags, which are asked of the
// rules on each read, must stay out of it.
DESCRIBE(BattlePassRewardViewModel, INTERFACES(Mvvm::IVersioned, IRewardStatusProvider)
                                        PROPERTIES(canClaim, isClaimed, isLocked, reward) IMMUTABLE(reward))
DESCRIBE(BattlePassMilestoneViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(level, isMilestoneReached, isMilestoneCurrent, canShowReached,
        milestoneTargetProgress, milestoneDistinctTargetProgress, milestoneCurrentProgress, progressRatio,
        battlePassMilestoneRef, commonRewards, premiumRewards)
        IMMUTABLE(level, battlePassMilestoneRef, commonRewards, premiumRewards))
DESCRIBE(BattlePassPremiumItemViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(hasInstantRewards, premiumBoost, instantPremiumBoostRewards, premiumBoostRewards)
        IMMUTABLE(premiumBoost, instantPremiumBoostRewards, premiumBoostRewards))
DESCRIBE(BattlePassLevelsBoostItemViewModel, BASE(Mvvm::IVersioned) PROPERTIES(levelsBoost) IMMUTABLE(levelsBoost))
DESCRIBE(BattlePassPremiumRefViewModel, BASE(IInventoryItemViewModel) PROPERTIES(battlePassPremiumRef))
DESCRIBE(BattlePassViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(name, description, startTime, expireTime, timeLeftUntilExpire, hasRewardsToClaim,
        isPremiumPurchased, currentMilestone, isFinished, finestReward, battlePassRef, milestones)
        IMMUTABLE(battlePassRef, milestones, finestReward) VOLATILE(timeLeftUntilExpire))

BattlePassViewModel::BattlePassViewModel(BattlePassId id, std::shared_ptr<BattlePassModel> model,
    const BattlePassMilestoneViewModelFactory& makeMilestone,
    const BattlePassPremiumItemViewModelFactory& makePremiumItem,
    const BattlePassLevelsBoostItemViewModelFactory& makeLevelsBoost)
    : battlePassId(id), battlePassRef(model->rules.GetBattlePassRef(id)),
      milestones(ViewModelsOf(model->rules.GetMilestones(id), makeMilestone)),
      premiumBoosts(ViewModelsOf(model->rules.GetPremiumBoosts(id), makePremiumItem)),
      levelBoosts(ViewModelsOf(model->rules.GetLevelBoosts(id), makeLevelsBoost)), _model(std::move(model)) {}

std::shared_ptr<BattlePassRewardViewModel> BattlePassViewModel::finestRewardId() const {
    const BattlePassRewardId id = _model->rules.GetFinestRewardId(battlePassId);
    // Uses the level's index as a position, so milestones must keep the order of the indices,
    // starting at 0, without gaps.
    const BattlePassMilestoneViewModel& milestone = *milestones[id.milestoneRefId.index];
    // An id with level index 4, isPremium set and index 1 gives the second premium reward of level
    // 5. The result is the object that the milestone already holds, not a new one.
    return (id.isPremium ? milestone.premiumRewards : milestone.commonRewards)[id.index];
}

} // namespace Kvd::BattlePass::Presentation
