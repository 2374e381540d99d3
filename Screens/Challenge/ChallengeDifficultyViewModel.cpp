#include "Screens/Challenge/ChallengeDifficultyViewModel.h"

#include "Records/GameConfig.h"
#include "Screens/Challenge/ChallengeViewModel.h"
#include "Screens/LiveEvents/VisualDamageTagOf.h"

namespace Kvd::Challenge::Presentation {

DESCRIBE(ChallengeDifficultyViewModel,
    INTERFACES(Mvvm::IVersioned, IRewardStatusProvider) PROPERTIES(isCurrent, isInProgress, isClosed,
        isRewardClaimedVisible, noMoreTries, isDifficultyUnlocked, isRewardClaimed, canClaim, difficultyRef, region,
        visualDamageTag, difficultyRewards, difficultyMutators, claimReward, challengeIdByDifficulty)
        IMMUTABLE(difficultyRef, region, visualDamageTag, difficultyRewards, difficultyMutators, claimReward))

ChallengeDifficultyViewModel::ChallengeDifficultyViewModel(ChallengeDifficultyId id,
    std::shared_ptr<ChallengeModel> model, const RegionViewModelFactory& makeRegion,
    const InventoryItemCountPairViewModelFactory& makeItem, const MutatorRefViewModelFactory& makeMutator,
    ChallengeViewModelFactory makeChallenge, ShowGenericReward showReward, Ref<GameConfigRef> config,
    const VisualDamageTagRefViewModelFactory& makeTag)
    : challengeDifficultyId(id), difficultyRef(model->rules.GetDifficultyRef(id)),
      region(makeRegion(model->rules.GetRegion(id))), elementalDamageTag(model->rules.GetElementalDamageTag(id)),
      visualDamageTag(VisualDamageTagOf(elementalDamageTag, makeTag)),
      difficultyRewards(ViewModelsOf(model->rules.GetDifficultyRewards(id), makeItem)),
      difficultyMutators(ViewModelsOf(model->rules.GetDifficultyMutators(id), makeMutator)),
      claimReward(std::make_shared<Mvvm::Command>(
          [this, id, config, showReward = std::move(showReward)] {
              showReward(config->challengeFeatureConfigRef->lidChallengeClaimRewards, _model->ClaimReward(id)).Detach();
          }, [this] { return canClaim(); })),
      _model(std::move(model)), _challenge([this] { return GetChallengeId(); }, std::move(makeChallenge), _model) {}

} // namespace Kvd::Challenge::Presentation
