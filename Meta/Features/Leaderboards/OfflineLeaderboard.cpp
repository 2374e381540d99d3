#include "Leaderboards/LeaderboardRecords.h"
#include "Leaderboards/LeaderboardRules.h"
#include "Records/Leaderboards.h"
#include "Server/OfflineServer/OfflineServerHandlers.h"

namespace Kvd::Features::Leaderboards {

using Common::LeaderboardEntry;
using namespace Protocol;

namespace {

// Who plays alone is compared with players that don't exist. They start a little ahead, and stay where they are.
class OfflineLeaderboardProvider {
public:
    explicit OfflineLeaderboardProvider(String playerId) : _playerId(std::move(playerId)) {}

    GetLeaderboardResponseDto GetLeaderboard(const LeaderboardRules& rules, const GetLeaderboardParametersDto& page) {
        const int64_t score = rules.GetOwnValueForLeaderboard(page.leaderboard).value_or(0);
        if (!_opponents.Contains(page.leaderboard))
            _opponents.Add(page.leaderboard, MakeOpponents(page.leaderboard->bracketSize - 1, score));
        List<LeaderboardEntry> all = _opponents.Get(page.leaderboard).Clone();
        if (score > 0) all.Add({.playerId = _playerId, .score = score});
        all.Sort([](const auto& a, const auto& b) { return a.score > b.score; });

        GetLeaderboardResponseDto answer;
        int64_t rank = 0;
        for (LeaderboardEntry& entry : all) {
            entry.rank = ++rank;
            if (entry.playerId == _playerId) answer.you = entry;
            if (rank > page.startRank && rank - page.startRank <= page.size) answer.entries.Add(entry);
        }
        return answer;
    }

private:
    static List<LeaderboardEntry> MakeOpponents(int32_t count, int64_t ownScore) {
        List<LeaderboardEntry> opponents;
        for (int32_t i = 0; i < count; i++) {
            const String name = "player_" + std::to_string(i);
            opponents.Add({.playerId = name, .nickname = name, .score = ownScore + i + 1});
        }
        return opponents;
    }

    String _playerId;
    Map<Ref<LeaderboardRef>, List<LeaderboardEntry>> _opponents;
};

const OfflineServerHandlers handlers([](OfflineServer& server) {
    server.handlers.Add<GetLeaderboardParametersDto>(
        "leaderboard", [provider = std::make_shared<OfflineLeaderboardProvider>(server.playerId())](PlayRules& rules,
                           const auto& page) { return provider->GetLeaderboard(rules.Get<LeaderboardRules>(), page); });
});

} // namespace

} // namespace Kvd::Features::Leaderboards
