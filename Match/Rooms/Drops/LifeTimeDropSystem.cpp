#include "Core/Components/Drops.h"
#include "Core/Components/Entities.h"
#include "Core/MatchSystem.h"
#include "Core/PlayTime.h"

namespace Gameplay::ECS::Systems {
namespace {

// Deletes the drops whose time has run out, unless they fly to the hero already.
struct LifeTimeDropSystem final : GameplaySystem {
    using GameplaySystem::GameplaySystem;

    void Execute() override {
        for (const GameEntity drop : _drops) {
            float& timeLeft = drop.Get<DropTimerComponent>().timeLeft;
            timeLeft -= GetPlayTime(_contexts);
            if (timeLeft <= 0) drop.Set<ToDeleteComponent>(true);
        }
    }

private:
    const GameGroup _drops = _contexts.game.GetGroup<AllOf<DropTimerComponent>, NoneOf<FlyToComponent>>();
};
const MatchSystem<LifeTimeDropSystem> lifeTimeDropSystem;

} // namespace
} // namespace Gameplay::ECS::Systems
