/*
 * Wakes sleeping events. Those without a time are woken at the next run, those with one when the
 * game time has reached it. Waking takes InactiveComponent off, which lets the event into the
 * groups that exclude it, and marks it for deletion.
 */
#include "Match/Components/Entities.h"
#include "Match/Components/Events.h"
#include "Match/Components/Room.h"
#include "Match/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

// Delivers the events that are due: they live until the end of this pass.
struct HandleInactiveEventsSystem final : System {
    explicit HandleInactiveEventsSystem(Contexts& contexts) : _contexts(contexts) {}

    void Execute() override {
        for (const EventsEntity event : _inactive) {
            event.Set<InactiveComponent>(false);
            event.Set<ToDeleteComponent>(true);
        }
        for (const EventsEntity event : _delayed) {
            // An event is due at the exact time as well: one set for 11.5 is delivered at 11.5 or
            // later.
            if (event.Get<DelayedInactiveComponent>().activationTime > _contexts.game.Get<TimeComponent>().time)
                continue;
            event.Set<InactiveComponent>(false);
            event.Remove<DelayedInactiveComponent>();
            event.Set<ToDeleteComponent>(true);
        }
    }

private:
    Contexts& _contexts;
    // Excluding DelayedInactiveComponent keeps the first loop from waking events that still have
    // to wait.
    const EventsGroup _inactive =
        _contexts.events.GetGroup<AllOf<InactiveComponent>, NoneOf<DelayedInactiveComponent>>();
    const EventsGroup _delayed = _contexts.events.GetGroup<AllOf<InactiveComponent, DelayedInactiveComponent>>();
};
const MatchSystem<HandleInactiveEventsSystem> entry;

} // namespace

} // namespace Gameplay::ECS::Systems
