/*
 * Shows how far the player is towards an event milestone and lets him claim its common and premium
 * rewards. The milestone reads its targets once and builds a reward object for each track, while
 * progress and claim state are asked from the model at every call. A claim passes a row of checks
 * before its result goes to the reward window.
 */
#include "Screens/HordeEvent/HordeEventMilestoneViewModel.h"

namespace Kvd::Features::HordeEvent::Presentation {

DESCRIBE(HordeEventRewardViewModel, BASE(Mvvm::IVersioned) PROPERTIES(canClaimMilestoneReward, isMilestoneRewardClaimed,
                                        inventoryRewards) ACTIONS(Claim) IMMUTABLE(inventoryRewards))
DESCRIBE(HordeEventMilestoneViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(isMilestoneReached, isMilestoneChased, isPremiumPurchased, progressRatio,
        milestoneTargetProgress, previousMilestoneTargetProgress, nextMilestoneTargetProgress, commonMilestoneReward,
        premiumMilestoneReward))

void HordeEventRewardViewModel::Claim() const {
    const auto [milestone, isPremium] = hordeEventRewardId;
    // The order picks the hint: the specific reasons come first, and lidHintCantClaim is left for
    // a refusal that none of them explains.
    if (isMilestoneRewardClaimed()) return _showHint(_config->lidHintAlreadyClaimed);
    if (!_model->rules.IsMilestoneReached(milestone)) return _showHint(_config->lidHintNotReached);
    if (isPremium && !_model->rules.IsPremiumPurchased(milestone))
        return _showHint(_config->lidHintPremiumNotPurchased);
    if (!canClaimMilestoneReward()) return _showHint(_config->lidHintCantClaim);
    // The claim is an argument of the call, so it is made before the window function runs.
    _showReward(_config->lidClaimRewardWindowCaption, _model->ClaimMilestoneReward(hordeEventRewardId)).Detach();
}

HordeEventMilestoneViewModel::HordeEventMilestoneViewModel(HordeEventMilestoneRefId id,
    std::shared_ptr<HordeEventModel> model, const HordeEventRewardViewModelFactory& makeReward)
    : hordeEventMilestoneRefId(id), milestoneRef(model->rules.GetMilestoneRef(id)),
      milestoneTargetProgress(model->rules.GetMilestoneTargetProgress(id)),
      previousMilestoneTargetProgress(model->rules.GetPreviousMilestoneTargetProgress(id)),
      nextMilestoneTargetProgress(model->rules.GetNextMilestoneTargetProgress(id)),
      commonMilestoneReward(makeReward(HordeEventRules::GetCommonMilestoneReward(id))),
      premiumMilestoneReward(makeReward(HordeEventRules::GetPremiumMilestoneReward(id))), _model(std::move(model)) {}

float HordeEventMilestoneViewModel::progressRatio() const {
    const int32_t total = _model->rules.GetTotalProgress(hordeEventMilestoneRefId.eventId);
    // At least 1, so two equal targets do not divide by zero.
    const int32_t length = std::max(milestoneTargetProgress - previousMilestoneTargetProgress, 1);
    // With targets 100 and 300 and a total of 150 this is 50 / 200 = 0.25; a total of 80 gives
    // -0.1, which is clamped to 0.
    return Clamp01(float(total - previousMilestoneTargetProgress) / float(length));
}

} // namespace Kvd::Features::HordeEvent::Presentation
