#include "Core/Components/Entities.h"
#include "Core/Components/Events.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

struct UpdateDelayedDeleteSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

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
    const GameGroup _delayed = _contexts.game.GetGroup<AllOf<DelayedDeleteComponent>>();
    const EventsGroup _ticks =
        _contexts.events.GetGroup<AllOf<UpdateComponent, GlobalEventComponent, DeltaTimeComponent>>();
};
const MatchSystem<UpdateDelayedDeleteSystem> updateDelayedDeleteSystem;

} // namespace

} // namespace Gameplay::ECS::Systems
