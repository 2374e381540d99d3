/*
 * Gathers what one difficulty costs, contains and pays into a single object for the UI. Price,
 * rewards and points are read once in the constructor and stay fixed, while region and damage tag
 * go through cached children that take the model as their version source. The fixed members are
 * declared before _model, so they read the constructor's argument before it is moved away. The
 * mutator getter keeps its own copy of that pointer and is given no version source.
 */
#include "Screens/HordeEvent/HordeEventDifficultyViewModel.h"

#include "Screens/LiveEvents/VisualDamageTagOf.h"

#include <ranges>

namespace Kvd::Features::HordeEvent::Presentation {

// canStartGameplay and elementalDamageTagRef are not listed here; the tag appears only in its
// converted form, visualDamageTag.
DESCRIBE(HordeEventDifficultyViewModel,
    BASE(Mvvm::IVersioned)
        PROPERTIES(regionRef, visualDamageTag, difficultyRef, gameplayStartPrice, rewardsForMissionSuccess,
            rewardsForMissionFail, baseRewardPointsForMissionSuccess, baseRewardPointsForMissionFail, mutators))

HordeEventDifficultyViewModel::HordeEventDifficultyViewModel(HordeEventDifficultyId id,
    std::shared_ptr<HordeEventModel> model, RegionViewModelFactory makeRegion,
    const InventoryPriceViewModelFactory& makePrice, const InventoryRewardsViewModelFactory& makeRewards,
    MutatorRefViewModelFactory makeMutator, VisualDamageTagRefViewModelFactory makeTag)
    : hordeEventDifficultyId(id),
      difficultyRef(std::make_shared<HordeEventDifficultyRefViewModel>(model->rules.GetDifficultyRef(id))),
      gameplayStartPrice(makePrice(model->rules.GetGameplayStartPrice(id))),
      rewardsForMissionSuccess(makeRewards(model->rules.GetRewardsForMissionSuccess(id))),
      rewardsForMissionFail(makeRewards(model->rules.GetRewardsForMissionFail(id))),
      baseRewardPointsForMissionSuccess(model->rules.GetBaseRewardPointsForMissionSuccess(id)),
      baseRewardPointsForMissionFail(model->rules.GetBaseRewardPointsForMissionFail(id)),
      mutators(MakeViewModels<MutatorRefViewModel>(
          [=] { return std::views::all(model->rules.GetMutators(id)); }, std::move(makeMutator), nullptr)),
      _model(std::move(model)),
      _region([this, id] { return _model->rules.GetRegionRef(id); }, std::move(makeRegion), _model),
      _visualDamageTag([this] { return elementalDamageTagRef(); },
          [make = std::move(makeTag)](Ref<ElementalDamageTagRef> tag) { return VisualDamageTagOf(tag, make); },
          _model) {}

} // namespace Kvd::Features::HordeEvent::Presentation
