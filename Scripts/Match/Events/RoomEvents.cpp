/*
 * Creates the events for ending a match, switching elements, voice lines and the ability dialog.
 * Most of the work is wrapping arguments, but switching an element also changes a counter in the
 * game context, and a voice line draws a random delay.
 */
#include "Match/Events/RoomEvents.h"

#include "Match/Components/Entities.h"
#include "Match/Components/Player.h"
#include "Match/Components/Room.h"
#include "Records/Voiceovers.h"

namespace Gameplay {

EventsEntity CreateRequestMatchEndEventEntity(EventsContext& events, RoomEndReasonTypes reason) {
    const EventsEntity event = CreateEvent<RequestMatchEndEventComponent>(events, reason);
    event.Add<EntityIdComponent>(events.entityIdFactory->Create());
    return event;
}

EventsEntity CreateGameElementActivityChangeEventEntity(Contexts& contexts, ElementType element, bool activity) {
    // Counts how often the element has been switched off: two calls with false raise it by 2, and
    // one with true then takes it down by 1. It is updated before the event exists, so whoever
    // gets the event finds the new count.
    contexts.game.Get<ElementActivitiesComponent>().elementActivities.GetOrAdd(element) += activity ? -1 : 1;
    return CreateEvent<ElementActivityChangeEventComponent>(contexts.events, element, activity);
}

EventsEntity CreateVoiceoverEventEntity(Contexts& contexts, IRandomHelper& random, Ref<VoiceoverRef> line) {
    const float delay = random.GetRange(line->minDelay, line->maxDelay);
    if (delay <= 0) return CreateEvent<VoiceoverEventComponent>(contexts.events, line);
    // The event takes a point in time, not a delay: at time 10 a delay of 1.5 makes it due at
    // 11.5.
    return CreateDelayedEvent<VoiceoverEventComponent>(
        contexts.events, contexts.game.Get<TimeComponent>().time + delay, line);
}

EventsEntity CreateShowSelectAbilityDialogEventEntity(
    EventsContext& events, std::shared_ptr<SelectAbilityDialogParameters> parameters) {
    return CreateEvent<ShowSelectAbilityDialogEventComponent>(events, std::move(parameters));
}

} // namespace Gameplay
