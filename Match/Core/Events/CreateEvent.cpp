#include "Core/Events/CreateEvent.h"

#include "Core/Components/Entities.h"

namespace Gameplay {

// The lifetime is set first: a collector of active events must not see one that is still to come.
EventsEntity CreateEvent(EventsContext& events, EventLife life) {
    const EventsEntity event = events.CreateEntity();
    event.Set<ToDeleteComponent>(life == EventLife::ThisPass);
    event.Set<InactiveComponent>(life == EventLife::NextPass);
    return event;
}

EventsEntity CreateDelayedEvent(EventsContext& events, float activationTime) {
    const EventsEntity event = CreateEvent(events, EventLife::NextPass);
    event.Add<DelayedInactiveComponent>(activationTime);
    return event;
}

} // namespace Gameplay
