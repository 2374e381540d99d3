#pragma once
#include "HordeEvent/HordeEventModel.h"
#include "Leaderboards/LeaderboardModel.h"
#include "Mvvm/ScrollTargetIndex.h"
#include "Screens/HordeEvent/LeaderboardEntryViewModel.h"

namespace Kvd::Features::HordeEvent::Presentation {

// An event's leaderboard, loaded page by page as the player scrolls.
class LeaderboardViewModel final : public Mvvm::IVersioned, public IDisposable {
public:
    using Entry = std::shared_ptr<LeaderboardEntryViewModel>;

    LeaderboardViewModel(HordeEventId id, std::shared_ptr<LeaderboardModel> leaderboards,
        std::shared_ptr<HordeEventModel> model, Ref<HordeEventWindowConfigRef> config,
        LeaderboardEntryViewModelFactory makeEntry, const LeaderboardRewardViewModelFactory& makeReward);

    // Cancels a running load.
    void Dispose() override { _loads.Cancel(); }
    int32_t version() const override { return _model->version() + _versionInternal; }

    // The player's own row, as of the first page that carried it; it is pinned while its rank is out of sight.
    Entry localPlayerLeaderboardEntry() const { return _localPlayerEntry; }
    bool isLocalPlayerLeaderboardEntryVisible() const { return _isLocalPlayerEntryVisible; }
    // A player without points sees no rows.
    bool playerNotInLeaderboardYet() const { return _playerNotInLeaderboardYet; }
    bool isUpdating() const { return _isUpdating; }

    // The view reports the last row that it shows; reaching the end loads the next page.
    int32_t lastVisibleIndex() const { return _lastVisibleIndex; }
    void lastVisibleIndex(int32_t index);
    std::shared_ptr<Mvvm::ScrollTargetIndex> scrollTarget() const { return _scrollTarget; }

    // Loads the board anew, or another page of it. Does nothing while a page is loading.
    void UpdateLeaderboard();
    void LoadMore();
    void ScrollToTop();

    TaskScope& GetTaskScope() const { return _tasks; }

    // The rows loaded so far, by rank.
    const ViewModels<LeaderboardEntryViewModel> leaderboardEntries;
    // Each is none when no band of rewards holds its rank.
    const std::shared_ptr<LeaderboardRewardViewModel> firstPlaceRewardViewModel, secondPlaceRewardViewModel,
        thirdPlaceRewardViewModel;

private:
    Async<> LoadPage();
    void AddPage(const LeaderboardData& page);
    void UpdatePinnedRow();

    const HordeEventId _hordeEventId;
    std::shared_ptr<LeaderboardModel> _leaderboards;
    std::shared_ptr<HordeEventModel> _model;
    LeaderboardEntryViewModelFactory _makeEntry;
    const Ref<LeaderboardRef> _leaderboardRef;
    const int32_t _pageSize;
    List<Entry> _entries;
    Entry _localPlayerEntry;
    std::shared_ptr<Mvvm::ScrollTargetIndex> _scrollTarget = std::make_shared<Mvvm::ScrollTargetIndex>();
    int32_t _lastVisibleIndex = 0, _versionInternal = 0;
    bool _isLocalPlayerEntryVisible = false, _playerNotInLeaderboardYet = false, _isUpdating = false,
         _isEntireLeaderboardLoaded = false;
    CancellationSource _loads;
    mutable TaskScope _tasks;
};
DESCRIBED(LeaderboardViewModel)

using LeaderboardViewModelFactory = ViewModelFactory<LeaderboardViewModel, HordeEventId>;

} // namespace Kvd::Features::HordeEvent::Presentation
