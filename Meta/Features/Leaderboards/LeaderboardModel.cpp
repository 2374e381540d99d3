/*
 * Serves leaderboard pages from a cache keyed by the exact request, or else from the server, and
 * fits the player's own entry into them. The cache holds raw responses, so each call builds its
 * page anew with the current nickname.
 */
#include "Leaderboards/LeaderboardModel.h"

#include "Current/GameState.h"
#include "Leaderboards/LeaderboardRules.h"
#include "Records/Leaderboards.h"
#include "Rules/MetaScopeEntry.h"
#include "Text/Format.h"

namespace Kvd::Features::Leaderboards::Model {

static const MetaScopeEntry leaderboardModelRegistration(
    [](Jub::DI::IScopeConfiguration& scope) { scope.Bind<LeaderboardModel>(); });

Async<LeaderboardData> LeaderboardModel::GetLeaderboard(
    Ref<LeaderboardRef> leaderboard, int32_t startRank, int32_t count, CancellationToken token) {
    const Page page{leaderboard, startRank, count};
    const String key = Format("{0} {1} {2}", leaderboard->id, startRank, count);
    // At the expiry time itself the page is requested again.
    if (const auto* cached = _cache.Find(key); cached && _meta->rules.utcTime() < cached->expireTime)
        co_return ToData(page, cached->response);

    // Members are used after the wait, during which the last outside owner may let go of the
    // model.
    const auto keepAlive = shared_from_this();
    Response response = co_await _transport->Send<Response>("leaderboard", page);
    // A cancelled request throws here, so its answer is not cached.
    token.ThrowIfCancellationRequested();
    // Must precede the caching below, which moves the response away.
    LeaderboardData data = ToData(page, response);
    if (response.status == Protocol::LeaderboardStatus::OK)
        _cache.Set(key, {_meta->rules.utcTime() + leaderboard->localCacheLifetime, std::move(response)});
    co_return std::move(data);
}

LeaderboardData LeaderboardModel::ToData(const Page& page, const Response& response) const {
    LeaderboardData data{.self = response.you, .status = response.status};
    data.entries.AddRange(response.entries);
    if (!data.self) return data;
    Common::LeaderboardEntry& own = *data.self;
    own.nickname = _meta->rules.gameState->nickname;
    // The start rank is exclusive: start 20 and size 10 cover ranks 21 to 30.
    if (own.rank > page.startRank && own.rank - page.startRank <= page.size) {
        // Drops the server's copy, so that the player is not listed twice.
        data.entries.RemoveIf([&](const auto& entry) { return entry.playerId == own.playerId; });
        data.entries.Add(own);
    }
    return data;
}

std::optional<int64_t> LeaderboardModel::GetOwnValueForLeaderboard(Ref<LeaderboardRef> leaderboard) const {
    return _meta->rules.Get<LeaderboardRules>().GetOwnValueForLeaderboard(leaderboard);
}

} // namespace Kvd::Features::Leaderboards::Model
