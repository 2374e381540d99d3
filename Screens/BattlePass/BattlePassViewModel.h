#pragma once
#include "Screens/BattlePass/BattlePassBoostItemViewModels.h"
#include "Screens/BattlePass/BattlePassMilestoneViewModel.h"

namespace Kvd::BattlePass::Presentation {

// One season of a pass, for all its screens. Once `isExpired`, only the constant members can be read.
class BattlePassViewModel final : public Mvvm::IVersioned {
public:
    BattlePassViewModel(BattlePassId id, std::shared_ptr<BattlePassModel> model,
        const BattlePassMilestoneViewModelFactory& makeMilestone,
        const BattlePassPremiumItemViewModelFactory& makePremiumItem,
        const BattlePassLevelsBoostItemViewModelFactory& makeLevelsBoost);

    int32_t version() const override { return _model->version(); }

    // The texts of its tooltip.
    LocalizedStringId name() const { return "LID_BATTLE_PASS_INFO_TOOLTIP_TITLE"; }
    LocalizedStringId description() const { return battlePassRef->lidTooltip; }

    bool isExpired() const { return _model->rules.IsExpired(battlePassId); }
    DateTime startTime() const { return _model->rules.GetStartTime(battlePassId); }
    DateTime expireTime() const { return _model->rules.GetExpireTime(battlePassId); }
    TimeSpan timeLeftUntilExpire() const { return _model->rules.GetTimeLeftUntilExpire(battlePassId); }
    bool hasRewardsToClaim() const { return _model->rules.HasRewardsToClaim(battlePassId); }
    bool isPremiumPurchased() const { return _model->rules.IsPremiumPurchased(battlePassId); }
    bool isStartupDialogShown() const { return _model->rules.IsStartupDialogShown(battlePassId); }

    // Current and chased elements of `milestones` and of their tracks.
    std::shared_ptr<BattlePassMilestoneViewModel> currentMilestone() const {
        return milestones[_model->rules.GetCurrentMilestone(battlePassId).index];
    }
    // Is the last level reached, so that more progress brings nothing?
    bool isFinished() const { return currentMilestone() == milestones[milestones.Count() - 1]; }
    std::shared_ptr<BattlePassRewardViewModel> finestRewardId() const;
    std::shared_ptr<InventoryItemCountPairViewModel> finestReward() const { return finestRewardId()->reward; }

    const BattlePassId battlePassId;
    const Ref<BattlePassRef> battlePassRef;
    const List<std::shared_ptr<BattlePassMilestoneViewModel>> milestones;
    const List<std::shared_ptr<BattlePassPremiumItemViewModel>> premiumBoosts;
    const List<std::shared_ptr<BattlePassLevelsBoostItemViewModel>> levelBoosts;

private:
    std::shared_ptr<BattlePassModel> _model;
};
DESCRIBED(BattlePassViewModel)

using BattlePassViewModelFactory = ViewModelFactory<BattlePassViewModel, BattlePassId>;

} // namespace Kvd::BattlePass::Presentation

using Kvd::BattlePass::Presentation::BattlePassViewModel;
using Kvd::BattlePass::Presentation::BattlePassViewModelFactory;
