#include "Core/Components/Drops.h"
#include "Core/Components/Entities.h"
#include "Core/Components/Room.h"
#include "Core/MatchSystem.h"

namespace Gameplay::ECS::Systems {
namespace {

// Deletes the drops whose time has run out.
struct LifeTimeDropSystem final : System {
    explicit LifeTimeDropSystem(Contexts& contexts) : _game(contexts.game) {}

    void Execute() override {
        for (const GameEntity drop : _drops) {
            float& timeLeft = drop.Get<DropTimerComponent>().timeLeft;
            timeLeft -= _game.Get<TimeComponent>().deltaTime;
            if (timeLeft <= 0) drop.Set<ToDeleteComponent>(true);
        }
    }

private:
    GameContext& _game;
    const GameGroup _drops = _game.GetGroup<AllOf<DropTimerComponent>>();
};
const MatchSystem<LifeTimeDropSystem> lifeTimeDropSystem;

} // namespace
} // namespace Gameplay::ECS::Systems
