#include "Screens/HordeEvent/HordeEventWindowViewModel.h"

#include "Files/Preferences.h"
#include "Mvvm/AsyncCommand.h"
#include "Records/Currencies.h"
#include "Screens/Dlc/DlcGatePreparationFlow.h"
#include "Screens/HordeEvent/ShowHordeEventDialogs.h"
#include "Screens/LiveEvents/RulesWindow.h"
#include "Screens/Runs/GameplayStarters.h"
#include "Server/ServerNotifications/ServerNotifications.h"
#include "Shell/Funds/FundsRegulator.h"
#include "Shell/Navigation/ShowScreens.h"
#include "Text/AnyText.h"
#include "Text/Format.h"

namespace Kvd::Features::HordeEvent::Presentation {

DESCRIBE(HordeEventWindowViewModel,
    INTERFACES(Ibo::UI::IRootDialogNoRxViewModel, Mvvm::IVersioned)
        PROPERTIES(isMainTabVisible, isMilestoneTabVisible, isLeaderboardTabVisible, isStoreTabVisible,
            isOffersTabVisible, storePage, offersPage, selectedDifficultyViewModel, isInLastCallState, canClaimReward,
            isRewardClaimed, isRewardCalculationState, eventViewModel, leaderboardViewModel, hordeEventBadgesViewModel,
            storeCategory, offersCategory, winStreakTooltip, currentPoints, startGameplay)
            ACTIONS(ShowMainPage, ShowMilestonesPage, ShowLeaderboard, ShowStorePage, ShowOffersPage,
                ShowOfferForPremium, ShowInfoDialog, SelectPrevDifficulty, SelectNexDifficulty, ClaimRewardForEvent))

HordeEventWindowViewModel::HordeEventWindowViewModel(HordeEventId id, Tab defaultTab,
    std::shared_ptr<HordeEventModel> model, std::shared_ptr<LeaderboardModel> leaderboards,
    std::shared_ptr<IStoreViewModelsFactory> store, const HordeEventViewModelFactory& makeEvent,
    const LeaderboardViewModelFactory& makeLeaderboard, const HordeEventBadgesViewModelFactory& makeBadges,
    Ref<HordeEventWindowConfigRef> config, OwnScope scope)
    : eventViewModel(makeEvent(id)), leaderboardViewModel(makeLeaderboard(id)),
      hordeEventBadgesViewModel(makeBadges(id)),
      storeCategory(store->GetStoreCategory(eventViewModel->eventRef->storeCategoryRef)),
      offersCategory(store->GetStoreCategory(eventViewModel->eventRef->offersCategoryRef)),
      winStreakTooltip(std::make_shared<NameWithDescriptionTooltipRefViewModel>(config->winStreakTooltipRef)),
      currentPoints(leaderboards->GetOwnValueForLeaderboard(eventViewModel->eventRef->leaderboardRef).value_or(0)),
      startGameplay(std::make_shared<Mvvm::AsyncCommand>([this](const auto&) { return StartGameplay(); })),
      _model(std::move(model)), _leaderboards(std::move(leaderboards)), _store(std::move(store)), _config(config),
      _eventRef(eventViewModel->eventRef), _scope(scope), _barItems(MakeBarItems()) {
    SelectDifficulty(_scope->Resolve<Preferences>()->GetInt(DifficultyStorageKey));
    SetCurrentTab(defaultTab);
}

HordeEventWindowViewModel::BarItems HordeEventWindowViewModel::MakeBarItems() const {
    using namespace Ibo::UI::Root;
    const auto isSold = [store = _store->storeModel, category = _config->energyStoreCategory->category](
                            Ref<InventoryRef> energy) {
        return store->GetProductByReward(energy, category).has_value();
    };
    const auto showStore = [show = _scope->Resolve<Ibo::UI::Meta::ShowHordeEventEnergyStore>()](
                               Ref<InventoryRef> energy) { (*show)(energy, {}).Detach(); };
    BarItems items = (*_scope->Resolve<AdditionalInventoryBarItemsViewModelProvider>())();
    items->Add(_eventRef->energyCurrency, std::make_shared<InventoryBarRedirectAvailable>(isSold),
        std::make_shared<InventoryBarRedirectDelegate>(showStore));
    items->AddWithoutRedirect(_eventRef->eventCurrency);
    return items;
}

void HordeEventWindowViewModel::SetCurrentTab(Tab tab) {
    if (tab == Tab::Store && !_storePage) _storePage = _store->GetPage(_eventRef->storeCategoryRef);
    if (tab == Tab::Offers && !_offersPage) _offersPage = _store->GetPage(_eventRef->offersCategoryRef);
    if (tab == Tab::Leaderboards) leaderboardViewModel->UpdateLeaderboard();
    // The final rank is claimed here. It may have changed since the last poll, by a run or by the allowance.
    if (tab == Tab::Main) _scope->Resolve<Kvd::ServerNotifications::Model::ServerNotifications>()->Poll().Detach();
    _currentTab = tab;
    _versionInternal++;
}

void HordeEventWindowViewModel::ShowLeaderboard() {
    if (!_leaderboards->IsOnMaintenance()) return SetCurrentTab(Tab::Leaderboards);
    const auto show = _scope->Resolve<ShowGenericWindow>();
    (*show)(_config->leaderboardMaintenanceWindowRef, Ibo::UI::DialogsStack::dialogs, {}, {}).Detach();
}

void HordeEventWindowViewModel::ShowOfferForPremium() {
    SetCurrentTab(Tab::Offers);
    if (const auto product = _store->storeModel->GetProductByReward(_eventRef->premiumRef, StoreCategory::None))
        _offersPage->ShowProduct(*product);
}

void HordeEventWindowViewModel::ShowInfoDialog() const {
    const auto fill =
        RulesWindow(_config->lidRulesDialogTitle, _config->lidRulesDialogBody, _config->lidRulesDialogButton);
    (*_scope->Resolve<ShowGenericWindowViewModel>())(fill, {}).Detach();
}

void HordeEventWindowViewModel::SelectDifficulty(int32_t index) {
    const int32_t count = eventViewModel->difficulties.Count();
    _selectedDifficultyIdx = (index % count + count) % count;
    _versionInternal++;
}

void HordeEventWindowViewModel::ClaimRewardForEvent() const {
    const InventoryGiveReport report = _model->ClaimRewardForEvent(eventViewModel->hordeEventId);
    (*_scope->Resolve<ShowHordeEventRewardClaimed>())(_eventRef, report).Detach();
}

Async<> HordeEventWindowViewModel::StartGameplay() const {
    const HordeEventRules& rules = _model->rules;
    const HordeEventDifficultyId id = selectedDifficultyViewModel()->hordeEventDifficultyId;
    const CanStartGameplayErrorCode code = rules.CanStartGameplay(id);
    if (code == CanStartGameplayErrorCode::CantPayPrice)
        co_return _scope->Resolve<IFundsRegulator>()->ShowInsufficientFunds(rules.GetGameplayStartPrice(id));
    if (code != CanStartGameplayErrorCode::None) co_return; // the shift may end in the frame of the press
    if (const Ref<DlcGateRef> gate = rules.GetRegionRef(id)->dlcGate) {
        const auto status = co_await _scope->Resolve<DLC::DlcGatePreparationFlow>()->PrepareGateAsync(gate);
        // The period may have ended while the gate was loading.
        if (status != DLC::DclGateStatus::Ready || rules.CanStartGameplay(id) != code) co_return;
    }
    const auto preferences = _scope->Resolve<Preferences>();
    preferences->SetInt(DifficultyStorageKey, id.index);
    preferences->Save();
    co_await _scope->Resolve<IHordeEventGameplayStarter>()->Start(id, NewRunSeed());
}

} // namespace Kvd::Features::HordeEvent::Presentation
