#pragma once
#include "DI/OwnScope.h"
#include "Mvvm/Command.h"
#include "Screens/HordeEvent/HordeEventUIModel.h"
#include "Screens/HordeEvent/HordeEventViewModel.h"
#include "Screens/HordeEvent/LeaderboardViewModel.h"
#include "Screens/LiveEvents/ShowLiveEvents.h"
#include "Screens/Store/StoreCategoryViewModel.h"
#include "Screens/Store/StoreViewModelsFactory.h"
#include "Shell/Dialogs/AdditionalInventoryBarItems.h"

namespace Kvd::Features::HordeEvent::Presentation {

// The event's window with its five tabs. It closes by itself when the event is gone.
class HordeEventWindowViewModel final : public Ibo::UI::RootDialog<>,
                                        public Mvvm::IVersioned,
                                        public Ibo::UI::Root::IAdditionalInventoryBarItemsSource,
                                        public IDisposable {
public:
    using Tab = HordeEventWindowTab;
    using BarItems = std::shared_ptr<Ibo::UI::Root::IAdditionalInventoryBarItemsViewModel>;

    // The services that single actions need are resolved from the scope when those run.
    HordeEventWindowViewModel(HordeEventId id, Tab defaultTab, std::shared_ptr<HordeEventModel> model,
        std::shared_ptr<LeaderboardModel> leaderboards, std::shared_ptr<IStoreViewModelsFactory> store,
        const HordeEventViewModelFactory& makeEvent, const LeaderboardViewModelFactory& makeLeaderboard,
        const HordeEventBadgesViewModelFactory& makeBadges, Ref<HordeEventWindowConfigRef> config, OwnScope scope);

    void Dispose() override { leaderboardViewModel->Dispose(); }
    int32_t version() const override { return _model->version() + _versionInternal; }
    Ibo::UI::DialogsStack dialogsStack() const override { return Ibo::UI::DialogsStack::dialogsWithTopBar; }
    bool closeRequested() const override { return RootDialog::closeRequested() || !eventViewModel->exists(); }
    BarItems additionalInventoryBarItems() const override { return _barItems; }

    bool isMainTabVisible() const { return _currentTab == Tab::Main; }
    bool isMilestoneTabVisible() const { return _currentTab == Tab::Milestones; }
    bool isLeaderboardTabVisible() const { return _currentTab == Tab::Leaderboards; }
    bool isStoreTabVisible() const { return _currentTab == Tab::Store; }
    bool isOffersTabVisible() const { return _currentTab == Tab::Offers; }
    void ShowMainPage() { SetCurrentTab(Tab::Main); }
    void ShowMilestonesPage() { SetCurrentTab(Tab::Milestones); }
    // During the leaderboards' maintenance it shows a notice instead.
    void ShowLeaderboard();
    void ShowStorePage() { SetCurrentTab(Tab::Store); }
    void ShowOffersPage() { SetCurrentTab(Tab::Offers); }
    void ShowOfferForPremium();
    void ShowInfoDialog() const;

    // Each is none until its tab was opened.
    std::shared_ptr<IStorePageViewModel> storePage() const { return _storePage; }
    std::shared_ptr<IStorePageViewModel> offersPage() const { return _offersPage; }

    std::shared_ptr<HordeEventDifficultyViewModel> selectedDifficultyViewModel() const {
        return eventViewModel->difficulties[_selectedDifficultyIdx];
    }
    // Selects the neighbouring difficulty; behind the last comes the first.
    void SelectPrevDifficulty() { SelectDifficulty(_selectedDifficultyIdx - 1); }
    void SelectNexDifficulty() { SelectDifficulty(_selectedDifficultyIdx + 1); }
    bool canStartGameplay() const {
        return selectedDifficultyViewModel()->canStartGameplay() == CanStartGameplayErrorCode::None;
    }

    // The last call, and the reward for the final rank.
    bool isInLastCallState() const { return eventViewModel->isInLastCallState(); }
    bool canClaimReward() const { return IsRankReward(CanClaimHordeEventRewardErrorCode::None); }
    bool isRewardClaimed() const { return IsRankReward(CanClaimHordeEventRewardErrorCode::AlreadyClaimed); }
    bool isRewardCalculationState() const {
        return IsRankReward(CanClaimHordeEventRewardErrorCode::RewardNotCalculatedYet);
    }
    void ClaimRewardForEvent() const;

    TaskScope& GetTaskScope() const { return _tasks; }

    const std::shared_ptr<HordeEventViewModel> eventViewModel;
    const std::shared_ptr<LeaderboardViewModel> leaderboardViewModel;
    const std::shared_ptr<HordeEventBadgesViewModel> hordeEventBadgesViewModel;
    const std::shared_ptr<StoreCategoryViewModel> storeCategory, offersCategory;
    const std::shared_ptr<ITooltipWithNameAndDescriptionViewModel> winStreakTooltip;
    const int64_t currentPoints; // when the window was opened
    const std::shared_ptr<Mvvm::ICommand> startGameplay;

private:
    static constexpr const char* DifficultyStorageKey = "HordeEventWindowDifficulty";

    bool IsRankReward(CanClaimHordeEventRewardErrorCode code) const {
        return eventViewModel->canClaimHordeEventReward() == code;
    }
    BarItems MakeBarItems() const;
    void SetCurrentTab(Tab tab);
    void SelectDifficulty(int32_t index);
    Async<> StartGameplay() const;

    std::shared_ptr<HordeEventModel> _model;
    std::shared_ptr<LeaderboardModel> _leaderboards;
    std::shared_ptr<IStoreViewModelsFactory> _store;
    const Ref<HordeEventWindowConfigRef> _config;
    const Ref<HordeEventRef> _eventRef;
    const OwnScope _scope;
    const BarItems _barItems;
    std::shared_ptr<IStorePageViewModel> _storePage, _offersPage;
    Tab _currentTab = Tab::Main;
    int32_t _selectedDifficultyIdx = 0, _versionInternal = 0;
    mutable TaskScope _tasks;
};
DESCRIBED(HordeEventWindowViewModel)

} // namespace Kvd::Features::HordeEvent::Presentation
