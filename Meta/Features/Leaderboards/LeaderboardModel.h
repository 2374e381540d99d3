#pragma once
#include "Leaderboards/LeaderboardRecords.h"
#include "Rules/MetaModel.h"
#include "Rules/Protocol/IServerProtocolTransport.h"
#include "Tasks/Cancellation.h"

namespace Kvd::Features::Leaderboards::Model {

// One page of a leaderboard.
struct LeaderboardData {
    List<Common::LeaderboardEntry> entries;
    std::optional<Common::LeaderboardEntry> self; // wherever the player stands
    Protocol::LeaderboardStatus status{};
};

// Fetches pages of leaderboards from the server. Successful answers are cached for the board's cache lifetime.
class LeaderboardModel : public std::enable_shared_from_this<LeaderboardModel> {
public:
    LeaderboardModel(std::shared_ptr<MetaModel> meta, std::shared_ptr<IServerProtocolTransport> transport)
        : _meta(std::move(meta)), _transport(std::move(transport)) {}

    // Returns up to `count` entries after rank `startRank`. The player's own entry, with the local nickname, comes
    // last.
    Async<LeaderboardData> GetLeaderboard(
        Ref<LeaderboardRef> leaderboard, int32_t startRank, int32_t count, CancellationToken token);
    std::optional<int64_t> GetOwnValueForLeaderboard(Ref<LeaderboardRef> leaderboard) const;

    bool IsOnMaintenance() const { return _isOnMaintenance; }
    void SetOnMaitenance(bool isOnMaintenance) { _isOnMaintenance = isOnMaintenance; }

private:
    using Page = Protocol::GetLeaderboardParametersDto;
    using Response = Protocol::GetLeaderboardResponseDto;
    struct CachedLeaderboardInfo {
        DateTime expireTime;
        Response response;
    };

    LeaderboardData ToData(const Page& page, const Response& response) const;

    std::shared_ptr<MetaModel> _meta;
    std::shared_ptr<IServerProtocolTransport> _transport;
    Map<String, CachedLeaderboardInfo> _cache; // by board, start rank and count
    bool _isOnMaintenance = false;
};

} // namespace Kvd::Features::Leaderboards::Model

using Kvd::Features::Leaderboards::Model::LeaderboardData;
using Kvd::Features::Leaderboards::Model::LeaderboardModel;
