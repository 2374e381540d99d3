#include "HordeEvent/GiveHordeEventRewardOperation.h"

namespace Kvd::Features::HordeEvent::Datapackets {

DESCRIBE(GiveHordeEventRewardOperation, BASE(IServerOperation) FIELDS(hordeEventId, rankInLeaderboard))

} // namespace Kvd::Features::HordeEvent::Datapackets
