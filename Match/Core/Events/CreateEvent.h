#pragma once
#include "Core/Components/Events.h"
#include "Core/EventsContext.h"

// Functions that create events. Most events are one component with its fields:
//
//     CreateEvent<BossDeadEventComponent>(contexts.events, bossId);
//
// The component sets the lifetime with static constexpr EventLife Life = ...; the default is the current pass.
// The other headers of this folder create the events that need several components.

namespace Gameplay {

// Creates an event entity without a payload component.
EventsEntity CreateEvent(EventsContext& events, EventLife life);
// Creates an event that becomes active at this match time, for one pass.
EventsEntity CreateDelayedEvent(EventsContext& events, float activationTime);

template<class T, class... A> EventsEntity AddOrSet(EventsEntity event, A&&... fields) {
    if constexpr (std::is_empty_v<T>)
        event.Set<T>(true);
    else
        event.Add<T>(std::forward<A>(fields)...);
    return event;
}

template<class T> consteval EventLife LifeOf() {
    if constexpr (requires { T::Life; })
        return T::Life;
    else
        return EventLife::ThisPass;
}

template<class T, class... A> EventsEntity CreateEvent(EventsContext& events, A&&... fields) {
    return AddOrSet<T>(CreateEvent(events, LifeOf<T>()), std::forward<A>(fields)...);
}
template<class T, class... A>
EventsEntity CreateDelayedEvent(EventsContext& events, float activationTime, A&&... fields) {
    return AddOrSet<T>(CreateDelayedEvent(events, activationTime), std::forward<A>(fields)...);
}

} // namespace Gameplay
