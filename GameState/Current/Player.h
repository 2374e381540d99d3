#pragma once
#include "Current/Forward.h"

namespace Kvd::Features::PlayerLevel::State {

struct PlayerLevelState {
    int32_t levelIndex = 0;
    int32_t levelExp = 0;
    int32_t claimedLevelIndex = 0;
    int32_t levelUpCount = 0;
};

} // namespace Kvd::Features::PlayerLevel::State

namespace Kvd::Features::PlayerNickname::State {

struct PlayerNicknameState {
    int32_t iterationIndex = 0;
    std::shared_ptr<Task> unlockTask;
};

} // namespace Kvd::Features::PlayerNickname::State

namespace Kvd::Features::TimeMetrics::Rules {

struct TimeMetricsState {
    DateTime lastSessionStartTime;
    TimeSpan timeFromLastSession;
    DateTime lastHeartbeatTime;
    TimeSpan totalTimeInGame;
};

} // namespace Kvd::Features::TimeMetrics::Rules

namespace Kvd::Features::GeoIp::Runtime::State {

struct GeoIpState {
    String geoLocation;
    String locale;
};

} // namespace Kvd::Features::GeoIp::Runtime::State

namespace Kvd::AnalyticsPlayer::State {

struct AnalyticsPlayerState {
    int32_t itemEquipMetaDialog = 0;
    int32_t metaBanner = 0;
    String lastRunId; // that was reported
};

} // namespace Kvd::AnalyticsPlayer::State
