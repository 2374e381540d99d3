#include "Leaderboards/LeaderboardRecords.h"

namespace Kvd::Features::Leaderboards {

namespace Common {

DESCRIBE(LeaderboardEntry, FIELDS(playerId, nickname, rank, score))

} // namespace Common

namespace Protocol {

DESCRIBE(GetLeaderboardParametersDto, FIELDS(leaderboard, startRank, size))
DESCRIBE(LeaderboardStatus, VALUES(OK, LEADERBOARD_NOT_FOUND, LEADERBOARD_PERIOD_NOT_DEFINED, SERVICE_UNAVAILABLE))
DESCRIBE(GetLeaderboardResponseDto, FIELDS(status, entries, you))

} // namespace Protocol

} // namespace Kvd::Features::Leaderboards
