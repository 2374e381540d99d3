#pragma once
#include "Challenge/ChallengeModel.h"
#include "Mvvm/Command.h"
#include "Screens/Campaign/RegionViewModel.h"
#include "Screens/Challenge/MutatorRefViewModel.h"
#include "Screens/GenericReward/GenericRewardViewModel.h"
#include "Shell/Common/ViewModelLists.h"
#include "Shell/DamageTags/VisualDamageTagRefViewModel.h"
#include "Shell/Items/ItemExtensions.h"

namespace Kvd::Challenge::Presentation {

class ChallengeViewModel;

using ChallengeViewModelFactory = ViewModelFactory<ChallengeViewModel, ChallengeId>;

// One step of a challenge's ladder. Its region, mutators and element were rolled when the challenge started.
class ChallengeDifficultyViewModel final : public Mvvm::IVersioned, public IRewardStatusProvider {
public:
    ChallengeDifficultyViewModel(ChallengeDifficultyId id, std::shared_ptr<ChallengeModel> model,
        const RegionViewModelFactory& makeRegion, const InventoryItemCountPairViewModelFactory& makeItem,
        const MutatorRefViewModelFactory& makeMutator, ChallengeViewModelFactory makeChallenge,
        ShowGenericReward showReward, Ref<GameConfigRef> config, const VisualDamageTagRefViewModelFactory& makeTag);

    int32_t version() const override { return _model->version(); }

    bool isCurrent() const { return _model->rules.GetCurrentDifficulty(GetChallengeId()) == challengeDifficultyId; }
    // Returns whether it is the one to play now. The last one can be played again once it is won and claimed.
    bool isInProgress() const { return isCurrent() && !canClaim() && GetTryCount() > 0; }
    // Returns whether there is nothing left to play or to claim here.
    bool isClosed() const { return (isRewardClaimed() && !isCurrent()) || (!canClaim() && GetTryCount() == 0); }
    bool isRewardClaimedVisible() const { return isRewardClaimed() && isClosed(); }
    bool noMoreTries() const { return isCurrent() && isClosed(); }
    bool isDifficultyUnlocked() const { return _model->rules.IsDifficultyUnlocked(challengeDifficultyId); }
    bool isDifficultyCompleted() const { return _model->rules.IsDifficultyCompleted(challengeDifficultyId); }
    bool isRewardClaimed() const { return _model->rules.IsRewardClaimed(challengeDifficultyId); }
    ChallengeRewardClaimError canClaimReward() const { return _model->rules.CanClaimReward(challengeDifficultyId); }

    bool isClaimed() const override { return isRewardClaimed(); }
    bool isLocked() const override { return !isDifficultyUnlocked(); }
    bool canClaim() const override { return canClaimReward() == ChallengeRewardClaimError::None; }

    std::shared_ptr<ChallengeViewModel> challengeIdByDifficulty() const { return _challenge.value(); }

    const ChallengeDifficultyId challengeDifficultyId;
    const Ref<ChallengeDifficultyRef> difficultyRef;
    const std::shared_ptr<RegionViewModel> region;
    const Ref<ElementalDamageTagRef> elementalDamageTag;
    const std::shared_ptr<VisualDamageTagRefViewModel> visualDamageTag; // none without a tag that can be shown
    const List<std::shared_ptr<InventoryItemCountPairViewModel>> difficultyRewards;
    const List<std::shared_ptr<MutatorRefViewModel>> difficultyMutators;
    const std::shared_ptr<Mvvm::ICommand> claimReward;

private:
    ChallengeId GetChallengeId() const { return _model->rules.GetChallengeIdByDifficulty(challengeDifficultyId); }
    int32_t GetTryCount() const { return _model->rules.GetTryCount(GetChallengeId()); }

    std::shared_ptr<ChallengeModel> _model;
    const CachedChild<ChallengeViewModel> _challenge;
};
DESCRIBED(ChallengeDifficultyViewModel)

using ChallengeDifficultyViewModelFactory = ViewModelFactory<ChallengeDifficultyViewModel, ChallengeDifficultyId>;

} // namespace Kvd::Challenge::Presentation
