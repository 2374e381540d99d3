/*
 * Presents one level of a pass to the screen by combining its fixed record and reward lists with
 * progress that is asked of the rules on each read. The reward view models are made once in the
 * constructor, and version() follows the shared model so that observers can tell when the progress
 * may have changed.
 */
#pragma once
#include "Screens/BattlePass/BattlePassRewardViewModel.h"
#include "Shell/Common/ViewModelLists.h"

namespace Kvd::BattlePass::Presentation {

// A level of the pass with the rewards of both tracks.
class BattlePassMilestoneViewModel final : public Mvvm::IVersioned {
public:
    // The model is moved into _model last, after the other initializers have read its rules.
    // Declaring _model before those fields would make them use an emptied pointer.
    BattlePassMilestoneViewModel(BattlePassMilestoneRefId id, std::shared_ptr<BattlePassModel> model,
        const BattlePassRewardViewModelFactory& makeReward)
        : battlePassMilestoneRefId(id), battlePassMilestoneRef(model->rules.GetBattlePassMilestoneRef(id)),
          commonRewards(ViewModelsOf(model->rules.GetCommonRewards(id), makeReward)),
          premiumRewards(ViewModelsOf(model->rules.GetPremiumRewards(id), makeReward)), _model(std::move(model)) {}

    int32_t version() const override { return _model->version(); }

    // Counted from 1.
    int32_t level() const { return battlePassMilestoneRefId.index + 1; }
    bool isMilestoneReached() const { return _model->rules.IsMilestoneReached(battlePassMilestoneRefId); }
    bool isMilestoneCurrent() const { return _model->rules.IsMilestoneCurrent(battlePassMilestoneRefId); }
    // Leaves out the current level even when it counts as reached, so a level is not shown in both
    // states.
    bool canShowReached() const { return isMilestoneReached() && !isMilestoneCurrent(); }

    int32_t milestoneTargetProgress() const { return battlePassMilestoneRef->targetProgress; }
    // Target, progress and their ratio (0 to 1), counted from the previous level's target.
    int32_t milestoneDistinctTargetProgress() const {
        return _model->rules.GetMilestoneDistinctTargetProgress(battlePassMilestoneRefId);
    }
    int32_t milestoneCurrentProgress() const {
        return _model->rules.GetMilestoneCurrentProgress(battlePassMilestoneRefId);
    }
    float progressRatio() const {
        // With targets of 300 for the previous level and 500 for this one, the distinct target is
        // 200, and a progress of 50 gives 0.25. A distinct target of 0 is raised to 1 to avoid
        // dividing by zero.
        return Clamp01(float(milestoneCurrentProgress()) / float(std::max(milestoneDistinctTargetProgress(), 1)));
    }

    const BattlePassMilestoneRefId battlePassMilestoneRefId;
    const Ref<BattlePassMilestoneRef> battlePassMilestoneRef;
    const List<std::shared_ptr<BattlePassRewardViewModel>> commonRewards, premiumRewards;

private:
    std::shared_ptr<BattlePassModel> _model;
};
DESCRIBED(BattlePassMilestoneViewModel)

using BattlePassMilestoneViewModelFactory = ViewModelFactory<BattlePassMilestoneViewModel, BattlePassMilestoneRefId>;

} // namespace Kvd::BattlePass::Presentation
