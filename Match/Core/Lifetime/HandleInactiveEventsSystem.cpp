#include "Core/Components/Entities.h"
#include "Core/Components/Events.h"
#include "Core/Components/Room.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

// Delivers the events that are due: they live until the end of this pass.
struct HandleInactiveEventsSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const EventsEntity event : _inactive) {
            event.Set<InactiveComponent>(false);
            event.Set<ToDeleteComponent>(true);
        }
        for (const EventsEntity event : _delayed) {
            if (event.Get<DelayedInactiveComponent>().activationTime > _contexts.game.Get<TimeComponent>().time)
                continue;
            event.Set<InactiveComponent>(false);
            event.Remove<DelayedInactiveComponent>();
            event.Set<ToDeleteComponent>(true);
        }
    }

private:
    const EventsGroup _inactive =
        _contexts.events.GetGroup<AllOf<InactiveComponent>, NoneOf<DelayedInactiveComponent>>();
    const EventsGroup _delayed = _contexts.events.GetGroup<AllOf<InactiveComponent, DelayedInactiveComponent>>();
};
const MatchSystem<HandleInactiveEventsSystem> handleInactiveEventsSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
