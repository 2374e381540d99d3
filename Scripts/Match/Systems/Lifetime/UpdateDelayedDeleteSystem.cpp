/*
 * Counts down the remaining time of game entities and marks them for deletion when it has run out.
 */
#include "Match/Components/Entities.h"
#include "Match/Components/Events.h"
#include "Match/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

struct UpdateDelayedDeleteSystem final : System {
    explicit UpdateDelayedDeleteSystem(Contexts& contexts)
        : _delayed(contexts.game.GetGroup<AllOf<DelayedDeleteComponent>>()),
          _ticks(contexts.events.GetGroup<AllOf<UpdateComponent, GlobalEventComponent, DeltaTimeComponent>>()) {}

    void Execute() override {
        const EventsEntity tick = _ticks.Single();
        // Without a tick no time passes, and all entities keep what they have left.
        if (!tick) return;
        for (const GameEntity entity : _delayed) {
            float& timeToLive = entity.Get<DelayedDeleteComponent>().timeToLive;
            timeToLive -= tick.Get<DeltaTimeComponent>().deltaTime;
            // Zero is not yet over: an entity with 0.5 left survives a step of 0.5 and is marked
            // at the next tick that takes more time off.
            if (timeToLive < 0) entity.Set<ToDeleteComponent>(true);
        }
    }

private:
    const GameGroup _delayed;
    const EventsGroup _ticks;
};
const MatchSystem<UpdateDelayedDeleteSystem> entry;

} // namespace

} // namespace Gameplay::ECS::Systems
