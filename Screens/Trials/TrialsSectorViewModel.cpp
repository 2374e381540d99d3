#include "Screens/Trials/TrialsSectorViewModel.h"

#include "Bindings/TemplateSelectors.h"
#include "Mvvm/AsyncCommand.h"
#include "Records/GameConfig.h"
#include "Screens/LiveEvents/VisualDamageTagOf.h"
#include "Screens/Trials/TrialsWindowViewModel.h"

namespace Kvd::Features::Trials::Presentation {

DESCRIBE(TrialsSectorViewModel,
    INTERFACES(Mvvm::IVersioned, IRewardStatusProvider)
        PROPERTIES(isSectorLocked, isSectorPassed, isHardLocked, isCurrentAndPlayable, canShowHardLock, isSelected,
            sectorNumber, canClaimReward, isRewardClaimed, sectorRef, region, visualDamageTag, mutators, gameplayPrice,
            sectorRewards, claimRewardAndShowResult, startGameplay, setSelected) IMMUTABLE(sectorRef, mutators))

TrialsSectorViewModel::TrialsSectorViewModel(TrialsSectorId id, TrialsWindowViewModel* window,
    std::shared_ptr<TrialsModel> model, TrialsChapterViewModelFactory makeChapter,
    const InventoryPriceViewModelFactory& makePrice, const InventoryRewardsViewModelFactory& makeRewards,
    const MutatorRefViewModelFactory& makeMutator, const RegionViewModelFactory& makeRegion,
    ShowGenericReward showReward, Ref<GameConfigRef> config, std::shared_ptr<ITrialsGameplayStarter> starter,
    std::shared_ptr<IFundsRegulator> funds, const VisualDamageTagRefViewModelFactory& makeTag)
    : trialsSectorId(id), rootContext(window), sectorIndex(model->rules.GetSectorIndex(id)),
      sectorRef(model->rules.GetSectorRef(id)), region(makeRegion(sectorRef->regionRef)),
      elementalDamageTag(model->rules.GetElementalDamageTag(id)),
      visualDamageTag(VisualDamageTagOf(elementalDamageTag, makeTag)),
      mutators(ViewModelsOf(model->rules.GetMutators(id), makeMutator)),
      gameplayPrice(makePrice(model->rules.GetGameplayPrice(id))),
      sectorRewards(makeRewards(model->rules.GetSectorRewards(id))),
      claimRewardAndShowResult(std::make_shared<Mvvm::Command>(
          [this, id, config, showReward = std::move(showReward)] {
              showReward(config->trialsFeatureConfig->lidSectorClaimRewardsTitle, _model->ClaimRewards(id)).Detach();
          }, [this] { return canClaimReward(); })),
      startGameplay(std::make_shared<Mvvm::AsyncCommand>([this](const auto&) { return StartGameplay(); })),
      setSelected(std::make_shared<Mvvm::Command>([this] {
          if (rootContext) rootContext->SelectSector(shared_from_this());
      })),
      _model(std::move(model)), _starter(std::move(starter)), _funds(std::move(funds)), _chapter([this] {
          return _model->rules.GetChapterBySector(trialsSectorId);
      }, [window, make = std::move(makeChapter)](TrialsChapterId chapter) { return make(chapter, window); }, _model) {}

int32_t TrialsSectorViewModel::version() const { return rootContext ? rootContext->version() : _model->version(); }

bool TrialsSectorViewModel::isSelected() const { return rootContext && rootContext->selectedSector().get() == this; }

Async<> TrialsSectorViewModel::StartGameplay() const {
    const TrialsChapterId chapter = _model->rules.GetChapterBySector(trialsSectorId);
    if (co_await region->CheckHardLocked()) co_return;
    // The week may have ended while the hard-lock window was open.
    if (!_model->rules.GetActiveChapters().Contains(chapter)) co_return;
    if (_funds->TryShowInsufficientFunds(gameplayPrice->inventoryItemsPrice)) co_return;
    co_await _starter->Start(trialsSectorId, NewRunSeed());
}

// Shows each sector by the template that its record names.
class TrialsSectorTemplateSelector final : public Mvvm::IViewTemplateSelector {
    Handle<SceneObject> SelectTemplate(const Mvvm::BindingSource& value, int32_t index, int32_t count,
        const Mvvm::BindingContext& context) const override {
        Mvvm::PrefabPathTemplateSelector byRecord;
        byRecord.path = "sectorRef.prefabPath";
        return byRecord.SelectTemplate(value, index, count, context);
    }
};
DESCRIBE(TrialsSectorTemplateSelector, BASE(Mvvm::IViewTemplateSelector))

} // namespace Kvd::Features::Trials::Presentation
