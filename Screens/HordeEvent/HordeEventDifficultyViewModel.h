#pragma once
#include "HordeEvent/HordeEventModel.h"
#include "Screens/Campaign/RegionViewModel.h"
#include "Screens/Challenge/MutatorRefViewModel.h"
#include "Screens/HordeEvent/HordeEventRecordViewModels.h"
#include "Shell/DamageTags/VisualDamageTagRefViewModel.h"
#include "Shell/Items/InventoryPriceViewModel.h"

namespace Kvd::Features::HordeEvent::Presentation {

// What a run at one difficulty costs, holds and pays.
class HordeEventDifficultyViewModel final : public Mvvm::IVersioned {
public:
    HordeEventDifficultyViewModel(HordeEventDifficultyId id, std::shared_ptr<HordeEventModel> model,
        RegionViewModelFactory makeRegion, const InventoryPriceViewModelFactory& makePrice,
        const InventoryRewardsViewModelFactory& makeRewards, MutatorRefViewModelFactory makeMutator,
        VisualDamageTagRefViewModelFactory makeTag);

    int32_t version() const override { return _model->version(); }

    CanStartGameplayErrorCode canStartGameplay() const {
        return _model->rules.CanStartGameplay(hordeEventDifficultyId);
    }
    std::shared_ptr<RegionViewModel> regionRef() const { return _region.value(); }
    Ref<ElementalDamageTagRef> elementalDamageTagRef() const {
        return _model->rules.GetElementalDamageTagRef(hordeEventDifficultyId);
    }
    // Returns none without a tag that can be shown.
    std::shared_ptr<VisualDamageTagRefViewModel> visualDamageTag() const { return _visualDamageTag.value(); }

    const HordeEventDifficultyId hordeEventDifficultyId;
    const std::shared_ptr<HordeEventDifficultyRefViewModel> difficultyRef;
    const std::shared_ptr<InventoryPriceViewModel> gameplayStartPrice;
    const std::shared_ptr<InventoryRewardsViewModel> rewardsForMissionSuccess, rewardsForMissionFail;
    const int32_t baseRewardPointsForMissionSuccess, baseRewardPointsForMissionFail;
    // The house rules of the day. They rotate with the clock and not with the state, so the list asks for them at each
    // update.
    const ViewModels<MutatorRefViewModel> mutators;

private:
    std::shared_ptr<HordeEventModel> _model;
    const CachedChild<RegionViewModel> _region;
    const CachedChild<VisualDamageTagRefViewModel> _visualDamageTag;
};
DESCRIBED(HordeEventDifficultyViewModel)

using HordeEventDifficultyViewModelFactory = ViewModelFactory<HordeEventDifficultyViewModel, HordeEventDifficultyId>;

} // namespace Kvd::Features::HordeEvent::Presentation
