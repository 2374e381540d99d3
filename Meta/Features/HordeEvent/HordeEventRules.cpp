#include "HordeEvent/HordeEventRules.h"

#include "Rules/MetaFeature.h"

namespace Kvd::Features::HordeEvent::Datapackets {

DESCRIBE(GiveHordeEventRewardOperation, BASE(IServerOperation) FIELDS(hordeEventId, rankInLeaderboard))

} // namespace Kvd::Features::HordeEvent::Datapackets

namespace Kvd::Features::HordeEvent::Rules {

static const MetaFeature<HordeEventRules> hordeEventFeature;

HordeEventRules::HordeEventRules(PlayRules& rules) : _events(rules.state) {
    rules.Get<ServerOperationRules>().Add<Datapackets::GiveHordeEventRewardOperation>([this](const auto& operation) {
        AccumulateRewardForEvent(operation.hordeEventId, operation.rankInLeaderboard);
    });
}

void HordeEventRules::AccumulateRewardForEvent(HordeEventId eventId, int64_t rank) {
    if (Tracked<HordeEventState> event = _events.Find(eventId))
        event.Set(&HordeEventState::finalRankInLeaderboard, rank);
}

} // namespace Kvd::Features::HordeEvent::Rules
