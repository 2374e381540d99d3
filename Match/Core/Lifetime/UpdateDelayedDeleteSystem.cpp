#include "Core/Components/Entities.h"
#include "Core/Components/Events.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

struct UpdateDelayedDeleteSystem final : System {
    explicit UpdateDelayedDeleteSystem(Contexts& contexts)
        : _delayed(contexts.game.GetGroup<AllOf<DelayedDeleteComponent>>()),
          _ticks(contexts.events.GetGroup<AllOf<UpdateComponent, GlobalEventComponent, DeltaTimeComponent>>()) {}

    void Execute() override {
        const EventsEntity tick = _ticks.Single();
        if (!tick) return;
        for (const GameEntity entity : _delayed) {
            float& timeToLive = entity.Get<DelayedDeleteComponent>().timeToLive;
            timeToLive -= tick.Get<DeltaTimeComponent>().deltaTime;
            if (timeToLive < 0) entity.Set<ToDeleteComponent>(true);
        }
    }

private:
    const GameGroup _delayed;
    const EventsGroup _ticks;
};
const MatchSystem<UpdateDelayedDeleteSystem> updateDelayedDeleteSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
