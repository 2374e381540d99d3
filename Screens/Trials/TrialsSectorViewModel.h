#pragma once
#include "Mvvm/Command.h"
#include "Screens/Campaign/RegionViewModel.h"
#include "Screens/Challenge/MutatorRefViewModel.h"
#include "Screens/GenericReward/GenericRewardViewModel.h"
#include "Screens/Runs/GameplayStarters.h"
#include "Shell/DamageTags/VisualDamageTagRefViewModel.h"
#include "Shell/Funds/FundsRegulator.h"
#include "Shell/Items/InventoryPriceViewModel.h"
#include "Shell/Items/ItemExtensions.h"
#include "Trials/TrialsModel.h"

namespace Kvd::Features::Trials::Presentation {

class TrialsChapterViewModel;
class TrialsSectorViewModel;
class TrialsWindowViewModel;

// The window owns the chapters and sectors that are made for it; those of the landing button have no window.
using TrialsChapterViewModelFactory = ViewModelFactory<TrialsChapterViewModel, TrialsChapterId, TrialsWindowViewModel*>;
using TrialsSectorViewModelFactory = ViewModelFactory<TrialsSectorViewModel, TrialsSectorId, TrialsWindowViewModel*>;

// One run of a chapter, with the commands that start it and claim its rewards.
class TrialsSectorViewModel final : public Mvvm::IVersioned,
                                    public IRewardStatusProvider,
                                    public std::enable_shared_from_this<TrialsSectorViewModel> {
public:
    TrialsSectorViewModel(TrialsSectorId id, TrialsWindowViewModel* window, std::shared_ptr<TrialsModel> model,
        TrialsChapterViewModelFactory makeChapter, const InventoryPriceViewModelFactory& makePrice,
        const InventoryRewardsViewModelFactory& makeRewards, const MutatorRefViewModelFactory& makeMutator,
        const RegionViewModelFactory& makeRegion, ShowGenericReward showReward, Ref<GameConfigRef> config,
        std::shared_ptr<ITrialsGameplayStarter> starter, std::shared_ptr<IFundsRegulator> funds,
        const VisualDamageTagRefViewModelFactory& makeTag);

    // Includes the window's version, which changes with its selection.
    int32_t version() const override;

    bool isSectorLocked() const { return _model->rules.IsSectorLocked(trialsSectorId); }
    bool isSectorPassed() const { return _model->rules.IsSectorPassed(trialsSectorId); }
    bool isCurrent() const { return !isSectorLocked() && !isSectorPassed(); }
    // The current sector is hard-locked while the hero is too weak for its region.
    bool isHardLocked() const { return isCurrent() && region->isBlocked(); }
    bool isCurrentAndPlayable() const { return isCurrent() && !region->isBlocked(); }
    bool canShowHardLock() const { return sectorRef->regionRef->greenPower >= 1 && !isSectorPassed(); }
    CanPlaySectorErrorCode canPlaySector() const { return _model->rules.CanPlaySector(trialsSectorId); }
    bool isSelected() const;
    // Counted from 1.
    int32_t sectorNumber() const { return sectorIndex + 1; }

    bool canClaimReward() const { return _model->CanClaimReward(trialsSectorId); }
    CanClaimSectorRewardErrorCode canClaimSectorRewards() const {
        return _model->rules.CanClaimSectorRewards(trialsSectorId);
    }
    bool isRewardClaimed() const { return _model->rules.IsRewardClaimed(trialsSectorId); }
    bool isClaimed() const override { return isRewardClaimed(); }
    bool isLocked() const override { return isSectorLocked(); }
    bool canClaim() const override { return canClaimReward(); }

    std::shared_ptr<TrialsChapterViewModel> chapterBySector() const { return _chapter.value(); }

    const TrialsSectorId trialsSectorId;
    TrialsWindowViewModel* const rootContext;
    const int32_t sectorIndex;
    const Ref<TrialsSectorRef> sectorRef;
    const std::shared_ptr<RegionViewModel> region;
    const Ref<ElementalDamageTagRef> elementalDamageTag;
    const std::shared_ptr<VisualDamageTagRefViewModel> visualDamageTag; // none without a tag that can be shown
    const List<std::shared_ptr<MutatorRefViewModel>> mutators;
    const std::shared_ptr<InventoryPriceViewModel> gameplayPrice;
    const std::shared_ptr<InventoryRewardsViewModel> sectorRewards;
    const std::shared_ptr<Mvvm::ICommand> claimRewardAndShowResult, startGameplay, setSelected;

private:
    Async<> StartGameplay() const;

    std::shared_ptr<TrialsModel> _model;
    std::shared_ptr<ITrialsGameplayStarter> _starter;
    std::shared_ptr<IFundsRegulator> _funds;
    const CachedChild<TrialsChapterViewModel> _chapter;
};
DESCRIBED(TrialsSectorViewModel)

} // namespace Kvd::Features::Trials::Presentation
