#pragma once
#include "Leaderboards/LeaderboardRecords.h"
#include "PlayerNickname/PlayerNicknameRules.h"
#include "Records/HordeEvents.h"
#include "Rules/MetaModel.h"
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
        const InventoryRewardsViewModelFactory& makeRewards, std::shared_ptr<INavigationInteractor> navigation,
        std::shared_ptr<MetaModel> meta)
        : rank(entry.rank), points(entry.score), isLocalUser(type == EntryType::LocalPlayer),
          rewards(makeRewards(rankRewards)), _playerId(entry.playerId), _name(entry.nickname),
          _navigation(std::move(navigation)), _meta(std::move(meta)) {}

    // Chosen by that player, so views show it without markup. The own one may change while the board is open.
    String name() const { return isLocalUser ? _meta->rules.Get<PlayerNicknameRules>().GetNickname() : _name; }

    void OnShowPlayerProfileButton() const {
        _navigation->NavigateTo({.page = MainPages::Profile, .playerId = isLocalUser ? String() : _playerId});
    }

    const int64_t rank, points;
    const bool isLocalUser;
    const std::shared_ptr<InventoryRewardsViewModel> rewards;

private:
    String _playerId, _name;
    std::shared_ptr<INavigationInteractor> _navigation;
    std::shared_ptr<MetaModel> _meta;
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
