#pragma once
#include "Records/Forward/Events.h"
#include "Types/Describe.h"

// The command "leaderboard" and its answer.
namespace Kvd::Features::Leaderboards {

namespace Common {

// A player on a leaderboard.
struct LeaderboardEntry {
    String playerId, nickname;
    int64_t rank = 0; // from 1
    int64_t score = 0;
};
DESCRIBED(LeaderboardEntry)

} // namespace Common

namespace Protocol {

// The players from one rank on, which itself is left out.
struct GetLeaderboardParametersDto {
    Ref<LeaderboardRef> leaderboard;
    int32_t startRank = 0, size = 0;
};
DESCRIBED(GetLeaderboardParametersDto)

enum class LeaderboardStatus : int32_t {
    OK,
    LEADERBOARD_NOT_FOUND,
    LEADERBOARD_PERIOD_NOT_DEFINED,
    SERVICE_UNAVAILABLE
};
DESCRIBED(LeaderboardStatus)

struct GetLeaderboardResponseDto {
    LeaderboardStatus status{};
    List<Common::LeaderboardEntry> entries;
    std::optional<Common::LeaderboardEntry> you; // wherever the player stands
};
DESCRIBED(GetLeaderboardResponseDto)

} // namespace Protocol

} // namespace Kvd::Features::Leaderboards
