#pragma once
#include "Leaderboards/LeaderboardRecords.h"
#include "Records/HordeEvents.h"
#include "Shell/Common/ViewModelFactory.h"
#include "Shell/Items/InventoryItemViewModels.h"
#include "Shell/Navigation/NavigationInteractor.h"

namespace Kvd::Features::HordeEvent::Presentation {

using Leaderboards::Common::LeaderboardEntry;

enum class EntryType : int32_t { RemotePlayer, LocalPlayer };

// A player's row on the leaderboard, with the reward that his rank would earn.
class LeaderboardEntryViewModel final {
public:
    LeaderboardEntryViewModel(const LeaderboardEntry& entry, EntryType type, const InventoryRewards& rankRewards,
        const InventoryRewardsViewModelFactory& makeRewards, std::shared_ptr<INavigationInteractor> navigation)
        : rank(entry.rank), points(entry.score), name(entry.nickname), isLocalUser(type == EntryType::LocalPlayer),
          rewards(makeRewards(rankRewards)), _playerId(entry.playerId), _navigation(std::move(navigation)) {}

    void OnShowPlayerProfileButton() const {
        _navigation->NavigateTo({.page = MainPages::Profile, .playerId = isLocalUser ? String() : _playerId});
    }

    const int64_t rank, points;
    const String name; // chosen by that player, so views show it without markup
    const bool isLocalUser;
    const std::shared_ptr<InventoryRewardsViewModel> rewards;

private:
    String _playerId;
    std::shared_ptr<INavigationInteractor> _navigation;
};
DESCRIBED(LeaderboardEntryViewModel)

using LeaderboardEntryViewModelFactory =
    ViewModelFactory<LeaderboardEntryViewModel, const LeaderboardEntry&, EntryType, const InventoryRewards&>;

// The reward of one place on the podium.
struct LeaderboardRewardViewModel final {
    LeaderboardRewardViewModel(Ref<HordeEventRewardRef> band, const InventoryRewardsViewModelFactory& makeRewards);

    // The best part of the reward, and the rest of it.
    const std::shared_ptr<InventoryRewardsViewModel> chaseReward, rewards;
};
DESCRIBED(LeaderboardRewardViewModel)

using LeaderboardRewardViewModelFactory = ViewModelFactory<LeaderboardRewardViewModel, Ref<HordeEventRewardRef>>;

} // namespace Kvd::Features::HordeEvent::Presentation
