#pragma once
#include "Current/Forward.h"
#include "Server/ServerNotifications/ServerOperationRules.h"

namespace Kvd::Features::HordeEvent::Datapackets {

// Delivers the player's final rank in an event whose period is over.
struct GiveHordeEventRewardOperation final : IServerOperation {
    HordeEventId hordeEventId;
    int64_t rankInLeaderboard = 0;
};
DESCRIBED(GiveHordeEventRewardOperation)

} // namespace Kvd::Features::HordeEvent::Datapackets

using Kvd::Features::HordeEvent::Datapackets::GiveHordeEventRewardOperation;
