#pragma once
#include "Core/Components/Events.h"
#include "Core/EventsContext.h"

// How events are made. Most are a component with its fields:
//
//     CreateEvent<BossDeadEventComponent>(contexts.events, bossId);
//
// The component says how long such an event lives: static constexpr EventLife Life = ...; without it, for this pass.
// The headers beside this one make those events that need more than that.

namespace Gameplay {

// Without a component yet.
EventsEntity CreateEvent(EventsContext& events, EventLife life);
// Comes to life at this time on the clock of the match, for one pass.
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
