#pragma once
#include "HordeEvent/HordeEventModel.h"
#include "Screens/GenericReward/GenericRewardViewModel.h"
#include "Shell/Common/Hints.h"
#include "Shell/Common/ViewModelLists.h"

namespace Kvd::Features::HordeEvent::Presentation {

// The rewards on the common or the premium track of a milestone.
class HordeEventRewardViewModel final : public Mvvm::IVersioned {
public:
    HordeEventRewardViewModel(HordeEventRewardId id, std::shared_ptr<HordeEventModel> model,
        const InventoryRewardsViewModelFactory& makeRewards, Ref<HordeEventWindowConfigRef> config,
        ShowGenericReward showReward, ShowLocalizedTextHint showHint)
        : hordeEventRewardId(id), inventoryRewards(makeRewards(model->rules.GetInventoryRewards(id))),
          _model(std::move(model)), _config(config), _showReward(std::move(showReward)),
          _showHint(std::move(showHint)) {}

    int32_t version() const override { return _model->version(); }

    bool canClaimMilestoneReward() const { return _model->rules.CanClaimMilestoneReward(hordeEventRewardId); }
    bool isMilestoneRewardClaimed() const { return _model->rules.IsMilestoneRewardClaimed(hordeEventRewardId); }
    // Claims and shows the rewards, or shows why that is not possible.
    void Claim() const;

    const HordeEventRewardId hordeEventRewardId;
    const std::shared_ptr<InventoryRewardsViewModel> inventoryRewards;

private:
    std::shared_ptr<HordeEventModel> _model;
    Ref<HordeEventWindowConfigRef> _config;
    ShowGenericReward _showReward;
    ShowLocalizedTextHint _showHint;
};
DESCRIBED(HordeEventRewardViewModel)

using HordeEventRewardViewModelFactory = ViewModelFactory<HordeEventRewardViewModel, HordeEventRewardId>;

// A number of points that unlocks rewards on both tracks.
class HordeEventMilestoneViewModel final : public Mvvm::IVersioned {
public:
    HordeEventMilestoneViewModel(HordeEventMilestoneRefId id, std::shared_ptr<HordeEventModel> model,
        const HordeEventRewardViewModelFactory& makeReward);

    int32_t version() const override { return _model->version(); }

    bool isMilestoneReached() const { return _model->rules.IsMilestoneReached(hordeEventMilestoneRefId); }
    bool isMilestoneCurrent() const { return _model->rules.IsMilestoneCurrent(hordeEventMilestoneRefId); }
    bool isMilestoneChased() const { return milestoneRef->isChased; }
    bool isPremiumPurchased() const { return _model->rules.IsPremiumPurchased(hordeEventMilestoneRefId); }
    // Returns the progress from the previous target to this one, from 0 to 1.
    float progressRatio() const;

    const HordeEventMilestoneRefId hordeEventMilestoneRefId;
    const Ref<HordeEventMilestoneRef> milestoneRef;
    // The neighbours' targets are 0 past the ends of the list.
    const int32_t milestoneTargetProgress, previousMilestoneTargetProgress, nextMilestoneTargetProgress;
    const std::shared_ptr<HordeEventRewardViewModel> commonMilestoneReward, premiumMilestoneReward;

private:
    std::shared_ptr<HordeEventModel> _model;
};
DESCRIBED(HordeEventMilestoneViewModel)

using HordeEventMilestoneViewModelFactory = ViewModelFactory<HordeEventMilestoneViewModel, HordeEventMilestoneRefId>;

} // namespace Kvd::Features::HordeEvent::Presentation
