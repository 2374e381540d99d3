#pragma once
#include "Core/Components/ActionEvents.h"
#include "Core/Contexts.h"
#include "Core/Events/CreateEvent.h"

// What characters do.

namespace Gameplay {

// The character starts to reload the weapon, as its input says, or goes on where it was interrupted.
EventsEntity CreateNeedReloadEventEntity(
    EventsContext& events, GameEntity character, EntityId weaponId, bool isContinued);

// Wakes the bot at this time. The event has an id, so that the end of a cutscene can bring it forward.
EventsEntity CreateEnableBotMindEventEntity(EventsContext& events, float activationTime, EntityId botId);

} // namespace Gameplay
