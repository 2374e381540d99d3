#include "Screens/Campaign/CampaignsScreenViewModel.h"

#include "Bindings/ContextualExtensions.h"
#include "Equipment/EquipmentModel.h"
#include "GameFlow/GameFlowRules.h"
#include "Heroes/HeroesRules.h"
#include "PlayerAnalytics/PlayerAnalyticsModel.h"
#include "Records/GameConfig.h"
#include "Screens/Campaign/AdviseImprovement.h"
#include "Screens/Heroes/HeroItemViewModels.h"
#include "Screens/Runs/GameplayStarters.h"
#include "Shell/Common/Hints.h"
#include "Shell/Funds/FundsRegulator.h"
#include "Shell/GenericWindow/ShowGenericWindow.h"
#include "Shell/Navigation/NavigationInteractor.h"
#include "Shell/Navigation/ShowScreens.h"
#include "Store/IStoreModel.h"
#include "Talents/HeroTalentsModel.h"
#include "Talents/PlayerTalentsModel.h"
#include "Talents/TalentsReminderModel.h"

namespace Kvd::Feature::Regions::Presentation {

using Ibo::UI::DialogsStack;
using Screen = CampaignsScreenViewModel;

DESCRIBE(CampaignsScreenViewModel,
    INTERFACES(Ibo::UI::IRootDialogNoRxViewModel, Mvvm::IVersioned) PROPERTIES(hero, acts, selectedAct, regions,
        selectedRegion, shownRegion, actsScrollIndex, regionsScrollIndex, actDlcGate, regionDlcGate, isRegionDownloaded,
        isRegionInfoVisible, isDownloadRequired, advice, tryStartRegionGameplay) PROPERTIES(lockedHintText,
        canForceSkipRegion, isPlayButtonHighlighted, isCurrentRegionHighlighted, isDlcGateButtonHighlighted)
        ACTIONS(PrepareGate, ForceSkipCampaignGameplay, ShowMoreRewards, Close))

// What the view of an act or a region binds on the map. Both change with the screen's selection.
template<class Item> struct SelectableExtension : Mvvm::IVersioned {
    SelectableExtension(std::shared_ptr<Item> item, const Mvvm::BindingContext& context)
        : item(std::move(item)), container(context.GetParent<Screen>()) {}
    int32_t version() const override { return container ? container->version() : 0; }

    const std::shared_ptr<Item> item;
    const std::shared_ptr<Screen> container;
};

struct SelectableCampaignActExtension final : SelectableExtension<CampaignActViewModel> {
    using SelectableExtension::SelectableExtension;
    bool isSelected() const { return container && container->selectedAct == item; }
    bool isHighlighted() const { return isSelected() && item->isCurrentActHighlighted(); }
    void Select() const { container->TrySelectAct(item); }
};
DESCRIBED(SelectableCampaignActExtension)
DESCRIBE(SelectableCampaignActExtension, BASE(Mvvm::IVersioned) PROPERTIES(isSelected, isHighlighted) ACTIONS(Select))
static const Mvvm::Extends<CampaignActViewModel, SelectableCampaignActExtension> selectableAct;

struct SelectableRegionExtension final : SelectableExtension<RegionViewModel> {
    using SelectableExtension::SelectableExtension;
    bool isSelected() const { return container && container->selectedRegion == item; }
    bool isHighlighted() const { return isSelected() && item->isCurrentRegionHighlighted(); }
    void Select() const { container->TrySelectRegion(item); }
};
DESCRIBED(SelectableRegionExtension)
DESCRIBE(SelectableRegionExtension, BASE(Mvvm::IVersioned) PROPERTIES(isSelected, isHighlighted) ACTIONS(Select))
static const Mvvm::Extends<RegionViewModel, SelectableRegionExtension> selectableRegion;

Screen::CampaignsScreenViewModel(
    std::shared_ptr<RegionsModel> model, std::shared_ptr<MetaNavigator> uiModel, OwnScope scope)
    : hero((*scope->Resolve<HeroViewModelFactory>())(
          scope->Resolve<MetaModel>()->rules.Get<HeroesRules>().GetEquippedHero())),
      tryStartRegionGameplay(
          std::make_shared<Mvvm::Command>([this] { _play.Start(); }, [this] { return _play.CanStart(); })),
      _regions(std::move(model)), _uiModel(std::move(uiModel)), _scope(scope),
      _play([this](CancellationToken token) { return TryStartRegionGameplay(token); }, _cts.Token()) {
    for (const Ref<CampaignActRef> act : _regions->rules.GetOrderedCampaignActs())
        acts.Add(std::make_shared<CampaignActViewModel>(act, _regions, scope));
    InitSelectedActAndRegion();
}

Screen::Act Screen::FindAct(Ref<CampaignActRef> act) const { return acts[_regions->rules.IndexOfCampaignAct(act)]; }

void Screen::TrySelectAct(Act act) {
    selectedAct = act;
    regions = act->isUnlocked() ? act->orderedCampaignRegionsInAct.Clone() : List<Region>();
    selectedRegion = nullptr;
    for (const Region& region : regions) {
        if (region->isUnlocked()) selectedRegion = region;
        if (selectedRegion && selectedRegion->regionRef == _regions->rules.GetSelectedRegionRef()) break;
    }
    if (selectedRegion) {
        shownRegion = selectedRegion;
        _regions->SelectRegion(selectedRegion->regionRef);
    }
    RefreshScrollIndex();
}

void Screen::RefreshScrollIndex() {
    actsScrollIndex = acts.IndexOf(selectedAct);
    regionsScrollIndex = regions.IndexOf(selectedRegion);
    OnRegionSelected();
}

void Screen::OnRegionSelected() {
    const bool isOpen = selectedRegion && selectedRegion->isUnlocked();
    _playButtonMark =
        isOpen ? _uiModel->OnElementVisible(UIElementIdFactory::CampaignsScreenPlayButton()) : Disposable();
    _versionInternal++;
}

void Screen::TrySelectRegion(Region region) {
    if (region->canSelectRegion() == SelectRegionErrorCode::None) _regions->SelectRegion(region->regionRef);
    shownRegion = selectedRegion = std::move(region);
    OnRegionSelected();
}

void Screen::SelectRegion(Ref<RegionRef> region) {
    if (_regions->rules.CanSelectRegion(region) != SelectRegionErrorCode::None) return;
    _regions->SelectRegion(region);
    InitSelectedActAndRegion();
}

void Screen::SelectBox(Ref<CampaignActRewardBoxRef> box) {
    TrySelectAct(FindAct(box->actRef));
    selectedAct->SelectBox(box);
}

LocalizedStringId Screen::advice() const {
    return AdviseImprovement(_scope, false, "LID_CAMPAIGN_ADVICE_EARLIER").text;
}

Async<> Screen::PrepareGateAsync() {
    const auto gate = regionDlcGate();
    if (!gate || _dlcInProgess.Contains(gate)) co_return;
    _dlcInProgess.Add(gate);
    _versionInternal++;
    const Disposable done([&] {
        _dlcInProgess.Remove(gate);
        _versionInternal++;
    });
    co_await gate->PrepareGateAsync();
    if (!closed()) TrySelectAct(selectedAct);
}

// The region is taken once: the selection may change while a step waits.
Async<> Screen::TryStartRegionGameplay(CancellationToken token) {
    const Region region = selectedRegion;
    if (!region || _uiModel->isGameplayStarted()) co_return;
    if (!region->isUnlocked()) co_return (*_scope->Resolve<ShowLocalizedTextHint>())(lockedHintText());
    const bool isWarned = region->isHardLocked(); // in a window that also names what can be improved
    if (co_await region->CheckHardLocked() || token.IsCancellationRequested()) co_return;
    if (co_await region->gate->PrepareGateAsync() != Features::DLC::DclGateStatus::Ready) co_return;
    if (token.IsCancellationRequested()) co_return;
    if (!isWarned && (!co_await Remind(token) || token.IsCancellationRequested())) co_return;
    StartCampaignGameplay(*region);
}

Async<bool> Screen::Remind(CancellationToken token) {
    if (_uiModel->redirectsBeforeGameplay > 0) co_return true;
    const auto talentsReminder = _scope->Resolve<TalentsReminderModel>();
    const HeroId equippedHero = _scope->Resolve<MetaModel>()->rules.Get<HeroesRules>().GetEquippedHero();
    if (talentsReminder->rules.IsReminderActive() &&
        (_scope->Resolve<HeroTalentsModel>()->CanBuyAnyTalent(equippedHero) ||
            _scope->Resolve<PlayerTalentsModel>()->CanBuyAnyTalent())) {
        _uiModel->redirectsBeforeGameplay++;
        talentsReminder->IncrementReminderCounter();
        co_return co_await ShowTalentsDialog(token);
    }
    const auto equipment = _scope->Resolve<EquipmentModel>();
    if (!equipment->rules.CanShowEquipmentReminder() || !equipment->HasBetterEquipmentToWear()) co_return true;
    _uiModel->redirectsBeforeGameplay++;
    equipment->IncrementCheckEquipmentReminderCounter();
    co_return co_await ShowEquipDialog(token);
}

Async<bool> Screen::ShowTalentsDialog(CancellationToken token) {
    const auto config = Config().checkTalentsConfigRef;
    const auto answer =
        co_await (*_scope->Resolve<ShowGenericWindow>())(config->window, DialogsStack::loadingScreen, {}, token);
    if (answer == config->talents) _scope->Resolve<INavigationInteractor>()->NavigateTo(MainPages::Talents);
    co_return answer == config->fight;
}

Async<bool> Screen::ShowEquipDialog(CancellationToken token) {
    const auto config = Config().checkEquipmentConfigRef;
    const auto answer = co_await (*_scope->Resolve<ShowGenericWindow>())(
        config->checkEquipmentWindow, DialogsStack::loadingScreen, {}, token);
    if (answer != config->fight && answer != config->inventory) co_return false;
    _scope->Resolve<PlayerAnalyticsModel>()->SetItemEquipMetaDialogState(answer == config->fight ? 1 : 2);
    if (answer == config->inventory) _scope->Resolve<INavigationInteractor>()->NavigateTo(MainPages::Equipment);
    co_return answer == config->fight;
}

// The run is not awaited, as it closes this screen.
void Screen::StartCampaignGameplay(const RegionViewModel& region) const {
    if (!_scope->Resolve<MetaModel>()->rules.Get<GameFlowRules>().CanStartGameplay()) {
        _scope->Resolve<IFundsRegulator>()->TryShowInsufficientFunds(region.campaignPrice()->inventoryItemsPrice);
        return;
    }
    _uiModel->redirectsBeforeGameplay = 0;
    _scope->Resolve<ICommonGameplayStarter>()->Start(region.regionRef, NewRunSeed()).Detach();
}

void Screen::ForceSkipCampaignGameplay() const {
    if (const auto product = selectedRegion ? selectedRegion->GetSkipCampaignGameplayProductId() : std::nullopt)
        _scope->Resolve<IStoreModel>()->Buy(*product);
}

void Screen::ShowMoreRewards() const {
    if (!selectedRegion) return;
    (*_scope->Resolve<ShowMoreReward>())(
        selectedRegion->rewards()->inventoryRewards.Clone(), DialogsStack::rewardsFanfare, {})
        .Detach();
}

} // namespace Kvd::Feature::Regions::Presentation
