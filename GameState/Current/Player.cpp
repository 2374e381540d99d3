#include "Current/Player.h"

#include "Types/Describe.h"

namespace Kvd::Features::PlayerLevel::State {

DESCRIBE(PlayerLevelState, FIELDS(levelIndex, levelExp, claimedLevelIndex, levelUpCount))

} // namespace Kvd::Features::PlayerLevel::State

namespace Kvd::Features::PlayerNickname::State {

DESCRIBE(PlayerNicknameState, FIELDS(iterationIndex, unlockTask))

} // namespace Kvd::Features::PlayerNickname::State

namespace Kvd::Features::TimeMetrics::Rules {

DESCRIBE(TimeMetricsState, FIELDS(lastSessionStartTime, timeFromLastSession, lastHeartbeatTime, totalTimeInGame))

} // namespace Kvd::Features::TimeMetrics::Rules

namespace Kvd::Features::GeoIp::Runtime::State {

DESCRIBE(GeoIpState, FIELDS(geoLocation, locale))

} // namespace Kvd::Features::GeoIp::Runtime::State

namespace Kvd::AnalyticsPlayer::State {

DESCRIBE(AnalyticsPlayerState, FIELDS(itemEquipMetaDialog, metaBanner, lastRunId))

} // namespace Kvd::AnalyticsPlayer::State
