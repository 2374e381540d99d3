#pragma once
#include "Current/HordeEvents.h"
#include "Rules/PlayRules.h"
#include "Server/ServerNotifications/ServerOperationRules.h"

namespace Kvd::Features::HordeEvent::Datapackets {

// The event is over, and this is the player's place. It decides what he gets.
struct GiveHordeEventRewardOperation final : IServerOperation {
    Kvd::Features::HordeEvent::Rules::HordeEventId hordeEventId;
    int64_t rankInLeaderboard = 0;
};
DESCRIBED(GiveHordeEventRewardOperation)

} // namespace Kvd::Features::HordeEvent::Datapackets

namespace Kvd::Features::HordeEvent::Rules {

class HordeEventRules {
public:
    explicit HordeEventRules(PlayRules& rules);

    // Nothing when the player has no such event any more.
    void AccumulateRewardForEvent(HordeEventId eventId, int64_t rank);

private:
    TrackedTable<HordeEventState> _events;
};

} // namespace Kvd::Features::HordeEvent::Rules

using Kvd::Features::HordeEvent::Rules::HordeEventRules;
