#include "Screens/HordeEvent/HordeEventViewModel.h"

#include "Records/Currencies.h"

namespace Kvd::Features::HordeEvent::Presentation {

// The streak runs out with the clock, without a change of the state.
DESCRIBE(HordeEventViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(isInLastCallState, timeToEventFinish, timeToLastCallFinish, currentWinStreak,
        currentWinStreakBonusPercents, winStreakLimit, timeToWinStreakFinish, hasWinStreak, isPremiumPurchased,
        premiumBonusPointsPercent, totalProgress, lastReachedMilestoneIndex, hasClaimableMilestoneRewards, finalRank,
        finalRewardForEvent, eventRef, milestones, eventPointsRef, premiumRef) ACTIONS(ClaimAllRewards)
        IMMUTABLE(eventRef, milestones) VOLATILE(timeToEventFinish, timeToLastCallFinish, currentWinStreak,
            currentWinStreakBonusPercents, timeToWinStreakFinish, hasWinStreak))

HordeEventViewModel::HordeEventViewModel(HordeEventId id, std::shared_ptr<HordeEventModel> model,
    const HordeEventDifficultyViewModelFactory& makeDifficulty, const InventoryItemViewModelFactory& makeItem,
    InventoryRewardsViewModelFactory makeRewards, const HordeEventMilestoneViewModelFactory& makeMilestone,
    RegionViewModelFactory makeRegion, Ref<HordeEventWindowConfigRef> config, ShowLocalizedTextHint showHint,
    ShowGenericReward showReward)
    : hordeEventId(id), eventRef(model->rules.GetEventRef(id)),
      difficulties(ViewModelsOf(model->rules.GetDifficulties(id), makeDifficulty)),
      milestones(ViewModelsOf(model->rules.GetMilestones(id), makeMilestone)),
      eventPointsRef(std::make_shared<HordeEventPointsViewModel>(eventRef->pointsRef)),
      premiumRef(std::make_shared<HordeEventPremiumViewModel>(eventRef->premiumRef)),
      energyCurrencyRef(makeItem(eventRef->energyCurrency)), _model(std::move(model)), _config(config),
      _showHint(std::move(showHint)), _showReward(std::move(showReward)),
      _finalReward([this] { return &_model->rules.GetFinalRewardForEvent(hordeEventId); },
          [make = std::move(makeRewards)](const InventoryRewards* rewards) { return make(*rewards); }, _model),
      _mostDifficultRegion([this] { return _model->rules.GetMostDifficultRegionStarted(hordeEventId); },
          [make = std::move(makeRegion)](Ref<RegionRef> region) { return region ? make(region) : nullptr; }, _model) {}

std::shared_ptr<HordeEventMilestoneViewModel> HordeEventViewModel::currentMilestone() const {
    return milestones.IsEmpty() ? nullptr : milestones[_model->rules.GetCurrentMilestone(hordeEventId).index];
}

int32_t HordeEventViewModel::lastReachedMilestoneIndex() const {
    const auto current = currentMilestone();
    return current ? current->hordeEventMilestoneRefId.index - 1 : -1;
}

void HordeEventViewModel::ClaimAllRewards() const {
    if (!hasClaimableMilestoneRewards()) return _showHint(_config->lidHintNothingToClaim);
    _showReward(_config->lidClaimRewardWindowCaption, _model->ClaimAllMilestoneRewards(hordeEventId)).Detach();
}

} // namespace Kvd::Features::HordeEvent::Presentation
