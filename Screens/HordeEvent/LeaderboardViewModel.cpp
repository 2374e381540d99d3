#include "Screens/HordeEvent/LeaderboardViewModel.h"

namespace Kvd::Features::HordeEvent::Presentation {

DESCRIBE(LeaderboardEntryViewModel, PROPERTIES(rank, points, name, isLocalUser, rewards) ACTIONS(
                                        OnShowPlayerProfileButton) IMMUTABLE(rank, points, isLocalUser, rewards))
DESCRIBE(LeaderboardRewardViewModel, PROPERTIES(chaseReward, rewards) IMMUTABLE(chaseReward, rewards))
DESCRIBE(LeaderboardViewModel,
    BASE(Mvvm::IVersioned) PROPERTIES(localPlayerLeaderboardEntry, isLocalPlayerLeaderboardEntryVisible,
        playerNotInLeaderboardYet, isUpdating, lastVisibleIndex, scrollTarget, leaderboardEntries,
        firstPlaceRewardViewModel, secondPlaceRewardViewModel, thirdPlaceRewardViewModel) ACTIONS(ScrollToTop))

static InventoryRewards Without(const InventoryRewards& part, const InventoryRewards& rewards) {
    InventoryRewards rest;
    for (const auto& [item, count] : rewards.AsDictionary())
        if (const int64_t remaining = count - part.GetAmount(item); remaining > 0) rest._items.Add(item, remaining);
    return rest;
}

LeaderboardRewardViewModel::LeaderboardRewardViewModel(
    Ref<HordeEventRewardRef> band, const InventoryRewardsViewModelFactory& makeRewards)
    : chaseReward(makeRewards(band->chaseReward)), rewards(makeRewards(Without(band->chaseReward, band->rewards))) {}

static std::shared_ptr<LeaderboardRewardViewModel> PodiumRewardOf(
    Ref<HordeEventRewardRef> band, const LeaderboardRewardViewModelFactory& makeReward) {
    return band ? makeReward(band) : nullptr;
}

LeaderboardViewModel::LeaderboardViewModel(HordeEventId id, std::shared_ptr<LeaderboardModel> leaderboards,
    std::shared_ptr<HordeEventModel> model, Ref<HordeEventWindowConfigRef> config,
    LeaderboardEntryViewModelFactory makeEntry, const LeaderboardRewardViewModelFactory& makeReward)
    : leaderboardEntries(Mvvm::ViewModelCollection<Entry>::Create(
          [this]() -> const List<Entry>& { return _entries; }, Mvvm::Versioned::By(*this))),
      firstPlaceRewardViewModel(PodiumRewardOf(model->rules.GetHordeEventRewardRef(id, 1), makeReward)),
      secondPlaceRewardViewModel(PodiumRewardOf(model->rules.GetHordeEventRewardRef(id, 2), makeReward)),
      thirdPlaceRewardViewModel(PodiumRewardOf(model->rules.GetHordeEventRewardRef(id, 3), makeReward)),
      _hordeEventId(id), _leaderboards(std::move(leaderboards)), _model(std::move(model)),
      _makeEntry(std::move(makeEntry)), _leaderboardRef(_model->rules.GetEventRef(id)->leaderboardRef),
      _pageSize(config->leaderboardPageSize) {}

void LeaderboardViewModel::lastVisibleIndex(int32_t index) {
    _lastVisibleIndex = index;
    if (_isUpdating) return;
    UpdatePinnedRow();
    if (!_isEntireLeaderboardLoaded && !_entries.IsEmpty() && index >= _entries.Count() - 1) LoadMore();
}

void LeaderboardViewModel::UpdateLeaderboard() {
    if (_isUpdating) return;
    _scrollTarget = std::make_shared<Mvvm::ScrollTargetIndex>();
    _entries.Clear();
    _isLocalPlayerEntryVisible = false;
    LoadPage().Detach();
}

void LeaderboardViewModel::LoadMore() {
    if (!_isUpdating) LoadPage().Detach();
}

void LeaderboardViewModel::ScrollToTop() {
    if (_isUpdating || _entries.IsEmpty()) return;
    _scrollTarget = UpdateValue(_scrollTarget, 0, true);
    _versionInternal++;
}

Async<> LeaderboardViewModel::LoadPage() {
    _isUpdating = true;
    _playerNotInLeaderboardYet = false;
    _versionInternal++;
    const Disposable updating([this] {
        _isUpdating = false;
        _versionInternal++;
    });
    const LeaderboardData page =
        co_await _leaderboards->GetLeaderboard(_leaderboardRef, _entries.Count(), _pageSize, _loads.Token());
    if (_model->rules.GetActiveEvents().Contains(_hordeEventId)) AddPage(page);
}

void LeaderboardViewModel::AddPage(const LeaderboardData& page) {
    const auto makeRow = [&](const LeaderboardEntry& entry) {
        const EntryType type = entry.playerId == page.self->playerId ? EntryType::LocalPlayer : EntryType::RemotePlayer;
        return _makeEntry(entry, type, _model->rules.GetRewardForEvent(_hordeEventId, entry.rank));
    };
    if (page.self) {
        if (!_localPlayerEntry) _localPlayerEntry = makeRow(*page.self);
        for (const LeaderboardEntry& entry : page.entries) _entries.Add(makeRow(entry));
    } else {
        _playerNotInLeaderboardYet = _entries.IsEmpty();
    }
    _isEntireLeaderboardLoaded = page.entries.Count() < _pageSize;
    std::ranges::stable_sort(_entries, {}, &LeaderboardEntryViewModel::rank);
    UpdatePinnedRow();
}

void LeaderboardViewModel::UpdatePinnedRow() {
    if (!_localPlayerEntry) return;
    const bool isVisible = _localPlayerEntry->rank - 1 > _lastVisibleIndex && _entries.Count() >= _pageSize;
    if (std::exchange(_isLocalPlayerEntryVisible, isVisible) != isVisible) _versionInternal++;
}

} // namespace Kvd::Features::HordeEvent::Presentation
