#include "Core/Components/Entities.h"
#include "Core/Components/Projectiles.h"
#include "Core/Components/Room.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {

namespace {

// Points that pull bots come to their end.
struct UpdateSingularitySystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity entity : _points) {
            const auto& point = entity.Get<SingularityPointComponent>();
            if (_contexts.game.Get<TimeComponent>().time > point.startTime + point.duration)
                entity.Set<ToDeleteComponent>(true);
        }
    }

private:
    const GameGroup _points = _contexts.game.GetGroup<AllOf<SingularityPointComponent>, NoneOf<ToDeleteComponent>>();
};
const MatchSystem<UpdateSingularitySystem> updateSingularitySystem;

} // namespace

} // namespace Gameplay::ECS::Systems
