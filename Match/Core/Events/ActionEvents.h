#pragma once
#include "Core/Components/ActionEvents.h"
#include "Core/Contexts.h"
#include "Core/Events/CreateEvent.h"

// Factories for the events of characters' actions.

namespace Gameplay {

// Requests that the character starts or resumes reloading the weapon, according to its input.
EventsEntity CreateNeedReloadEventEntity(
    EventsContext& events, GameEntity character, EntityId weaponId, bool isContinued);

// Wakes the bot at this time. The event has an id, so that the end of a cutscene can bring it forward.
EventsEntity CreateEnableBotMindEventEntity(EventsContext& events, float activationTime, EntityId botId);

} // namespace Gameplay
