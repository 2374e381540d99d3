#pragma once
#include "Core/Components/RoomEvents.h"
#include "Core/Contexts.h"
#include "Core/Events/CreateEvent.h"
#include "Core/Events/SelectAbilityDialogParameters.h"
#include "Mathematics/RandomHelper.h"

// Factories for the events of room progress, the HUD and voice lines.

namespace Gameplay {

// Requests the end of the room. The event has an id, so that the player's death cutscene can delay it.
EventsEntity CreateRequestMatchEndEventEntity(EventsContext& events, RoomEndReasonTypes reason);

// Hide and show requests are counted: an element is visible while no request hides it.
EventsEntity CreateGameElementActivityChangeEventEntity(Contexts& contexts, ElementType element, bool activity);

// Plays the voice line after a random delay within the limits of its record.
EventsEntity CreateVoiceoverEventEntity(Contexts& contexts, IRandomHelper& random, Ref<VoiceoverRef> line);

// Requests the ability choice, which opens as soon as no other dialog is open.
EventsEntity CreateShowSelectAbilityDialogEventEntity(EventsContext& events,
    std::shared_ptr<SelectAbilityDialogParameters> parameters = SelectAbilityDialogParameters::Default);

} // namespace Gameplay
