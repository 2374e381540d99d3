// Offline, the final rank of a horde event is the player's rank on the offline server's own leaderboard. Each new rank
// is sent while the event runs, because the game may sleep through the whole last call.
#include "HordeEvent/GiveHordeEventRewardOperation.h"
#include "HordeEvent/HordeEventRules.h"
#include "Leaderboards/LeaderboardRecords.h"
#include "Server/OfflineServer/OfflineServerHandlers.h"
#include "Text/Format.h"

namespace Kvd::Features::HordeEvent {

using namespace Leaderboards::Protocol;

// Returns the ranks that have changed. A player without points has none.
static List<GiveHordeEventRewardOperation> GetNewRanks(const OfflineServer& server, PlayRules& rules) {
    List<GiveHordeEventRewardOperation> ranks;
    const auto& events = rules.Get<HordeEventRules>();
    for (const HordeEventId id : events.GetActiveEvents()) {
        const OwnedValue answer = server.handlers.Handle(
            rules, "leaderboard", GetLeaderboardParametersDto{events.GetEventRef(id)->leaderboardRef});
        const auto& own = static_cast<const GetLeaderboardResponseDto*>(answer.get())->you;
        if (!own || own->rank == events.GetFinalRank(id)) continue;
        GiveHordeEventRewardOperation rank;
        rank.hordeEventId = id;
        rank.rankInLeaderboard = own->rank;
        ranks.Add(rank);
    }
    return ranks;
}

static const OfflineServerHandlers finalRankHandlers([](OfflineServer& server) {
    // The deadline may have passed meanwhile, and the session's first update then pays what the rank is worth.
    server.AddBeforeSession([&server](PlayRules& rules) {
        for (const auto& rank : GetNewRanks(server, rules)) rules.Get<ServerOperationRules>().ApplyOperation(&rank);
    });
    server.AddBeforeNotifications([&server](PlayRules& rules) {
        for (const auto& rank : GetNewRanks(server, rules)) {
            auto notification = std::make_shared<Kvd::ServerOperations::ServerOperationNotification>();
            notification->operation = std::make_shared<GiveHordeEventRewardOperation>(rank);
            const auto& events = rules.Get<HordeEventRules>();
            const Ref<HordeEventRef> event = events.GetEventRef(rank.hordeEventId);
            const String id = Format("rank {0} {1} {2}", event->id, events.GetEventActivationTime(event).UnixSeconds(),
                rank.rankInLeaderboard);
            server.AddNotification(std::move(notification), {id, [] {}});
        }
    });
});

} // namespace Kvd::Features::HordeEvent
