#pragma once
#include "Screens/HordeEvent/HordeEventDifficultyViewModel.h"
#include "Screens/HordeEvent/HordeEventMilestoneViewModel.h"

namespace Kvd::Features::HordeEvent::Presentation {

// One running event, for all its screens. Unless it `exists`, only the constant members can be read.
class HordeEventViewModel final : public Mvvm::IVersioned {
public:
    HordeEventViewModel(HordeEventId id, std::shared_ptr<HordeEventModel> model,
        const HordeEventDifficultyViewModelFactory& makeDifficulty, const InventoryItemViewModelFactory& makeItem,
        InventoryRewardsViewModelFactory makeRewards, const HordeEventMilestoneViewModelFactory& makeMilestone,
        RegionViewModelFactory makeRegion, Ref<HordeEventWindowConfigRef> config, ShowLocalizedTextHint showHint,
        ShowGenericReward showReward);

    int32_t version() const override { return _model->version(); }

    bool exists() const { return _model->rules.GetActiveEventByRef(eventRef) == hordeEventId; }
    HordeEventStatus status() const { return _model->rules.GetStatus(hordeEventId); }
    bool isInLastCallState() const { return _model->rules.IsInLastCallState(hordeEventId); }
    bool isStatusShown() const { return _model->rules.IsStatusShown(hordeEventId); }
    TimeSpan timeToEventFinish() const { return _model->rules.GetTimeToEventFinish(hordeEventId); }
    TimeSpan timeToLastCallFinish() const { return _model->rules.GetTimeToLastCallFinish(hordeEventId); }

    int32_t currentWinStreak() const { return _model->rules.GetCurrentWinStreak(hordeEventId); }
    int32_t currentWinStreakBonusPercents() const {
        return _model->rules.GetCurrentWinStreakBonusPercents(hordeEventId);
    }
    int32_t winStreakLimit() const { return eventRef->winStreakLimit; }
    TimeSpan timeToWinStreakFinish() const { return _model->rules.GetTimeToWinStreakFinish(hordeEventId); }
    bool hasWinStreak() const { return currentWinStreak() > 0; }

    bool isPremiumPurchased() const { return _model->rules.IsPremiumPurchased(hordeEventId); }
    int32_t premiumBonusPointsPercent() const { return eventRef->premiumRef->bonusPointsPercent; }
    Ref<StoreProductRef> gameplayPremiumProductRef() const { return eventRef->gameplayPremiumProductRef; }

    int32_t totalProgress() const { return _model->rules.GetTotalProgress(hordeEventId); }
    // Returns none for an event without milestones.
    std::shared_ptr<HordeEventMilestoneViewModel> currentMilestone() const;
    // Returns the index before the current milestone's: -1 at the start.
    int32_t lastReachedMilestoneIndex() const;
    bool hasClaimableMilestoneRewards() const { return _model->rules.HasClaimableMilestoneRewards(hordeEventId); }
    // Claims and shows all milestone rewards, or shows a hint when there are none.
    void ClaimAllRewards() const;

    // Returns none until the server has delivered the rank.
    std::optional<int64_t> finalRank() const { return _model->rules.GetFinalRank(hordeEventId); }
    std::shared_ptr<InventoryRewardsViewModel> finalRewardForEvent() const { return _finalReward.value(); }
    CanClaimHordeEventRewardErrorCode canClaimHordeEventReward() const {
        return _model->rules.CanClaimHordeEventReward(hordeEventId);
    }
    // Returns none before the first run.
    std::shared_ptr<RegionViewModel> mostDifficultRegionStarted() const { return _mostDifficultRegion.value(); }

    const HordeEventId hordeEventId;
    const Ref<HordeEventRef> eventRef;
    const List<std::shared_ptr<HordeEventDifficultyViewModel>> difficulties;
    const List<std::shared_ptr<HordeEventMilestoneViewModel>> milestones;
    const std::shared_ptr<HordeEventPointsViewModel> eventPointsRef;
    const std::shared_ptr<HordeEventPremiumViewModel> premiumRef;
    const std::shared_ptr<IInventoryItemViewModel> energyCurrencyRef;

private:
    std::shared_ptr<HordeEventModel> _model;
    Ref<HordeEventWindowConfigRef> _config;
    ShowLocalizedTextHint _showHint;
    ShowGenericReward _showReward;
    const CachedChild<InventoryRewardsViewModel> _finalReward;
    const CachedChild<RegionViewModel> _mostDifficultRegion;
};
DESCRIBED(HordeEventViewModel)

using HordeEventViewModelFactory = ViewModelFactory<HordeEventViewModel, HordeEventId>;

} // namespace Kvd::Features::HordeEvent::Presentation
