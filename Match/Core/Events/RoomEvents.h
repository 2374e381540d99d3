#pragma once
#include "Core/Components/RoomEvents.h"
#include "Core/Contexts.h"
#include "Core/Events/CreateEvent.h"
#include "Core/Events/SelectAbilityDialogParameters.h"
#include "Mathematics/RandomHelper.h"

// The course of a room, the HUD, and what is said.

namespace Gameplay {

// The room is to end. The event has an id, so that a cutscene of the player's death can delay it.
EventsEntity CreateRequestMatchEndEventEntity(EventsContext& events, RoomEndReasonTypes reason);

// Whoever hides an element shows it again: it is there when nobody hides it.
EventsEntity CreateGameElementActivityChangeEventEntity(Contexts& contexts, ElementType element, bool activity);

// Says the line after a moment that is drawn between the limits of its record.
EventsEntity CreateVoiceoverEventEntity(Contexts& contexts, IRandomHelper& random, Ref<VoiceoverRef> line);

// The player is to choose an ability, as soon as no other dialog is open.
EventsEntity CreateShowSelectAbilityDialogEventEntity(EventsContext& events,
    std::shared_ptr<SelectAbilityDialogParameters> parameters = SelectAbilityDialogParameters::Default);

} // namespace Gameplay
